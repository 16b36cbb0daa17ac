import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { AjaxService } from '@/core/request';
import { createHub } from '@/realtime/events/hub';
import { socketListeners } from '@/realtime/events/listeners';
import { useCreateItemMutation, useFavorites, useRemoveItemMutation } from '@/domain/favorites';
import { useLabel, useOtherLabels, useUpdateLabelMutation } from '@/domain/labels';
import { useTeamsNotificationsCount } from '@/domain/notifications';
import { dropTeamLists } from '@/frame/drop_team_lists';
import { store } from '@/store';
import QueryProvider, { clearQueryCache } from '@/cache/client';
import { fetchAll } from '@/cache/queries';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
const hub = createHub(socketListeners);

const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <QueryProvider>{children}</QueryProvider>
  </Provider>
);

type Answer = { resolve(data: unknown): void; reject(error: unknown): void };
let asked: Record<string, Answer[]>;

/** Answers the oldest call of that kind that still waits. */
async function answer(call: string, data: unknown) {
  await waitFor(() => expect(asked[call]?.length).toBeGreaterThan(0));
  const next = asked[call]!.shift()!;
  await act(async () => (data instanceof Error ? next.reject(data) : next.resolve({ data })));
}
const page = (...items: object[]) => ({ items, hasMore: false });
const names = (records?: readonly { name: string }[]) => records?.map(({ name }) => name).join(' ');

beforeEach(() => {
  clearQueryCache();
  asked = {};
  service.mockImplementation(
    ({ method, url }) =>
      new Promise((resolve, reject) => {
        (asked[`${method} ${url}`] ??= []).push({ resolve, reject });
      }),
  );
});

it('asks for page after page, and stops at an empty one', async () => {
  const pages = [{ items: [1, 2], hasMore: true }, { items: [3], hasMore: true }, { hasMore: true }];
  const offsets: number[] = [];
  const fetchPage = async (_params: null, { offset }: { offset: number }) => {
    offsets.push(offset);
    return pages[offset / 1000]!;
  };
  expect((await fetchAll(fetchPage, null)).items).toEqual([1, 2, 3]);
  expect(offsets).toEqual([0, 1000, 2000]);
});

it('fetches the whole list even when an event has begun it', async () => {
  hub.emit({ type: 'favorite_created', payload: { id: 'f2', name: 'new', order: 2 } });
  const { result } = renderHook(() => useFavorites(), { wrapper });
  expect(names(result.current.data)).toBe('new');
  hub.emit({ type: 'favorite_updated', payload: { id: 'f2', order: 3 } });
  await answer(
    'get favorites',
    page({ id: 'f2', name: 'new', order: 3 }, { id: 'f1', name: 'old', order: 1 }),
  );
  await waitFor(() => expect(names(result.current.data)).toBe('old new'));

  renderHook(() => useFavorites(), { wrapper });
  expect(service).toHaveBeenCalledTimes(1);
});

it('keeps what events tell while a list is on its way', async () => {
  const { result } = renderHook(() => useOtherLabels().data, { wrapper });
  const label = (id: string, name = id) => ({ id, name, type: 'others' });
  act(() => {
    hub.emit({ type: 'label_edited', payload: { id: 'l1', name: 'changed' } });
    hub.emit({ type: 'label_created', payload: label('new') });
    hub.emit({ type: 'label_removed', payload: { id: 'l2' } });
  });
  await answer('get labels', page(label('l1'), label('l2'), label('old')));
  await waitFor(() => expect(names(result.current)).toBe('changed new old'));
});

describe('a change of the user’s', () => {
  const place = { type: 'module', project_id: 'p1', resource_id: 'tasks' } as const;

  function start() {
    const { result } = renderHook(
      () => ({
        favorites: useFavorites().data,
        create: useCreateItemMutation(),
        remove: useRemoveItemMutation(),
      }),
      { wrapper },
    );
    const ids = () => result.current.favorites?.map(({ id }) => id);
    return { result, ids };
  }

  it('shows at once and takes the service’s id', async () => {
    const { result, ids } = start();
    await answer('get favorites', page({ id: 'f1', order: 1 }));
    act(() => result.current.create.mutate(place));
    await waitFor(() => expect(result.current.favorites).toMatchObject([place, { id: 'f1' }]));
    // The event often comes before the answer.
    act(() => void hub.emit({ type: 'favorite_created', payload: { id: 'f2', ...place } }));
    await answer('post favorites', { id: 'f2', ...place });
    await waitFor(() => expect(ids()).toEqual(['f2', 'f1']));
  });

  it('stays away when another device has taken it back before the answer', async () => {
    const { result, ids } = start();
    await answer('get favorites', page({ id: 'f1', order: 1 }));
    act(() => result.current.create.mutate(place));
    act(() => {
      hub.emit({ type: 'favorite_created', payload: { id: 'f2', ...place } });
      hub.emit({ type: 'favorite_removed', payload: { id: 'f2' } });
    });
    await answer('post favorites', { id: 'f2', ...place });
    await waitFor(() => expect(ids()).toEqual(['f1']));
  });

  it('is undone by itself when the service refuses', async () => {
    const { result, ids } = start();
    await answer('get favorites', page({ id: 'f1', order: 1 }, { id: 'f2', order: 2 }));
    act(() => {
      result.current.remove.mutate('f1');
      result.current.remove.mutate('f2');
    });
    await waitFor(() => expect(ids()).toEqual([]));
    act(() => {
      hub.emit({ type: 'favorite_created', payload: { id: 'f3', order: 3 } });
    });
    expect(asked['delete favorites/f2']).toBeUndefined();
    await answer('delete favorites/f1', new Error('refused'));
    await answer('delete favorites/f2', {});
    await waitFor(() => expect(ids()).toEqual(['f1', 'f3']));
  });

  it('keeps what came to the same record meanwhile', async () => {
    const { result } = renderHook(() => ({ tag: useLabel('l1'), update: useUpdateLabelMutation() }), {
      wrapper,
    });
    await answer('get labels', page({ id: 'l1', name: 'old', color: 'red' }));
    act(() => result.current.update.mutate({ id: 'l1', name: 'new' }));
    await waitFor(() => expect(result.current.tag?.name).toBe('new'));
    act(() => void hub.emit({ type: 'label_edited', payload: { id: 'l1', color: 'blue' } }));
    await answer('put labels/l1', new Error('refused'));
    await waitFor(() => expect(result.current.tag).toMatchObject({ name: 'old', color: 'blue' }));
  });

  it('stays when the service has made it and only the answer was lost', async () => {
    const { result } = renderHook(() => ({ tag: useLabel('l1'), update: useUpdateLabelMutation() }), {
      wrapper,
    });
    await answer('get labels', page({ id: 'l1', name: 'old' }));
    act(() => result.current.update.mutate({ id: 'l1', name: 'new' }));
    await waitFor(() => expect(asked['put labels/l1']).toHaveLength(1));
    act(() => void hub.emit({ type: 'label_edited', payload: { id: 'l1', name: 'new' } }));
    await answer('put labels/l1', new Error('lost'));
    await waitFor(() => expect(result.current.update.isError).toBe(true));
    expect(result.current.tag?.name).toBe('new');
  });
});

it('leaves the former team’s lists behind, with what is still under way', async () => {
  const { result } = renderHook(
    () => ({
      labels: useOtherLabels().data,
      counts: useTeamsNotificationsCount().data,
      favorites: useFavorites().data,
      create: useCreateItemMutation(),
    }),
    { wrapper },
  );
  const label = (id: string) => ({ id, name: id, type: 'others' });
  await answer('get labels', page(label('former')));
  await answer('get notifications/count', [{ id: 't1', count: 2 }]);
  act(() => result.current.create.mutate({ type: 'module', project_id: 'former', resource_id: 'tasks' }));
  await waitFor(() => expect(result.current.favorites).toHaveLength(1));

  act(() => void dropTeamLists());
  await waitFor(() => expect(result.current.labels).toBeUndefined());
  await answer('get favorites', page({ id: 'former' }));
  await answer('post favorites', { id: 'former' });
  await answer('get favorites', page({ id: 'f1' }));
  await answer('get labels', page(label('l1')));
  await waitFor(() => expect(result.current.labels).toMatchObject([{ id: 'l1' }]));
  expect(result.current.favorites).toMatchObject([{ id: 'f1' }]);
  expect(result.current.counts).toEqual([{ id: 't1', count: 2 }]);
});
