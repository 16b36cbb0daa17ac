import type { FavoriteRecord, NotificationRecord } from '@/store/records';

// Where a favourite leads, and which notifications it counts.

interface Module {
  /** the project's name for it */
  moduleId: string;
  /** stands for it in paths */
  segment: string;
  types: readonly NotificationRecord['type'][];
}

const MODULES: Record<string, Module> = {
  home: { moduleId: 'dashboard', segment: 'home', types: [] },
  milestones: { moduleId: 'roadmap', segment: 'roadmap', types: [] },
  tasks: { moduleId: 'task', segment: 'task', types: ['task', 'subtask'] },
  discussion: { moduleId: 'discussions', segment: 'discussion', types: ['message', 'thread'] },
  documents: { moduleId: 'docs', segment: 'documents', types: ['document'] },
  files: { moduleId: 'files', segment: 'files', types: ['file'] },
};

/** The module that a project's favourite stands for; nothing for an embedded page. */
export const getModule = ({ resource_id }: FavoriteRecord): Module | undefined => MODULES[resource_id];

/** A path of the web app; empty for what has none. */
export function getFavoritePath(favorite: FavoriteRecord): string {
  const { type, project_id, resource_id } = favorite;
  switch (type) {
    case 'module':
    case 'projectEmbed':
      return `/${project_id}/${getModule(favorite)?.segment ?? `embed/${resource_id}`}`;
    // No path leads to a folder: the one for it would open a doc or a file by the folder's id.
    case 'docFolder':
      return `/${project_id}/documents`;
    case 'fileFolder':
      return `/${project_id}/files`;
    case 'doc':
      return `/${project_id}/documents/root/${resource_id}`;
    case 'file':
      return `/${project_id}/files/root/file/${resource_id}`;
    case 'personalNotes':
      return '/my/docs';
    default:
      return '';
  }
}

export function countUnread(favorite: FavoriteRecord, unread: readonly NotificationRecord[]): number {
  const { type, project_id, resource_id } = favorite;
  const count = (isCounted: (notification: NotificationRecord) => unknown) => unread.filter(isCounted).length;
  switch (type) {
    case 'module': {
      const types = getModule(favorite)?.types ?? [];
      return types.length ? count((one) => one.project?.id === project_id && types.includes(one.type)) : 0;
    }
    case 'doc':
      return count(({ association: a }) => a?.id === resource_id || a?.parent_doc_id === resource_id);
    case 'file':
      return count(({ association: a }) => a?.id === resource_id || a?.chat_id === resource_id);
    default:
      return 0;
  }
}
