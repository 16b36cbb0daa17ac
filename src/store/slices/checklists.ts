import type { ChecklistRecord } from '@/store/records';
import type { Action } from '@/store/shapes';

export interface ChecklistsState {
  items: ChecklistRecord[];
}

export const initialState: ChecklistsState = { items: [] };

export const checklists = (state = initialState, _action: Action): ChecklistsState => state;
