import { renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { AjaxService } from '@/core/request';
import QueryProvider, { clearQueryCache } from '@/cache/client';
import { delay } from '@/core/utils';
import { store } from '@/store';
import { compareMultipleSortedLabels, schemifyFn, sortLabels, useLabel } from './labels';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);

const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <QueryProvider>{children}</QueryProvider>
  </Provider>
);

const builtIn = (name: string) => schemifyFn({ name, default: true });
const label = (name: string) => schemifyFn({ name });

it('lists the built-in labels first and by weight, the others by name', () => {
  const labels = [
    label('gamma'),
    label('Beta'),
    builtIn('Blocked'),
    label('alpha'),
    builtIn('High Priority'),
  ];
  const order = ['High Priority', 'Blocked', 'alpha', 'Beta', 'gamma'];
  expect(sortLabels(labels).map(({ name }) => name)).toEqual(order);
});

it('compares lists label by label, and a longer list comes before its own beginning', () => {
  const [a, b] = [label('a'), label('b')];
  const lists = [[], [b], [a], [a, b]];
  expect(lists.sort(compareMultipleSortedLabels)).toEqual([[a, b], [a], [b], []]);
});

it('looks for a missing label at most once a minute', async () => {
  service.mockResolvedValue({ data: { items: [{ id: 'l1', name: 'Paint' }], hasMore: false } });
  const { result, rerender } = renderHook(({ id }) => useLabel(id), { wrapper, initialProps: { id: 'l1' } });
  await waitFor(() => expect(result.current?.name).toBe('Paint'));
  rerender({ id: 'l2' });
  expect(service).toHaveBeenCalledTimes(1);

  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000);
  service.mockResolvedValue({ data: { items: [{ id: 'l3', name: 'Wood' }], hasMore: false } });
  rerender({ id: 'l3' });
  await waitFor(() => expect(result.current?.name).toBe('Wood'));
  expect(service).toHaveBeenCalledTimes(2);
});

it('asks once for many chips, also when that fails', async () => {
  jest.spyOn(console, 'warn').mockImplementation(); // failures are logged
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 200_000);
  clearQueryCache();
  service.mockClear().mockRejectedValue(new Error('Down'));
  const draw = (id: string) => renderHook(() => useLabel(id), { wrapper });
  draw('l1');
  draw('l2');
  await waitFor(() => expect(service).toHaveBeenCalledTimes(1));
  await delay(50);
  draw('l3');
  await delay(50);
  expect(service).toHaveBeenCalledTimes(1);
});
