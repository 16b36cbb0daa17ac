import { removeDupes } from '@/core/utils';
import { queryClient } from '@/cache/client';
import { applyEvent, type Item, type Items, type KeyParts } from '@/cache/lists';
import { markRemoved } from '@/cache/mutations';
import type { Listener, SocketEvent } from './hub';

type Schemify<Record> = (event: any) => Record;

/** Replaces the resource's list by what the updater makes of it and of the event. */
export const updateFromEvent =
  <Record extends Item>(
    keyParts: KeyParts,
    updater: (items: Items<Record> | undefined, event: SocketEvent) => Items<Record>,
  ): Listener =>
  (event) =>
    applyEvent<Record>(queryClient, keyParts, (items) => updater(items, event));

/** Adds a record that the list doesn't hold yet, and takes the opportunity to drop removed ones. */
export const addItemFromEvent = <Record extends Item>(keyParts: KeyParts, schemifyFn: Schemify<Record>) =>
  updateFromEvent<Record>(keyParts, (items = [], event) =>
    removeDupes([...items.filter(({ removed }) => !removed), schemifyFn(event)]),
  );

/** Lays the event's fields over the record with its id. */
export const updateItemFromEvent = (keyParts: KeyParts) =>
  updateFromEvent(keyParts, (items = [], event) =>
    items.map((item) => (item.id === event.id ? { ...item, ...event } : item)),
  );

/** Marks the record with the event's id as removed. */
export const removeItemFromEvent =
  (keyParts: KeyParts): Listener =>
  ({ id }, { currentUserId }) =>
    applyEvent(queryClient, keyParts, (items = []) =>
      items.map((item) => (item.id === id ? markRemoved(item, currentUserId) : item)),
    );
