import type { Action } from '@/store/shapes';

// A list may have left the service before a change and arrive after it. Whatever has changed since it was asked for
// is applied once more, on top of the answer; otherwise the old state would stay on the screens.

/** What adds a record isn't applied again: the answer has it, or it has been removed since. Any other change is. */
const ADDITION = /^(.+?)S?_((ADD|CREATE|START)_SOCKET|CREATE_REQUESTED)$/;
/** They change a record that is there: a user gets a tag, a task a file, a checklist an entry. */
const GROWTH =
  /^(USER_LABELS|PROJECT_MODULE|FILE|CHECKLIST|CHECKLIST_ITEMS|RECURSION_RULE)_ADD_SOCKET$|^PROJECT_START_SOCKET$/;
/** What the user changes in a record, also in a list within it, such as a task's tags. */
const EDIT =
  /_(UPDATE|ASSIGN|UNASSIGN|LABELS_ADD|LABELS_REMOVE|VALUE_SET)_REQUESTED$|^TASKS_(LINK|UNLINK)_REQUESTED$/;

interface Change {
  action: Action;
  /** when it was over; a request of this device lasts until its answer */
  endedAt: number;
  /** the service has told of something else meanwhile, which may be newer */
  isInDoubt?: boolean;
}

/** Counts what happens; clocks are too coarse to say which came first. */
let moment = 0;
const changes = new Set<Change>();
const asked = new Set<{ at: number }>();

/**
 * Says that a change has reached the store. Call what comes back once the service knows of it: it tells whether the
 * record may be otherwise there.
 */
export function noteChange(action: Action): (wasRefused?: boolean) => boolean {
  const [, addedKind] = (!GROWTH.test(action.type) && ADDITION.exec(action.type)) || [];
  if (addedKind) {
    forgetRemovals(addedKind, action.payload);
    return () => false;
  }
  const change: Change = { action, endedAt: Infinity };
  changes.add(change);
  return (wasRefused = false) => {
    change.endedAt = moment += 1;
    if (wasRefused) changes.delete(change);
    forgetOld();
    return wasRefused || !!change.isInDoubt;
  };
}

/** Says that records are asked for. What comes back gives the changes that their answer may not know of. */
export function expectAnswer(): () => Action[] {
  const request = { at: (moment += 1) };
  asked.add(request);
  return () => {
    asked.delete(request);
    const newer = [...changes].filter(({ endedAt }) => endedAt > request.at);
    forgetOld();
    return newer.map(toRepeated);
  };
}

const toRepeated = ({ action: { type, payload } }: Change): Action => ({
  type,
  payload: { ...payload, uncounted: true },
});

/**
 * Of two quick changes the service tells of the first while the second is still on its way. A name typed anew, or the
 * second of two tags, would vanish for a moment. What the service tells may also be newer than they are: `isNews` says
 * whether an edit changes anything of it.
 */
export function getOwnEdits(isNews: (edit: Action) => boolean): Action[] {
  const edits = [...changes].filter(({ action, endedAt }) => endedAt === Infinity && EDIT.test(action.type));
  return edits.map((change) => {
    const edit = toRepeated(change);
    change.isInDoubt = isNews(edit) || change.isInDoubt;
    return edit;
  });
}

/** Nothing that has been changed so far belongs to the team that is opened next. */
export const forgetChanges = () => changes.clear();

/** What has come back isn't to be removed again. */
function forgetRemovals(kind: string, added: object = {}) {
  const ids = Object.values(added)
    .flat()
    .map((record) => record?.id);
  const removals = [`${kind}_REMOVE_SOCKET`, `${kind}_KICK_SOCKET`];
  for (const change of changes) {
    const { type, payload } = change.action;
    const isBack = () => Object.values(payload).some((value) => value && ids.includes(value));
    if (removals.includes(type) && isBack()) changes.delete(change);
  }
}

function forgetOld() {
  const oldest = Math.min(...[...asked].map(({ at }) => at));
  for (const change of changes) if (change.endedAt < oldest) changes.delete(change);
}
