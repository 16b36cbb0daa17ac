import { useEffect } from 'react';
import { mergeOptions } from '@/navigation/openers';
import { favoriteToggle } from '@/navigation/parts';
import type { Id } from '@/store/records';

/** Puts the star of a module into the top bar of the screen that shows it. */
export function useModuleStar(
  componentId: string,
  projectId: Id,
  module: 'milestones' | 'tasks' | 'discussion' | 'documents' | 'files',
) {
  useEffect(() => {
    const star = favoriteToggle({ type: 'module', projectId, resourceId: module });
    mergeOptions(componentId, { topBar: { rightButtons: [star] } });
  }, [componentId, projectId, module]);
}
