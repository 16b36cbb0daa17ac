import type { Id } from '@/store/records';
import { createSlice, on, onItems } from '@/store/entity_slice';
import { withIds, withoutIds } from '@/store/record_list';

/** The ids of the records, of every kind, that the user gets notifications of. */
export interface SubscriptionsState {
  items: Id[];
  /** also before the first fetch */
  loading: boolean;
  fetched: boolean;
  error: boolean;
}

const initialState: SubscriptionsState = { items: [], loading: true, fetched: false, error: false };

export const subscriptions = createSlice(initialState, {
  SUBSCRIPTIONS_FETCH_REQUESTED: (state) => ({ ...state, loading: true, error: false }),
  SUBSCRIPTIONS_FETCH_SUCCEEDED: (state, { subscriptions: fetched }) =>
    fetched ? { items: [...new Set<Id>(fetched)], loading: false, fetched: true, error: false } : state,
  SUBSCRIPTIONS_FETCH_FAILED: (state) => ({ ...state, loading: false, fetched: true, error: true }),

  ...on(
    ['SUBSCRIBE_REQUESTED', 'SUBSCRIBE_SOCKET'],
    onItems<Id>((items, { association_id }) =>
      association_id ? (withIds(items, [association_id]) ?? items) : items,
    ),
  ),
  ...on(
    ['UNSUBSCRIBE_REQUESTED', 'UNSUBSCRIBE_SOCKET'],
    onItems<Id>((items, { association_id }) => withoutIds(items, [association_id]) ?? items),
  ),
});
