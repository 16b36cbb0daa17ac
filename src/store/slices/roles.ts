import type { RoleRecord } from '@/store/records';
import type { Action, EntitySlice, FetchState } from '@/store/shapes';

export type RolesState = EntitySlice<RoleRecord, { team: FetchState }>;

export const initialState: RolesState = { items: [], fetchInfo: { team: {} } };

export const roles = (state = initialState, _action: Action): RolesState => state;
