/** How far one list query has come. A missing record, or a missing mark, reads as false. */
export interface FetchState {
  loading?: boolean;
  fetched?: boolean;
  error?: boolean;
  hasMore?: boolean;
  hasBefore?: boolean;
  hasAfter?: boolean;
  /** of messages: from then on the store holds all of them; "" when it has the first one too */
  since?: string;
}

/** What a screen shows of it. */
export type ListProgress = { status: 'loading' | 'loaded' } | { status: 'failed'; tryAgain: () => void };

/** Fetch states by owner (a project, a user, …). */
export type OwnerFetchStates = Record<string, FetchState>;

/** The shape that most slices share; each names the keys of its own `fetchInfo`. */
export interface EntitySlice<Item, FetchInfo> {
  items: Item[];
  fetchInfo: FetchInfo;
}

/** Every action of the store. Request actions end in "_REQUESTED" and may carry the last three fields. */
export interface Action<Payload = any> {
  type: string;
  payload?: Payload;
  /** changes that an answer may not know of yet; they are applied on top of it */
  newer?: Action[];
  /** when an answer was asked for */
  askedMs?: number;
  /** called with the service's raw answer, after the success action */
  onComplete?: (result?: any) => void;
  onError?: (error: unknown) => void;
  /** change the store only, without a call to the service */
  preventSave?: boolean;
}
