import { takeEvery } from 'redux-saga/effects';
import { ALL, readAnew, type Subjects } from '@/api/requests/refused_changes';
import type { Id } from '@/store/records';
import type { Action } from '@/store/shapes';

// Tasks, files, docs and messages carry counts, which move with events. Events bring no time: one that comes around the
// time at which its record was read may be in the answer already, or have come too late for it. Then nobody can count,
// and the record is read again.

/** An event and an answer that cross are not further apart than this. */
const CROSSING_MS = 3000;
/** Several events of one moment lead to one reading. */
const GATHERING_MS = 400;
/** An event waits for a running catch-up and for its batch, but not longer than this. */
const LONGEST_WAIT_MS = 60_000;

const answers: { ids: Set<unknown>; atMs: number }[] = [];
/** When the last counted change of each record has reached the store. */
const counted = new Map<Id, number>();
const wanted = new Map<Id, string>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** Of several records their lists are read again. */
export function readLater(idName: string, id: Id) {
  wanted.set(id, idName);
  timer ??= setTimeout(() => {
    timer = undefined;
    const about: Subjects = {};
    for (const [one, name] of wanted) {
      // Chats have no list that could be asked for again as a whole.
      if (name === 'messageId') readAnew({ messageId: one });
      else about[name] = about[name] ? ALL : one;
    }
    wanted.clear();
    readAnew(about);
  }, GATHERING_MS);
}

/** The records whose counts a change moves, by what payloads call their ids. */
function getOwners({ type, payload }: Action): [idName: string, id: Id][] {
  const task = payload?.task ?? {};
  const { message = {} } = payload ?? {};
  const owners: Record<string, [string, unknown][]> = {
    TASK_ADD_SOCKET: [['taskId', task.task]],
    TASK_REMOVE_SOCKET: [['taskId', payload?.parentTaskId]],
    TASK_UPDATE_SOCKET: [
      ['taskId', task.completed !== undefined || task.other?.prev_task ? task.task : undefined],
      ['taskId', task.other?.prev_task],
    ],
    MESSAGE_ADD_SOCKET: [
      ['taskId', message.task],
      ['fileId', message.file],
      ['docId', message.document],
      ['messageId', message.thread],
    ],
  };
  owners.MESSAGE_REMOVE_SOCKET = owners.MESSAGE_ADD_SOCKET!;
  return (owners[type] ?? []).filter((owner): owner is [string, Id] => !!owner[1]);
}

/**
 * The change as the store may apply it now: without counting when the records that it counts for are read again.
 * `arrivedMs`: when its event came.
 */
export function withSafeCounts(action: Action, isCaughtUp: boolean, arrivedMs: number): Action {
  const owners = getOwners(action);
  if (!owners.length) return action;
  const recent = answers.filter(({ atMs }) => atMs > arrivedMs - CROSSING_MS);
  for (const [, id] of owners) counted.set(id, Date.now());
  if (!isCaughtUp && !owners.some(([, id]) => recent.some(({ ids }) => ids.has(id)))) return action;
  for (const [idName, id] of owners) readLater(idName, id);
  return { ...action, payload: { ...action.payload, uncounted: true } };
}

const kinds = [
  ['TASK', 'task', 'tasks'],
  ['FILE', 'file', 'files'],
  ['DOC', 'doc', 'docs'],
  ['MESSAGE', 'message', 'messages'],
] as const;

function* noteReadings() {
  const isAnswer = ({ type }: Action) => type.endsWith('_FETCH_SUCCEEDED');
  yield takeEvery(isAnswer, ({ type, payload, askedMs = Infinity }: Action) => {
    const kind = kinds.find(([family]) => type.startsWith(family));
    if (!kind) return;
    const [, one, many] = kind;
    const records: { id: Id }[] = payload?.[many] ?? [payload?.[one]].filter(Boolean);
    const now = Date.now();
    while (answers[0] && answers[0].atMs < now - LONGEST_WAIT_MS) answers.shift();
    answers.push({ ids: new Set(records.map(({ id }) => id)), atMs: now });
    for (const { id } of records) if (counted.get(id)! > askedMs) readLater(`${one}Id`, id);
    for (const [id, atMs] of counted) if (atMs < now - LONGEST_WAIT_MS) counted.delete(id);
  });
}

export const countWatchers = [noteReadings];
