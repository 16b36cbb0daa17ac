import { useSelector } from 'react-redux';
import { makeGetSortedActiveProjects } from '@/domain/projects/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import type { ProvideController } from '@/ui/use_controller';

export interface MenuProps {
  onSelect: (choice: { id: Id }) => void;
  provideController: ProvideController<MenuController>;
}

const getProjects = makeGetSortedActiveProjects();

export function ProjectSelect({
  title = 'Project',
  onSelect,
  provideController,
}: MenuProps & { title?: string }) {
  const projects = useSelector((state: RootState) => getProjects(state.projects.items));
  return (
    <ChoiceMenu
      title={title}
      options={projects.map(({ id, name = '' }) => ({ id, text: name }))}
      provideController={provideController}
      onSelect={onSelect}
    />
  );
}
