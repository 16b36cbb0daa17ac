import { useSelector } from 'react-redux';
import { makeGetSortedActiveProjects } from '@/domain/projects/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { OptionsSheet, type OptionsSheetController } from '@/ui/options_sheet';
import type { ProvideController } from '@/ui/use_controller';

export interface MenuProps {
  onSelect: (choice: { id: Id }) => void;
  provideController: ProvideController<OptionsSheetController>;
}

export const CANCEL = { id: 'cancel', text: 'Cancel' };

const getProjects = makeGetSortedActiveProjects();

export function ProjectSelect({ title, onSelect, provideController }: MenuProps & { title?: string }) {
  const projects = useSelector((state: RootState) => getProjects(state.projects.items));
  return (
    <OptionsSheet
      title={title}
      options={[CANCEL, ...projects.map(({ id, name = '' }) => ({ id, text: name }))]}
      provideController={provideController}
      onAction={(option) => option.id !== CANCEL.id && onSelect(option)}
    />
  );
}
