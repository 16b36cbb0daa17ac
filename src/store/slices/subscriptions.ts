import type { Id } from '@/store/records';
import type { Action } from '@/store/shapes';

export interface SubscriptionsState {
  items: Id[];
  loading: boolean;
  fetched: boolean;
  error: boolean;
}

export const initialState: SubscriptionsState = { items: [], loading: true, fetched: false, error: false };

export const subscriptions = (state = initialState, _action: Action): SubscriptionsState => state;
