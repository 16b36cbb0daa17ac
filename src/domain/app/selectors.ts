import type { RootState } from '@/store/root_reducer';

const getCurrentProjectId = ({ currentProjectId }: RootState['appMobile']) => currentProjectId;

/** The project whose screen is open, or null. */
export const makeGetCurrentProjectId = () => getCurrentProjectId;
