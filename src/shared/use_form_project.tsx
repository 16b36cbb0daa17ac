import { useRef, type ReactNode } from 'react';
import { useIsProjectLost } from '@/domain/projects/hooks';
import type { Id } from '@/store/records';
import type { MenuController } from '@/ui/menu';
import { ProjectSelect } from './project_select';

type Make = (projectId: Id | undefined) => unknown;

/**
 * For a form that makes something in a project, which may have gone by the time the form is sent. `inProject` then asks
 * for another one, in the sheet that the form draws as `question`, and nothing that was typed is lost.
 */
export function useFormProject(projectId: Id | undefined): {
  inProject: (make: Make) => void;
  question: ReactNode;
} {
  const isLost = useIsProjectLost(projectId);
  const menu = useRef<MenuController>(null);
  const waiting = useRef<Make>(null);
  const inProject = (make: Make) => {
    if (!isLost) return void make(projectId);
    waiting.current = make;
    menu.current?.show();
  };
  const question = isLost && (
    <ProjectSelect
      title="This project is no longer there. Choose another one."
      provideController={menu}
      onSelect={({ id }) => waiting.current?.(id)}
    />
  );
  return { inProject, question };
}
