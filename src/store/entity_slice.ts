// What most slices have in common. A slice's own file names its actions and says how each changes the list:
//
//   export const folders = createSlice(initialState, {
//     ...listFetch('FOLDERS_FETCH', 'folders', { buckets: ({ projectId }) => [[projectId]] }),
//     ...singleFetch('FOLDER_FETCH', 'folder'),
//     ...creation('FOLDER_CREATE', 'folder', addMissing),
//     FOLDER_ADD_SOCKET: addition('folder', addMissing),
//     ...on(['FOLDER_UPDATE_REQUESTED', 'FOLDER_UPDATE_SOCKET'], update('folder')),
//     FOLDER_REMOVE_SOCKET: removal('folder', toTombstone),
//   });
//
// A record's kind gives the names in the payload: "folder" the record, "folderId" its id, "folderProps" changes.

import { cleanObject } from '@/core/utils/records';
import type { Id } from '@/store/records';
import {
  addMissing,
  changeRecord,
  dropRecords,
  fetchedFirst,
  putLast,
  withFields,
  withoutGone,
} from '@/store/record_list';
import type { Action, FetchState } from '@/store/shapes';

export type Reaction<State = any> = (state: State, payload: any) => State;
export type Reactions<State = any> = Record<string, Reaction<State>>;

/** A reducer that answers the named actions and starts anew with the next team. */
export function createSlice<State>(
  initialState: State,
  reactions: Reactions<NoInfer<State>>,
  resetOn = ['TEAM_CHANGE', 'RESET_STORE'],
) {
  return (state: State = initialState, { type, payload }: Action): State => {
    if (resetOn.includes(type)) return initialState;
    const react = reactions[type];
    return react ? react(state, payload ?? {}) : state;
  };
}

/** The same reaction for several actions. */
export const on = <State>(types: string[], reaction: Reaction<State>): Reactions<State> =>
  Object.fromEntries(types.map((type) => [type, reaction]));

/** A reaction that changes the list of records alone. */
export const onItems =
  <Item>(change: (items: Item[], payload: any) => Item[]): Reaction =>
  (state, payload) => {
    const items = change(state.items, payload);
    return items === state.items ? state : { ...state, items };
  };

// Lists

/** The keys that lead to one query's fetch state inside `fetchInfo`. A missing one stands as "", as readers ask for it. */
export type BucketPath = (string | null | undefined)[];

interface ListFetch {
  /** where a query keeps its fetch state; none for a query that isn't tracked */
  buckets: (query: any) => BucketPath[];
  merge?: (stored: any[], fetched: any[]) => any[];
  /** for lists whose screens ask for one page after the other */
  hasMore?: (answer: any) => boolean;
  /** whether a new request makes the list count as not fetched until it is answered */
  startsAnew?: (query: any) => boolean;
  /** an answer without a list counts as an empty list; otherwise it changes nothing */
  listMayMiss?: boolean;
  /** whether the service lists the record for that query, as long as it exists */
  lists?: (record: any, query: any) => boolean;
}

export function listFetch(
  family: string,
  list: string,
  { buckets, merge = fetchedFirst, hasMore, startsAnew, listMayMiss, lists }: ListFetch,
): Reactions {
  return {
    [`${family}_REQUESTED`]: (state, query) =>
      changeBuckets(state, buckets(query), (bucket) =>
        startsAnew?.(query) ? { loading: true, fetched: false, error: false } : { ...bucket, loading: true },
      ),

    [`${family}_SUCCEEDED`]: (state, answer) => {
      const fetched = answer[list] ?? (listMayMiss ? [] : undefined);
      if (!fetched) return state;
      const all = merge(state.items, fetched);
      const items = lists && answer[list] ? withoutGone(all, answer, (record) => lists(record, answer)) : all;
      const merged = items === state.items ? state : { ...state, items };
      return changeBuckets(merged, buckets(answer), () => ({
        loading: false,
        fetched: true,
        error: false,
        ...(hasMore && { hasMore: hasMore(answer) }),
      }));
    },

    [`${family}_FAILED`]: (state, query) =>
      changeBuckets(state, buckets(query), () => ({ loading: false, fetched: true, error: true })),
  };
}

/** Copies each level once, however many of its keys change: a query may ask for hundreds of projects together. */
export function changeBuckets<State extends { fetchInfo: any }>(
  state: State,
  paths: BucketPath[],
  change: (bucket: FetchState | undefined) => FetchState,
): State {
  if (!paths.length) return state;
  const changed: any = { ...state };
  const copies = new Set<unknown>();
  for (const path of paths) {
    const keys = ['fetchInfo', ...path.map((name) => name ?? '')];
    const last = keys.pop()!;
    let node = changed;
    for (const key of keys) {
      if (!copies.has(node[key])) copies.add((node[key] = { ...node[key] }));
      node = node[key];
    }
    node[last] = change(node[last]);
  }
  return changed;
}

// One record

/** `becomes` is what an id is left with that can't be fetched and of which nothing is known. */
export function singleFetch(
  family: string,
  kind: string,
  becomes: (failure: any) => object = toFailed,
  /** where the record waits for its answer */
  place: Place = putLast,
): Reactions {
  return {
    [`${family}_REQUESTED`]: onItems((items: any[], { [`${kind}Id`]: id }) => {
      // Asking takes the marks off, not the answer: nobody asks without end.
      const {
        error: _error,
        refused: _refused,
        shouldRefetch: _mark,
        ...stored
      } = items.find((record) => record.id === id) ?? {};
      return place(items, { ...stored, id, loading: true });
    }),

    [`${family}_SUCCEEDED`]: onItems((items: any[], { [kind]: record }) =>
      record?.id ? putLast(items, record) : items,
    ),

    [`${family}_FAILED`]: onItems((items: any[], failure) => {
      const id: Id = failure[`${kind}Id`];
      const stored = items.find((record) => record.id === id);
      // A hiccup must not take a good record out of every list.
      if (stored && hasFields(stored) && !isGone(failure)) {
        return changeRecord(items, id, ({ loading: _loading, ...record }) => record);
      }
      // Who still shows a removed record may ask again after a long break, in case it has been restored.
      return putLast(items, { id, ...(stored?.removed ? { removed: true } : becomes(failure)) });
    }),
  };
}

/** With `refused` it stays so; anything else may pass. */
export const toFailed = (failure: { status?: number }) => ({
  error: true,
  ...(isGone(failure) && { refused: true }),
});

/** For kinds whose readers ask whether a record that can't be had was removed. */
export const toMissing = (failure: { status?: number }) =>
  failure.status === 404 ? { error: true, removed: true } : toFailed(failure);

const MARKS = ['id', 'loading', 'error', 'refused', 'removed', 'shouldRefetch'];

const hasFields = (record: object): boolean =>
  Object.entries(record).some(([key, value]) => value !== undefined && !MARKS.includes(key));

/** The service said that the record doesn't exist, or not for this user. */
export const isGone = ({ status }: { status?: number }): boolean => status === 404 || status === 403;

// Records made on the device

// A pending record carries the very record that its request brought. Edits copy the mark along, so the answer
// finds its record whatever has happened to it meanwhile; JSON and lists of keys leave it out.
const FRAGMENT = Symbol('fragment');

export const getFragment = <Record>(record: Record): Record | undefined => (record as any)[FRAGMENT];

type Place = (items: any[], record: any) => any[];

interface Creation {
  /** what the record takes from the answer */
  taken?: (answer: any) => { id?: Id };
  /** when the socket or a list has brought the record before the answer: that copy stays, not the one made here */
  copyStays?: boolean;
}

export function creation(
  family: string,
  kind: string,
  place: Place,
  { taken = (answer) => ({ id: answer[`${kind}Id`] }), copyStays }: Creation = {},
): Reactions {
  return {
    [`${family}_REQUESTED`]: onItems((items: any[], { [kind]: record }) =>
      place(items, { ...record, [FRAGMENT]: record }),
    ),

    [`${family}_SUCCEEDED`]: onItems((items: any[], answer) => {
      const isPending = (record: any) => getFragment(record) === answer.fragment;
      if (!answer.fragment || !items.some(isPending)) return items;

      const fields = taken(answer);
      // The service makes the record later on, and the socket brings it then.
      if (!fields.id) return dropRecords(items, isPending);
      const isCopy = (record: any) => record.id === fields.id && !isPending(record);
      const copy = items.find(isCopy);
      if (copyStays && copy) return dropRecords(items, isPending);
      return dropRecords(items, isCopy).map((record) => {
        if (!isPending(record)) return record;
        const { [FRAGMENT]: fragment, ...made } = record;
        // What the user has changed since is on its way too.
        const answered = Object.entries({ ...copy, ...fields }).filter(
          ([key]) => key === 'id' || made[key] === fragment[key],
        );
        return { ...made, ...Object.fromEntries(answered) };
      });
    }),

    [`${family}_FAILED`]: onItems((items: any[], { fragment }) =>
      fragment ? dropRecords(items, (record) => getFragment(record) === fragment) : items,
    ),
  };
}

/** The service announces a new record. */
export const addition = (kind: string, place: Place): Reaction =>
  onItems((items: any[], { [kind]: record }) => (record ? place(items, record) : items));

// Changes

interface Update {
  /** a field given as unset becomes unset; otherwise the stored one stays */
  clearsUnset?: boolean;
  /** a whole record whose id isn't stored goes to the end of the list */
  addsUnknown?: boolean;
}

export const update = (kind: string, { clearsUnset, addsUnknown }: Update = {}): Reaction =>
  onItems((items: any[], payload) => {
    const id = payload[`${kind}Id`];
    const given = payload[`${kind}Props`] ?? payload[kind] ?? {};
    const fields = clearsUnset ? given : cleanObject(given);
    if (addsUnknown && given.id) {
      const added = addMissing(items, given);
      if (added !== items) return added;
    }
    return changeRecord(items, id, (record) => withFields(record, fields));
  });

/** Without `becomes` the record leaves the list. */
export const removal = (kind: string, becomes?: (record: any) => object): Reaction =>
  onItems((items: any[], { [`${kind}Id`]: id }) =>
    becomes ? changeRecord(items, id, becomes as any) : dropRecords(items, (record) => record.id === id),
  );

export const toRemoved = <Record extends object>(record: Record): Record =>
  withFields(record, { removed: true } as any);

/** Only the id is left, so that nobody asks for the record again. */
export const toTombstone = (record: { id: Id; removed?: boolean }) =>
  record.removed && !hasFields(record) ? record : { id: record.id, removed: true };

/** What the socket tells of a kind of record: a new one, changed fields, one that is gone. */
export const socketChanges = (family: string, kind: string): Reactions => ({
  [`${family}_ADD_SOCKET`]: addition(kind, addMissing),
  [`${family}_UPDATE_SOCKET`]: update(kind),
  [`${family}_REMOVE_SOCKET`]: removal(kind, toTombstone),
});

/** A new picture shows at once: until it is uploaded, its data stands in place of its address. */
export function withNewPicture<Fields extends object>(fields: Fields, picture: 'logo' | 'avatar'): Fields {
  const { [`${picture}Base64`]: data, ...others } = fields as any;
  return data ? { ...others, [picture]: data } : fields;
}
