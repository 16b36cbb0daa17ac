import { act, renderHook } from '@testing-library/react';
import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { startWorkers } from '@/store';
import type { TaskRecord } from '@/store/records';
import { useDropOrder } from './use_drop_order';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);
jest.useFakeTimers();

const makeTask = (id: string, order: number, fields?: Partial<TaskRecord>) => ({ id, order, ...fields });
const [a, b, c] = [makeTask('a', 100), makeTask('b', 200), makeTask('c', 300)];

function openColumn(tasks: readonly TaskRecord[]) {
  const column = { groupId: 'g1', groupType: 'task_group' } as const;
  const { result, rerender } = renderHook((items) => useDropOrder(items, column), { initialProps: tasks });
  return {
    rerender,
    getIds: () => result.current.shown.map(({ id }) => id).join(' '),
    lift: () => act(() => result.current.onDragStart()),
    drop: (from: number, to: number) => act(async () => void result.current.onDrop(from, to)),
  };
}
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const getMoves = () =>
  service.mock.calls.flatMap(([{ url, data }]) => (data ? [[url, (data as any).order]] : []));

beforeEach(() => service.mockReset().mockResolvedValue({ data: {} } as never));

it('moves the task under the finger, whatever arrives meanwhile', async () => {
  const column = openColumn([a, b, c]);
  column.lift();
  column.rerender([makeTask('new', 50), a, b, c]);
  expect(column.getIds()).toBe('a b c');
  await column.drop(0, 2);
  expect(column.getIds()).toBe('b c a');
  expect(getMoves()).toEqual([['tasks/a/moveOrder/v2', 350]]);

  column.rerender([makeTask('new', 50), b, c, makeTask('a', 350)]);
  await wait(600);
  expect(column.getIds()).toBe('new b c a');
});

it('places a second drag by the new order, and waits until that is known too', async () => {
  const column = openColumn([a, b, c]);
  column.lift();
  await column.drop(0, 2); // b c a, with a at 350
  await wait(400);
  column.lift();
  await wait(200); // the first drag would let go of its order by now
  expect(column.getIds()).toBe('b c a');
  await column.drop(0, 1);
  expect(getMoves().at(-1)).toEqual(['tasks/b/moveOrder/v2', 325]);
});

it('shows the order of before when the service refuses', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  service.mockRejectedValue(new Error('No'));
  const column = openColumn([a, b, c]);
  column.lift();
  await column.drop(2, 0);
  expect(column.getIds()).toBe('c a b');
  await wait(600);
  expect(column.getIds()).toBe('a b c');
});

it('puts a task below the last open one, whatever stands there by date', async () => {
  const old = makeTask('old', 5, { completed: true });
  const older = makeTask('older', 1, { archived: true });
  const column = openColumn([a, b, c, old, older]);
  column.lift();
  await column.drop(0, 2);
  await column.drop(1, 4); // below the completed ones it is the last open one too
  expect(getMoves()).toEqual([
    ['tasks/a/moveOrder/v2', 350],
    ['tasks/c/moveOrder/v2', 400],
  ]);
});

it('doesn’t take the place of a subtask, which counts within its parent', async () => {
  const column = openColumn([a, makeTask('a1', 1, { task: 'a' }), makeTask('a2', 2, { task: 'a' }), b, c]);
  column.lift();
  await column.drop(4, 2); // between the subtasks of a
  expect(getMoves()).toEqual([['tasks/c/moveOrder/v2', 150]]);
});
