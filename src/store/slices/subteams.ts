import type { SubteamRecord } from '@/store/records';
import type { Action } from '@/store/shapes';

export interface SubteamsState {
  items: SubteamRecord[];
  loading: boolean;
  fetched: boolean;
  /** true, or what went wrong */
  error: boolean | string;
}

export const initialState: SubteamsState = { items: [], loading: true, fetched: false, error: false };

export const subteams = (state = initialState, _action: Action): SubteamsState => state;
