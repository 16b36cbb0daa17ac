import { call, put, takeEvery } from 'redux-saga/effects';

import { announceWorker, dispatchPromise, fetchResources, startWorkers, store } from '@/store';
import type { Action } from '@/store/shapes';

// A service with 250 folders, behind a worker of the real kind.
const asked: any[] = [];
async function fetchFolders({ projectId, offset, limit }: any) {
  asked.push({ projectId, offset, limit });
  if (projectId === 'locked') throw new Error('No access');
  const ids = Array.from({ length: 250 }, (_, index) => `folder${index}`).slice(offset, offset + limit);
  return { items: ids.map((id) => ({ id })), hasMore: offset + limit < 250 };
}

function* work({ payload, onComplete, onError }: Action): Generator<any, void, any> {
  try {
    const answer = yield call(fetchFolders, payload);
    yield put({ type: 'FOLDERS_FETCH_SUCCEEDED', payload: { folders: answer.items, ...payload } });
    onComplete?.(answer);
  } catch (error) {
    yield put({ type: 'FOLDERS_FETCH_FAILED', payload });
    onError?.(error);
  }
}

const TYPE = 'FOLDERS_FETCH_REQUESTED';
const folderIds = () => store.getState().folders.items.map(({ id }) => id);

beforeAll(() => {
  announceWorker(TYPE);
  startWorkers(function* root() {
    yield takeEvery(TYPE, work);
  });
});

beforeEach(() => {
  asked.length = 0;
  store.dispatch({ type: 'TEAM_CHANGE' });
});

describe('dispatchPromise', () => {
  it('resolves with the answer once the store holds it', async () => {
    const answer = await dispatchPromise({ type: TYPE, payload: { projectId: 'p', offset: 0, limit: 2 } });
    expect(answer.hasMore).toBe(true);
    expect(folderIds()).toEqual(['folder0', 'folder1']);
  });

  it('rejects with the failure once the store knows of it', async () => {
    const request = dispatchPromise({ type: TYPE, payload: { projectId: 'locked' } });
    await expect(request).rejects.toThrow('No access');
    expect(JSON.stringify(store.getState().folders.fetchInfo)).toContain('"error":true');
  });

  it('does not keep a caller waiting for an action that no worker answers', async () => {
    await dispatchPromise({ type: 'SET_DRAWER_VISIBLE', payload: { drawerVisible: true } });
    expect(store.getState().appMobile.drawerVisible).toBe(true);
  });
});

describe('fetchResources', () => {
  it('asks for page after page and gives back all records', async () => {
    const answer = await fetchResources(TYPE, { projectId: 'p', limit: 100 });

    expect(asked.map(({ offset }) => offset)).toEqual([0, 100, 200]);
    expect(answer.items).toHaveLength(250);
    expect(folderIds()).toHaveLength(250);
  });

  it('stops after the first page when told so', async () => {
    const answer = await fetchResources(TYPE, { projectId: 'p', limit: 100 }, false);
    expect(asked).toEqual([{ projectId: 'p', offset: 0, limit: 100 }]);
    expect(answer.items).toHaveLength(100);
  });
});
