import type { CustomFieldRecord } from '@/store/records';
import type { Action, EntitySlice, FetchState } from '@/store/shapes';

export type CustomFieldsState = EntitySlice<CustomFieldRecord, { team: FetchState }>;

export const initialState: CustomFieldsState = { items: [], fetchInfo: { team: {} } };

export const customFields = (state = initialState, _action: Action): CustomFieldsState => state;
