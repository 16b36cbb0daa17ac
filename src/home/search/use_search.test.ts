import { act, renderHook, waitFor } from '@testing-library/react';
import type { SearchResultPage } from '@/api/search';
import { AjaxService } from '@/core/request';
import { useSearch } from './use_search';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));

/** The requests in the order in which they went out, each with what answers it. */
let asked: { params: object; answer: (page: SearchResultPage) => void; fail: () => void }[];
beforeEach(() => {
  asked = [];
  jest.mocked(AjaxService).mockImplementation(
    ({ params = {} }) =>
      new Promise<any>((resolve, reject) =>
        asked.push({
          params,
          answer: (page) => resolve({ data: page }),
          fail: () => reject(new Error('no network')),
        }),
      ),
  );
});

const hits = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ id: String(from + index) }));

const show = (term: string) => renderHook(({ term }) => useSearch(term, 'task'), { initialProps: { term } });
type Shown = ReturnType<typeof show>['result'];
const count = ({ current }: Shown) => current.result.results?.length ?? 0;

it('shows only what was asked for last, and nothing for an empty field', async () => {
  const { result, rerender } = show('a');
  rerender({ term: 'ab' });
  expect(result.current.status).toBe('loading');
  await act(async () => asked[1]!.answer({ type: 'task', results: hits(1, 2) }));
  await act(async () => asked[0]!.answer({ type: 'task', results: hits(1, 9) }));
  expect(count(result)).toBe(2);

  rerender({ term: 'abc' });
  rerender({ term: '' });
  await act(async () => asked[2]!.answer({ type: 'task', results: hits(1, 3) }));
  expect(result.current).toMatchObject({ status: 'resting', result: {} });
  expect(asked).toHaveLength(3);
});

it('asks once for each page, until there are no more', async () => {
  const { result } = show('a');
  await act(async () => asked[0]!.answer({ type: 'task', results: hits(1, 15), hasMore: true }));
  act(() => result.current.loadMore());
  act(() => result.current.loadMore());
  expect(asked.map(({ params }) => params)).toMatchObject([
    { offset: undefined, limit: 15 },
    { offset: 15, limit: 15 },
  ]);
  await act(async () => asked[1]!.answer({ type: 'task', results: hits(16, 20) }));
  expect(count(result)).toBe(20);
  act(() => result.current.loadMore());
  expect(asked).toHaveLength(2);
});

it.each([
  ['without a network', () => asked.at(-1)!.fail()],
  ['refused inside an answer', () => asked.at(-1)!.answer({ error: 'busy' })],
])('keeps what it has when the next page fails: %s', async (_how, fail) => {
  const { result } = show('a');
  await act(async () => asked[0]!.answer({ type: 'task', results: hits(1, 15), hasMore: true }));
  act(() => result.current.loadMore());
  await act(async () => fail());
  expect(result.current.status).toBe('failed');
  expect(count(result)).toBe(15);
  act(() => result.current.tryAgain());
  await act(async () => asked.at(-1)!.answer({ type: 'task', results: hits(16, 17) }));
  await waitFor(() => expect(count(result)).toBe(17));
});
