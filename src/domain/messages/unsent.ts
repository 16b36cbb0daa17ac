import { countDepartures, store } from '@/store';
import type { Id } from '@/store/records';
import { findEarlier, type StoredMessage } from '@/store/slices/messages';
import { createTextStorage } from '@/store/user_storage';

// The device keeps each message that the service doesn't have yet, in case the app ends first: then it comes back as
// one that could not be sent. Files aren't kept, since the system takes away its copies of them.

const storage = createTextStorage('plenor_unsent_messages');

const kept = new Map<Id, StoredMessage>();
let departures = 0;

/** Those of the team that is open. */
function getKept(): Map<Id, StoredMessage> {
  if (departures !== countDepartures()) kept.clear();
  departures = countDepartures();
  return kept;
}

/** Should the device have no room for it, the app still has it. */
const set = (id: Id, message?: object) => void storage.set(id, message).catch(() => undefined);

/** With what says the same and is there already: after a restart nobody could tell that from the message's own copy. */
export function keepUnsent(message: StoredMessage): void {
  const earlier = findEarlier(store.getState().messages.items, message);
  const whole = earlier.length ? { ...message, earlier: [...(message.earlier ?? []), ...earlier] } : message;
  getKept().set(message.id, whole);
  set(message.id, whole);
}

/** The message has been sent or dropped, and with it perhaps an earlier try of the same text. */
export function forgetUnsent(id: Id): void {
  getKept().delete(id);
  set(id);
  const { items } = store.getState().messages;
  for (const [other, message] of kept) {
    if (items.some((one) => one.id === other)) {
      if (findEarlier(items, message).length) keepUnsent(message);
      continue;
    }
    kept.delete(other);
    set(other);
  }
}

/** Brings back what the app has not sent before it ended, or before the team was left. */
export async function restoreUnsent(): Promise<void> {
  const start = countDepartures();
  const stored: Record<Id, StoredMessage> = await storage.getAll();
  if (countDepartures() !== start) return;
  const messages = Object.values(stored).filter(({ id }) => !getKept().has(id));
  if (!messages.length) return;
  messages.forEach((message) => kept.set(message.id, message));
  store.dispatch({ type: 'MESSAGES_RESTORED', payload: { messages } });
}

/** Whether any message waits for another try, be it in another team. Of those with files only the store knows. */
export const hasUnsent = async (): Promise<boolean> =>
  store.getState().messages.items.some(({ fragment }) => fragment) || storage.hasAny();

/** Whether any of them has files, which go with the store. */
export const hasUnsentFiles = (): boolean =>
  store.getState().messages.items.some(({ fragment }) => fragment?.files?.length);

/** Those of the account that logs out, in all its teams. */
export const forgetAllUnsent = (): Promise<void> => storage.clear();

/** Those of the open team, which is gone. */
export const forgetTeamUnsent = (): Promise<void> => storage.clearOwn();
