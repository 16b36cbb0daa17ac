import type { FolderRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type FoldersState = EntitySlice<FolderRecord, Record<string, OwnerFetchStates>>;

export const initialState: FoldersState = { items: [], fetchInfo: {} };

export const folders = (state = initialState, _action: Action): FoldersState => state;
