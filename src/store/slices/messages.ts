import type { MessageRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type MessagesState = EntitySlice<MessageRecord, { association: OwnerFetchStates }>;

export const initialState: MessagesState = { items: [], fetchInfo: { association: {} } };

export const messages = (state = initialState, _action: Action): MessagesState => state;
