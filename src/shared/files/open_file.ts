import { fileSingle, modalStack } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';

/** Shows a file over what it belongs to. */
export const openFile = (fileId: Id) =>
  showModal(modalStack(fileSingle({ fileId, standalone: true }), { modalPresentationStyle: 'fullScreen' }));
