import { askBeforeClosing } from './unsaved_question';

// What the user has written or made, and the service doesn't have yet.

const owners = new Set<unknown>();
const waiting = new Set<() => void>();

/** Told by each owner when it has something that isn't saved yet, and when that has been saved or has failed. */
export function warnBeforeLeaving(owner: unknown, isUnsaved: boolean): void {
  if (isUnsaved) owners.add(owner);
  else owners.delete(owner);
  askBeforeClosing(owners.size > 0);
  if (!owners.size) waiting.forEach((tell) => tell());
}

export const hasUnsaved = (): boolean => owners.size > 0;

/** Resolves when nothing is on its way any more, or after that time. */
export const whenSaved = (patienceMs: number): Promise<void> =>
  new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      waiting.delete(end);
      resolve();
    };
    const timer = setTimeout(end, patienceMs);
    waiting.add(end);
    if (!owners.size) end();
  });
