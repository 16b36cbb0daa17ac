import { createTextStorage } from '@/store/user_storage';
import type { Id } from '@/store/records';

// The device keeps the steps that the service doesn't have yet, and texts that are to become notes, in case the app
// ends first.

export interface UnsentStep {
  changes_id: Id;
  changes: unknown;
  /** the doc's text that it builds on */
  before: unknown;
}

export interface UnsentSteps {
  steps: readonly UnsentStep[];
  /** the doc's text with all of them */
  text: unknown;
  /** of the doc, for when it is gone by then */
  name?: string;
}

// A step may hold the whole text of the doc, and a device has no room for hundreds of them. So each is kept as its
// difference from the one before it.

/** how much of the former text stands at the start and at the end, and what is between */
type Difference = [start: number, end: number, text: string];

interface KeptStep {
  id: Id;
  changes: Difference;
  before: Difference;
}

export const toJson = (value: unknown) => JSON.stringify(value ?? null);

/** The highest count for which it holds. It holds for all lower ones, too. */
function findMost(limit: number, holds: (count: number) => boolean): number {
  let most = 0;
  let highest = limit;
  while (most < highest) {
    const middle = Math.ceil((most + highest) / 2);
    if (holds(middle)) most = middle;
    else highest = middle - 1;
  }
  return most;
}

function compare(value: unknown, formerValue: unknown): Difference {
  const [text, former] = [toJson(value), toJson(formerValue)];
  const limit = Math.min(text.length, former.length);
  const start = findMost(limit, (count) => text.startsWith(former.slice(0, count)));
  const end = findMost(limit - start, (count) => text.endsWith(former.slice(former.length - count)));
  return [start, end, text.slice(start, text.length - end)];
}

const restore = ([start, end, text]: Difference, former: string) =>
  former.slice(0, start) + text + former.slice(former.length - end);

const toKept = (step: UnsentStep, former?: UnsentStep): KeptStep => ({
  id: step.changes_id,
  changes: compare(step.changes, former?.changes),
  before: compare(step.before, former?.before),
});

/** Steps stay behind the same one until that has been sent. */
const known = new WeakMap<UnsentStep, KeptStep>();

const storage = createTextStorage('plenor_doc_steps');
/** the docs of which there may be something to drop */
const keptDocs = new Set<Id>();

/** Should the device have no room for them, the app still has them. */
const set = (docId: Id, value?: object) => storage.set(docId, value).catch(() => undefined);

export function keepSteps(docId: Id, { steps, ...rest }: UnsentSteps): Promise<unknown> {
  keptDocs.add(docId);
  const kept = steps.map((step, index) => {
    if (!index) return toKept(step);
    const next = known.get(step) ?? toKept(step, steps[index - 1]);
    known.set(step, next);
    return next;
  });
  return set(docId, { steps: kept, ...rest });
}

export async function readKeptSteps(docId: Id): Promise<UnsentSteps | undefined> {
  const kept: (Omit<UnsentSteps, 'steps'> & { steps: KeptStep[] }) | null | undefined =
    await storage.get(docId);
  if (!kept) return undefined;
  keptDocs.add(docId);
  let [changes, before] = [toJson(null), toJson(null)];
  const steps = kept.steps.map((step) => {
    changes = restore(step.changes, changes);
    before = restore(step.before, before);
    return { changes_id: step.id, changes: JSON.parse(changes), before: JSON.parse(before) };
  });
  return { ...kept, steps };
}

/** The docs of which the device has kept steps. */
export const readKeptDocs = async (): Promise<Id[]> => Object.keys(await storage.getAll());

export async function dropKeptSteps(docId: Id): Promise<void> {
  if (keptDocs.delete(docId)) await set(docId);
}

/** What the user has written in a doc that didn't take it. */
export interface OwnText {
  docId: Id;
  name?: string;
  text: unknown;
}

const texts = createTextStorage('plenor_doc_texts');

export const keepText = (id: Id, text: OwnText) => texts.set(id, text).catch(() => undefined);
export const dropText = (id: Id) => texts.set(id, undefined).catch(() => undefined);
export const readKeptTexts = (): Promise<Record<Id, OwnText>> => texts.getAll();

export const hasKeptSteps = async (): Promise<boolean> => (await storage.hasAny()) || texts.hasAny();

/** What the account that logs out has written, in all its teams. */
export async function forgetKeptSteps(): Promise<void> {
  await Promise.all([storage.clear(), texts.clear()]);
}

/** What was written in the open team, which is gone. */
export async function forgetTeamSteps(): Promise<void> {
  await Promise.all([storage.clearOwn(), texts.clearOwn()]);
}
