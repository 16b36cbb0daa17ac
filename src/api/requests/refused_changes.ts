import { takeEvery } from 'redux-saga/effects';
import { isRefusal } from '@/core/request';
import { isTempId } from '@/core/utils';
import { countDepartures, store } from '@/store';
import { expectAnswer } from '@/store/late_answers';
import type { Id } from '@/store/records';
import type { Action } from '@/store/shapes';

import { toMessage } from './failure';

/** The records that a change is about: the id of one, or ALL, by the name that payloads give such an id. */
export type Subjects = Record<string, Id | undefined>;

/** Bulk changes name no single record. */
export const ALL = '*';

interface Reader {
  /** the family that fetches one record */
  type: string;
  /** the record's name in the payload */
  name: string;
  fetch: (id: Id) => unknown;
}

const readers = new Map<string, Reader>();

/** Says how a record is read that changes name by `idName`. */
export const addReader = (idName: string, reader: Reader) => void readers.set(idName, reader);

/** Where the records of bulk changes stand: their lists are read again, not each record. */
const lists: Record<string, string> = {
  taskId: 'tasks',
  milestoneId: 'milestones',
  fileId: 'files',
  docId: 'docs',
};

interface Subject {
  idName: string;
  id: Id;
  departures: number;
}

const isSame = (a: Subject, b: Subject) =>
  a.idName === b.idName && a.departures === b.departures && (a.id === b.id || a.id === ALL || b.id === ALL);

/** What changes on their way are about. */
const underWay = new Set<Subject>();
/** What may be otherwise at the service: a change failed or crossed another one, and nobody has looked since. */
const doubtful = new Set<Subject>();
/** What is being read. */
const reading = new Set<Subject>();

function toSubjects(about: Subjects): Subject[] {
  const departures = countDepartures();
  return Object.entries(about).flatMap(([idName, id]) => {
    // Nobody can read yet what the service has given no id.
    return id && !isTempId(id) ? { idName, id, departures } : [];
  });
}

/** Notes that a change is on its way. Call what comes back at its end: the service may hold something else by then. */
export function startChange(about: Subjects) {
  const subjects = toSubjects(about);
  for (const subject of subjects) {
    underWay.add(subject);
    // What is being read may be older than the change, and is read anew after it.
    for (const read of reading) if (isSame(read, subject) && reading.delete(read)) doubtful.add(read);
  }
  return (isInDoubt: boolean) => {
    for (const subject of subjects) {
      underWay.delete(subject);
      if (isInDoubt) doubtful.add(subject);
    }
    readDoubtful();
  };
}

/** For records that may be otherwise at the service for another reason. */
export function readAnew(about: Subjects) {
  for (const subject of toSubjects(about)) {
    for (const read of reading) if (isSame(read, subject)) reading.delete(read);
    doubtful.add(subject);
  }
  readDoubtful();
}

/**
 * Reads again what failed changes were about, once no other change of the same is on its way. What can't be read
 * for lack of a connection, or because the service is in trouble, waits for the next call.
 */
export function readDoubtful(): void {
  for (const subject of doubtful) {
    if ([...underWay].some((other) => isSame(subject, other))) continue;
    for (const other of doubtful) {
      if (other.idName === subject.idName && other.id === subject.id) doubtful.delete(other);
    }
    if (subject.departures !== countDepartures()) continue; // it belongs to another team
    const { idName, id } = subject;
    if (id !== ALL) void readRecord(subject);
    else store.dispatch({ type: 'LISTS_DOUBTED', payload: { slice: lists[idName] } });
  }
}

async function readRecord(subject: Subject) {
  const { idName, id, departures } = subject;
  const reader = readers.get(idName);
  if (!reader) return;
  reading.add(subject);
  const askedMs = Date.now();
  const getNewer = expectAnswer();
  const dispatch = (ending: string, payload: object, newer?: Action[]) => {
    if (!reading.delete(subject) || departures !== countDepartures()) return;
    store.dispatch({
      type: `${reader.type}_${ending}`,
      payload: { ...payload, [idName]: id },
      newer,
      askedMs,
    });
  };
  try {
    const record = await reader.fetch(id);
    dispatch('SUCCEEDED', { [reader.name]: record }, getNewer());
  } catch (error) {
    getNewer();
    if (isRefusal(error)) dispatch('FAILED', toMessage(error));
    else if (reading.delete(subject)) doubtful.add(subject);
  }
}

export function* readAfterBreak() {
  yield takeEvery('CONNECTION_RESTORED', readDoubtful);
}
