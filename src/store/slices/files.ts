import type { FileRecord, IsoDate } from '@/store/records';
import type { Action, OwnerFetchStates } from '@/store/shapes';

export interface UploadRow {
  name: string;
  size?: number;
  id?: string;
  progress?: number;
  uploaded?: IsoDate | Date | number;
}

export interface FilesState {
  items: FileRecord[];
  /** by group key ("task", "project", "folder", "user", "user-message", …), then by owner */
  fetchInfo: Record<string, OwnerFetchStates>;
  processing: UploadRow[];
  uploading: UploadRow[];
}

export const initialState: FilesState = {
  items: [],
  fetchInfo: {
    task: {},
    project: {},
    folder: {},
    user: {},
    'user-message': {},
    'user-task': {},
    'user-document': {},
  },
  processing: [],
  uploading: [],
};

export const files = (state = initialState, _action: Action): FilesState => state;
