import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { createTempId, removeDupes } from '@/core/utils';
import { getCurrentUserId } from '@/store/accessors';
import { takeBack } from '@/store/take_back';
import {
  countDrops,
  editList,
  followEvents,
  getListKey,
  type Item,
  type Items,
  type KeyParts,
} from './lists';

/** What a change has done to the list, and to which: a team switch begins new ones. */
interface Change<Record extends Item> {
  /** what the list held before, as events have changed it since */
  getPrevState: () => Items<Record>;
  nextState: Items<Record>;
  drops: number;
}

type Updater<Record extends Item, Variables> = (
  items: Items<Record> | undefined,
  variables: Variables,
) => Items<Record>;

/** Steps that go with another change of the same moment, and are undone with it. */
export interface ConnectedSteps<Variables> {
  onMutate(variables: Variables): void;
  onError(): void;
}

function readList<Record extends Item>(client: QueryClient, keyParts: KeyParts): Items<Record> {
  return client.getQueryData<Items<Record>>(getListKey(keyParts)) ?? [];
}

function change<Record extends Item>(
  client: QueryClient,
  keyParts: KeyParts,
  edit: (items: Items<Record> | undefined) => Items<Record>,
): Change<Record> {
  const getPrevState = followEvents(keyParts, readList<Record>(client, keyParts));
  editList(client, keyParts, edit);
  return { getPrevState, nextState: readList(client, keyParts), drops: countDrops() };
}

/**
 * Takes back that change alone: what has come to the list since, also to the same record, stays. So does the change itself
 * when an event has told of it: then only the answer was lost.
 */
export function revert<Record extends Item>(
  client: QueryClient,
  keyParts: KeyParts,
  made?: Change<Record>,
): void {
  // The list now belongs to another team.
  if (!made || made.drops !== countDrops()) return;
  editList<Record>(client, keyParts, (held = []) => {
    const ids = new Set(held.map(({ id }) => id));
    // A record that we had only marked may have left the list since: new ones make it drop those.
    const dropGone = (items: Items<Record>) => items.filter(({ id, removed }) => !removed || ids.has(id));
    return takeBack(held, dropGone(made.getPrevState()), dropGone(made.nextState));
  });
}

interface ChangeOptions<Record extends Item, Variables, Answer> {
  connected?: ConnectedSteps<Variables>;
  revertOnFailFn?: (error: any) => boolean;
  onConfirmed?: (client: QueryClient, answer: Answer, made: Change<Record>) => void;
}

/** The list changes at once; the service's calls for one resource go out one after another. */
function useListMutation<Record extends Item, Variables, Answer>(
  keyParts: KeyParts,
  mutationFn: (variables: Variables) => Promise<Answer>,
  updater: Updater<Record, Variables>,
  { connected, revertOnFailFn, onConfirmed }: ChangeOptions<Record, Variables, Answer> = {},
) {
  return useMutation<Answer, Error, Variables, Change<Record>>({
    scope: { id: keyParts[0] },
    // Offline a change fails like every other one of the app, rather than wait unsaid.
    networkMode: 'always',
    mutationFn: (variables) => mutationFn(variables),
    onMutate(variables, { client }) {
      connected?.onMutate(variables);
      return change(client, keyParts, (items) => updater(items, variables));
    },
    onError(error, _variables, made, { client }) {
      connected?.onError();
      if (revertOnFailFn?.(error) ?? true) revert(client, keyParts, made);
    },
    onSuccess: (answer, _variables, made, { client }) => onConfirmed?.(client, answer, made),
  });
}

/** Appends a record under an id of the app's own, until the service has given it one. */
export function useCreateMutation<
  Record extends Item & { created_at?: string; created_by?: string },
  Fields extends Partial<Record>,
>(
  keyParts: KeyParts,
  mutationFn: (fields: Fields) => Promise<Partial<Record>>,
  schemifyFn: (fields: Partial<Record>) => Record,
  { settledModifier }: { settledModifier?: (items: Items<Record>) => Items<Record> } = {},
) {
  const create = (fields: Fields) =>
    schemifyFn({
      ...fields,
      id: createTempId(),
      created_at: new Date().toISOString(),
      created_by: getCurrentUserId() ?? '',
    });

  return useListMutation<Record, Fields, Partial<Record>>(
    keyParts,
    mutationFn,
    (items = [], fields) => [...items, create(fields)],
    {
      onConfirmed(client, answer, { nextState, drops }) {
        const created = nextState.at(-1);
        if (!answer?.id || !created || drops !== countDrops()) return;
        editList<Record>(client, keyParts, (items = []) => {
          // An event has often brought the record by now, and others what has been done to it since.
          const told = items.find(({ id }) => id === answer.id);
          const confirmed = { ...created, ...answer, ...told };
          const list = removeDupes([confirmed, ...items.filter(({ id }) => id !== created.id)]);
          return settledModifier ? settledModifier(list) : list;
        });
      },
    },
  );
}

/** Lays the given fields over the record with that id. */
export function useUpdateMutation<Record extends Item, Answer>(
  keyParts: KeyParts,
  mutationFn: (changes: Partial<Record> & Item) => Promise<Answer>,
  /** `revertOnFailFn` says whether a failure undoes the change; without it every one does */
  options: { revertOnFailFn?: (error: any) => boolean } = {},
) {
  return useListMutation<Record, Partial<Record> & Item, Answer>(
    keyParts,
    mutationFn,
    (items = [], changes) => items.map((item) => (item.id === changes.id ? { ...item, ...changes } : item)),
    options,
  );
}

/** Marks the record with that id as removed; it stays in the list, and hooks leave it out. */
export function useRemoveMutation<Record extends Item, Answer>(
  keyParts: KeyParts,
  mutationFn: (id: string) => Promise<Answer>,
  connected?: ConnectedSteps<string>,
) {
  return useListMutation<Record, string, Answer>(
    keyParts,
    mutationFn,
    (items = [], id) => items.map((item) => (item.id === id ? markRemoved(item, getCurrentUserId()) : item)),
    { connected },
  );
}

export const markRemoved = <Record extends Item>(item: Record, userId?: string | null): Record => ({
  ...item,
  removed: true,
  removed_at: new Date().toISOString(),
  ...(userId && { removed_by: userId }),
});

/** A change that the caller's function makes to the list. */
export const useOptimisticMutation = <Record extends Item, Variables, Answer>(
  keyParts: KeyParts,
  mutationFn: (variables: Variables) => Promise<Answer>,
  updater: Updater<Record, Variables>,
) => useListMutation(keyParts, mutationFn, updater);

/** Changes another list along with a mutation; the service does the same by itself. */
export function useConnectedOptimisticSoftMutation<Record extends Item, Variables>(
  [resource]: KeyParts,
  updater: Updater<Record, Variables>,
): ConnectedSteps<Variables> {
  const client = useQueryClient();
  return useMemo(() => connectSteps(client, [resource], updater), [client, resource, updater]);
}

function connectSteps<Record extends Item, Variables>(
  client: QueryClient,
  keyParts: KeyParts,
  updater: Updater<Record, Variables>,
): ConnectedSteps<Variables> {
  let made: Change<Record> | undefined;
  return {
    onMutate(variables) {
      made = change(client, keyParts, (items = []) => updater(items, variables));
    },
    onError: () => revert(client, keyParts, made),
  };
}
