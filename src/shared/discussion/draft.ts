import { userStorage } from '@/store/user_storage';

const SAVE_AFTER_MS = 500;

/** Leaves a text in the field of that place, below what stands there already. */
export async function addToDraft(id: string, text: string): Promise<void> {
  const draft = openDraft(id);
  const stored = await draft.restore();
  draft.change(stored ? `${stored}\n${text}` : text);
  await draft.save();
}

/** What has been typed in one place and not sent yet. It outlives the screen and the app. */
export function openDraft(id: string) {
  const key = `editor-${id}`;
  let text: string | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stored = '';
  const reading = userStorage.get(key).then(
    (value) => void (stored = typeof value === 'string' ? value : ''),
    () => undefined,
  );

  async function save() {
    clearTimeout(timer);
    await reading; // or the text that is still there would be lost
    if (text === undefined || text === stored) return;
    stored = text;
    await userStorage.set(key, text).catch(() => undefined);
  }
  return {
    /** The text to go on with; nothing when the user has begun to type meanwhile. */
    async restore(): Promise<string> {
      await reading;
      return text === undefined ? stored : '';
    },
    change(next: string) {
      text = next;
      clearTimeout(timer);
      timer = setTimeout(save, SAVE_AFTER_MS);
    },
    save,
  };
}
