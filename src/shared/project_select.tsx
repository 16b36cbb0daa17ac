import { useSelector } from 'react-redux';
import { makeGetSortedActiveProjects } from '@/domain/projects/selectors';
import { useCanUser } from '@/domain/permissions/can_user';
import { createProject } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import type { ProvideController } from '@/ui/use_controller';

export interface MenuProps {
  onSelect: (choice: { id: Id }) => void;
  provideController: ProvideController<MenuController>;
}

const getProjects = makeGetSortedActiveProjects();

/** What a workspace without projects can do first. */
const NEW_PROJECT = { id: 'createProject', text: 'Create a Project' };

export function ProjectSelect({
  title = 'Project',
  onSelect,
  provideController,
}: MenuProps & { title?: string }) {
  const projects = useSelector((state: RootState) => getProjects(state.projects.items));
  const isFirst = useCanUser('createProject') && !projects.length;
  return (
    <ChoiceMenu
      title={title}
      options={isFirst ? [NEW_PROJECT] : projects.map(({ id, name = '' }) => ({ id, text: name }))}
      provideController={provideController}
      onSelect={isFirst ? () => void showModal(createProject()) : onSelect}
    />
  );
}
