import type { Id } from '@/store/records';
import { get, restCall } from './requests/call';

/** What can be searched for, one kind at a time. */
export type SearchResultKind =
  'task' | 'project_message' | 'chat_message' | 'comment' | 'subtask' | 'file' | 'document' | 'milestone';

export interface SearchResultPage {
  type?: SearchResultKind;
  /** ids alone: the records are fetched by their own calls */
  results?: readonly { id: Id }[];
  hasMore?: boolean;
  error?: unknown;
}

interface SearchQuery {
  term: string;
  type: SearchResultKind;
  offset?: number;
  limit: number;
  projectId?: Id;
}

export const search = restCall(({ term, type, offset, limit, projectId }: SearchQuery) =>
  get<SearchResultPage>(
    'api/search',
    { query: term, type, offset, limit, project_ids: projectId && JSON.stringify([projectId]) },
    { quiet: true },
  ),
);
