import { countDepartures, store } from '@/store';
import type { Id } from '@/store/records';
import type { StoredMessage } from '@/store/slices/messages';
import { createTextStorage } from '@/store/user_storage';

// The device keeps each message that the service doesn't have yet, in case the app ends first: then it comes back as
// one that could not be sent. Files aren't kept, since the system takes away its copies of them.

const storage = createTextStorage('plenor_unsent_messages');

const keptIds = new Set<Id>();
let departures = 0;

/** Those of the team that is open. */
function getKeptIds(): Set<Id> {
  if (departures !== countDepartures()) keptIds.clear();
  departures = countDepartures();
  return keptIds;
}

/** Should the device have no room for it, the app still has it. */
const set = (id: Id, message?: object) => void storage.set(id, message).catch(() => undefined);

export function keepUnsent(message: { id: Id }): void {
  getKeptIds().add(message.id);
  set(message.id, message);
}

/** The message has been sent or dropped, and with it perhaps an earlier try of the same text. */
export function forgetUnsent(id: Id): void {
  getKeptIds().delete(id);
  set(id);
  const { items } = store.getState().messages;
  for (const other of keptIds) {
    if (items.some((message) => message.id === other)) continue;
    keptIds.delete(other);
    set(other);
  }
}

/** Brings back what the app has not sent before it ended, or before the team was left. */
export async function restoreUnsent(): Promise<void> {
  const start = countDepartures();
  const kept: Record<Id, StoredMessage> = await storage.getAll();
  if (countDepartures() !== start) return;
  const messages = Object.values(kept).filter(({ id }) => !getKeptIds().has(id));
  if (!messages.length) return;
  messages.forEach(({ id }) => keptIds.add(id));
  store.dispatch({ type: 'MESSAGES_RESTORED', payload: { messages } });
}

/** Whether any message waits for another try, be it in another team. Of those with files only the store knows. */
export const hasUnsent = async (): Promise<boolean> =>
  store.getState().messages.items.some(({ fragment }) => fragment) || storage.hasAny();

/** Those of the account that logs out, in all its teams. */
export const forgetAllUnsent = (): Promise<void> => storage.clear();

/** Those of the open team, which is gone. */
export const forgetTeamUnsent = (): Promise<void> => storage.clearOwn();
