/*
 * Plays fetches, socket events and requests through the docs reducer and checks the resulting
 * list. Most cases concern a doc that reaches the client by more than one way, or again after a
 * failure or a removal, where neither a duplicate nor a stale mark may remain.
 */
import type { Action } from '@/store/shapes';
import { docs } from './docs';

const after = (...actions: Action[]) => actions.reduce<ReturnType<typeof docs> | undefined>(docs, undefined)!;

const fetched = (...list: object[]): Action => ({ type: 'DOCS_FETCH_SUCCEEDED', payload: { docs: list } });

// The narrowest place wins: a parent doc comes before a folder and a folder before a project,
// though the payload names them all.
it.each([
  [{ parentDocId: 'd1', folderId: 'f1', projectId: 'p1' }, { pages: { d1: { loading: true } } }],
  [{ folderId: 'f1', projectId: 'p1' }, { folder: { f1: { loading: true } } }],
  [{ accessType: 'personal', userId: 'u1' }, { user: { u1: { loading: true } } }],
])('keeps the fetch state of %j in its own place', (payload, changed) => {
  expect(after({ type: 'DOCS_FETCH_REQUESTED', payload }).fetchInfo).toEqual({
    user: {},
    project: {},
    folder: {},
    pages: {},
    ...changed,
  });
});

it('stays in the list of its project when it is fetched by itself', () => {
  // A single fetch brings the project as a record and the comments as a list; they are stored as
  // "p1" and 2, the form that lists use.
  const answer = { id: 'd1', name: 'Plan', project: { id: 'p1' }, comments: { items: [{}, {}] } };
  const state = after(fetched({ id: 'd1', name: 'Plan', project: 'p1' }), {
    type: 'DOC_FETCH_SUCCEEDED',
    payload: { doc: answer },
  });
  expect(state.items).toEqual([{ id: 'd1', name: 'Plan', project: 'p1', comments: 2 }]);
});

it('is found after all when a shared link failed at first', () => {
  const ask = { type: 'DOC_FETCH_REQUESTED', payload: { docId: 'token', fromToken: true } };
  // The second request is ignored because it comes from a token, so the error entry under "token"
  // is still there.
  const failed = after(ask, { type: 'DOC_FETCH_FAILED', payload: { docId: 'token', status: 500 } }, ask);
  expect(failed.items).toEqual([{ id: 'token', error: true }]);
  const doc = { id: 'd1', public_token: 'token', project: null };
  // The doc arrives under its own id, and the entry named like its `public_token` has to give way.
  expect(docs(failed, { type: 'DOC_FETCH_SUCCEEDED', payload: { doc } }).items).toEqual([
    { ...doc, comments: 0 },
  ]);
});

it('adds an unknown doc only when the whole of it arrives', () => {
  const update = (doc: object) => ({ type: 'DOC_UPDATE_SOCKET', payload: { docId: 'd1', doc } });
  // Without an id in `doc`, the update is a mere change to a doc that isn't stored, so nothing is
  // listed.
  expect(after(update({ applyError: true })).items).toEqual([]);
  expect(after(update({ id: 'd1', name: 'Plan' })).items).toEqual([{ id: 'd1', name: 'Plan' }]);
});

it.each([
  ['is new', [], ['d1', 'd0']],
  ['was taken from the user', [{ type: 'DOC_REMOVE_SOCKET', payload: { docId: 'd1' } }], ['d1', 'd0']],
  ['has been fetched already', [fetched({ id: 'd1', name: 'Plan', members: ['seen'] })], ['d1 seen', 'd0']],
])('takes in a doc that %s when the service announces it', (_case, earlier, expected) => {
  // The empty members list shows which side wins: a doc fetched earlier keeps its "seen", and the
  // late event only fills in what is lacking.
  const doc = { id: 'd1', name: 'Plan', members: [] };
  const state = after(fetched({ id: 'd0' }), ...earlier, { type: 'DOC_ADD_SOCKET', payload: { doc } });
  expect(state.items.map(({ id, members = [] }) => [id, ...members].join(' '))).toEqual(expected);
});

it('gives a doc back to whom it is shared with again', () => {
  const doc = { id: 'd1', name: 'Plan' };
  // The removal leaves a mark in the list, and an update that carries the doc's id replaces it
  // with the whole doc.
  const state = after(
    fetched(doc),
    { type: 'DOC_REMOVE_SOCKET', payload: { docId: 'd1' } },
    { type: 'DOC_UPDATE_SOCKET', payload: { docId: 'd1', doc } },
  );
  expect(state.items).toEqual([doc]);
});

it('counts comments, but not what the service notes itself', () => {
  const comment = (type: string, message: object) => ({ type, payload: { message } });
  const state = after(
    fetched({ id: 'd1' }),
    comment('MESSAGE_ADD_SOCKET', { document: 'd1' }),
    comment('MESSAGE_ADD_SOCKET', { document: 'd1', subtype: 'due_date' }),
  );
  // The fetched doc has no count, so the first message makes it 1; the second has a subtype and is
  // passed over.
  expect(state.items[0]!.comments).toBe(1);
});

it('takes a removed member out of the docs of that project', () => {
  const members = [{ id: 'u1' }, { id: 'u2' }];
  const state = after(fetched({ id: 'd1', project: 'p1', members }, { id: 'd2', project: 'p2', members }), {
    type: 'PROJECT_USER_REMOVE_SOCKET',
    payload: { userId: 'u1', projectId: 'p1' },
  });
  // Both docs have the same members, so only the project can explain why "d2" keeps "u1".
  expect(state.items.map((doc) => doc.members)).toEqual([[{ id: 'u2' }], members]);
});
