import { userStorage } from '@/store/user_storage';

type StoredRecord = Record<string, any>;

let lastWrite: Promise<unknown> = Promise.resolve();

/**
 * Changes some fields of a record that the device keeps for the user. Writes run in the order asked for: each reads
 * what the one before it left, so that none is lost.
 */
export function updateStored(key: string, change: (record: StoredRecord) => StoredRecord): Promise<void> {
  const write = lastWrite.then(async () => {
    const record: StoredRecord = (await userStorage.get(key)) ?? {};
    await userStorage.set(key, { ...record, ...change(record) });
  });
  lastWrite = write.catch(() => undefined);
  return write;
}
