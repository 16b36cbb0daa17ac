import { logError } from '@/core/log';
import { isAndroid } from '@/core/config';
import type { ThemeName } from '@/core/theme';
import { docUserEdit, fetchDoc, updateDoc } from '@/domain/docs/actions';
import { getTextPermission } from '@/domain/docs/members';
import { resumeSteps } from '@/domain/docs/resume_steps';
import { makeGetDoc } from '@/domain/docs/selectors';
import {
  confirmStep,
  getSentSteps,
  isSending,
  noteText,
  resendSteps,
  sendStep,
  whenSent,
} from '@/domain/docs/steps';
import type { SocketRecord } from '@/realtime/socket_context';
import { store } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { DocRecord, Id } from '@/store/records';

// A doc's text is edited in a page of the web app. Page and app talk in messages.

/** From the app to the page. */
export type DocBridgeMessage =
  | { type: 'init'; isAndroid: boolean; theme: ThemeName; id: Id; value: string; permission: 'edit' | 'view' }
  | { type: 'changes'; changes: string }
  | { type: 'action'; action: string };

/** The page expects contents and steps in this form, whatever characters they hold. */
export const encodeMessageData = (value: unknown) => encodeURIComponent(JSON.stringify(value ?? ''));

/** What the page has told; nothing when it can't be read. */
export function readPageMessage(text: unknown): { type: string; data: any } | undefined {
  if (typeof text !== 'string') return undefined;
  try {
    return JSON.parse(decodeURIComponent(decodeURIComponent(text))) ?? undefined;
  } catch {
    return undefined;
  }
}

const getDoc = makeGetDoc();

/** As the store has it at the moment: it hears of every change. */
const findPermission = (docId: Id) =>
  getTextPermission(getDoc(store.getState().docs.items, docId)?.members, getCurrentUserId());

const SHOWS_AFTER_MS = 200;
const MAX_FETCHES = 3;

interface Options {
  socket: SocketRecord | undefined;
  theme: ThemeName;
  send: (message: DocBridgeMessage) => void;
  onFetched: () => void;
  /** the page shows the doc */
  onReady: () => void;
  /** The doc could not be fetched, and this has ended. */
  onFailed: () => void;
}

/** Keeps the page, the service and the other members at one text, for as long as the doc is open. */
export function openDocPage(docId: Id, { socket, theme, send, onFetched, onReady, onFailed }: Options) {
  /** the steps that the fetched text has, or the page itself has made */
  const known = new Set<string>();
  let isLoaded = false;
  let isReady = false;
  let isClosed = false;
  let fetched: DocRecord | undefined;
  /** what the page shows, as far as it has told */
  let content: unknown;
  /** what the page lets the user do; nothing before it has a text */
  let permission: 'edit' | 'view' | undefined;
  /** steps of others that come before the page can take them */
  let early: unknown[] = [];
  /** how many steps have been made, here or elsewhere */
  let steps = 0;
  let round = 0;

  function init(newContent: unknown) {
    content = newContent;
    permission = findPermission(docId);
    send({ type: 'init', isAndroid, theme, id: docId, value: encodeMessageData(content), permission });
  }

  function start() {
    if (!isLoaded || !fetched || isReady) return;
    init(fetched.content);
    setTimeout(() => {
      if (isReady || isClosed) return;
      isReady = true;
      early.forEach(tellPage);
      early = [];
      onReady();
    }, SHOWS_AFTER_MS);
  }

  async function fetchAndResume() {
    const doc = await fetchDoc(docId);
    await resumeSteps(doc);
    return doc;
  }

  /** A step that is made meanwhile may be missing in what comes, and then the doc is fetched again. */
  async function fetch() {
    const ownRound = (round += 1);
    const isOld = () => isClosed || round !== ownRound;
    for (let count = 1; ; count++) {
      await whenSent(docId);
      if (isOld()) return;
      const before = steps;
      early = [];
      const doc = await fetchAndResume().catch(() => undefined);
      if (isOld()) return;
      if (!doc) {
        if (isReady) return;
        close();
        onFailed();
        return;
      }
      if (isSending(docId)) continue;
      // Where others write without a pause, a new reader begins with what there is.
      if (steps !== before && (isReady || count < MAX_FETCHES)) continue;
      getSentSteps(docId).forEach((id) => known.add(id));
      if (!isReady) {
        fetched = doc;
        onFetched();
        start();
        return;
      }
      const isSame = encodeMessageData(doc.content) === encodeMessageData(content); // it may be any value
      if (!isSame || permission !== findPermission(docId)) init(doc.content);
      return;
    }
  }

  const tellPage = (changes: unknown) => send({ type: 'changes', changes: encodeMessageData(changes) });

  function hearStep({ id, changes, changes_id }: { id?: Id; changes?: unknown; changes_id?: string }) {
    if (id !== docId || !changes_id) return;
    confirmStep(docId, changes_id);
    if (known.has(changes_id)) return;
    steps += 1;
    if (isReady) tellPage(changes);
    else early.push(changes);
  }

  /** Whoever wasn't in the room has missed what others wrote, and may have written something that got lost. */
  function hearJoin({ type, id }: { type?: string; id?: Id }) {
    if (type !== 'document' || id !== docId) return;
    resendSteps(docId);
    void fetch();
  }

  function close() {
    if (isClosed) return;
    isClosed = true;
    socket?.socketEmitter.off('doc_change', hearStep);
    socket?.socketEmitter.off('room_joined', hearJoin);
    socket?.disconnectFromRoom('document', docId);
  }

  if (!socket) logError('plenor-doc', new Error("context isn't available in doc"));
  socket?.connectToRoom('document', docId);
  socket?.socketEmitter.on('doc_change', hearStep);
  socket?.socketEmitter.on('room_joined', hearJoin);
  void fetch();

  return {
    load() {
      isLoaded = true;
      start();
    },
    change(changes: unknown) {
      steps += 1;
      known.add(sendStep(docId, changes, content));
      docUserEdit(docId);
    },
    /** `isConverted`: the page has brought an old doc into its present form, which the service doesn't know yet. */
    keep(newContent: DocRecord['content'], isConverted: boolean) {
      content = newContent;
      noteText(docId, content);
      return updateDoc(docId, { content: newContent }, !isConverted);
    },
    /** For when the user may write from now on, or no longer. */
    checkPermission() {
      if (!permission || permission === findPermission(docId)) return;
      if (permission === 'edit') init(content);
      // What others write at this moment may be missing in the page's text, and nobody should go on from that.
      void fetch();
    },
    close,
  };
}
