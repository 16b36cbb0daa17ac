import type { EmbedRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type EmbedsState = EntitySlice<EmbedRecord, { project: OwnerFetchStates }>;

export const initialState: EmbedsState = { items: [], fetchInfo: { project: {} } };

export const embeds = (state = initialState, _action: Action): EmbedsState => state;
