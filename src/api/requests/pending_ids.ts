import { noteId } from '@/core/utils';
import type { Id } from '@/store/records';

/** Ids of the app's own, with a promise of what the service calls the same record. */
const answers = new Map<Id, Promise<Id>>();

/** Says that records are on their way to the service; what comes back takes its answer, or its refusal. */
export function expectIds(tempIds: unknown[]) {
  const settle = tempIds.map((tempId, index) => {
    if (typeof tempId !== 'string') return () => {};
    let answer: (id?: Id) => void;
    const promise = new Promise<Id>((resolve, reject) => {
      answer = (id) =>
        id ? resolve(id) : reject(new Error('The record that this belongs to was not created'));
    });
    answers.set(tempId, promise);
    // The record is gone then; whoever makes it anew begins anew.
    promise.catch(() => answers.delete(tempId));
    return (ids?: (Id | undefined)[]) => {
      const id = ids?.[index];
      if (id) noteId(tempId, id);
      answer(id);
    };
  });
  return (ids?: (Id | undefined)[]) => settle.forEach((answer) => answer(ids));
}

/**
 * The same value with the service's ids in place of the app's own: whoever changes a record that was just made waits
 * until the service knows it. Rejects when it was refused. Nothing when the value holds no such id.
 */
export function withServiceIds(value: unknown): Promise<any> | undefined {
  const waiting = findPending(value);
  if (!waiting.length) return;
  return Promise.all(waiting.map((tempId) => answers.get(tempId)!)).then((ids) =>
    replace(value, new Map(waiting.map((tempId, index) => [tempId, ids[index]!]))),
  );
}

const isPlain = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

function findPending(value: unknown): Id[] {
  if (typeof value === 'string') return answers.has(value) ? [value] : [];
  return Array.isArray(value) || isPlain(value) ? Object.values(value).flatMap(findPending) : [];
}

function replace(value: unknown, ids: Map<unknown, Id>): unknown {
  if (Array.isArray(value)) return value.map((item) => replace(item, ids));
  if (!isPlain(value)) return ids.get(value) ?? value;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, replace(item, ids)]));
}
