import { makeFindRecord, makeListSelector, NO_ITEMS } from '@/domain/list_selector';
import type { Order } from '@/domain/order';
import { byCompletion, byDueDate, byPosition } from '@/domain/tasks/orders';
import type { TaskRecord } from '@/store/records';

const makeTask = (id: string, props: Partial<TaskRecord> = {}): TaskRecord => ({ id, name: id, ...props });
const getIds = (tasks: readonly TaskRecord[]) => tasks.map(({ id }) => id);

describe('a list selector', () => {
  const makeSelector = (order?: Order<TaskRecord>) =>
    makeListSelector((project: string) => (task: TaskRecord) => task.project === project, order);
  const [a, b, c] = [
    makeTask('a', { project: 'p', order: 3 }),
    makeTask('b', { project: 'q', order: 2 }),
    makeTask('c', { project: 'p', order: 1 }),
  ] as [TaskRecord, TaskRecord, TaskRecord];

  it('gives the same list back until one of its own items changes', () => {
    const select = makeSelector(byPosition('order'));
    const first = select([a, b, c], 'p');
    expect(getIds(first)).toEqual(['c', 'a']);
    expect(select([a, { ...b, name: 'new' }, c], 'p')).toBe(first);
    expect(select([a, c], 'p')).toBe(first);
    expect(select([b, a, c], 'p')).toBe(first);

    const renamed = { ...a, name: 'new' };
    expect(select([renamed, b, c], 'p')).toEqual([c, renamed]);
    expect(select([a, b, c], 'none')).toBe(NO_ITEMS);
  });

  it('gets its first item by a change to one of the list', () => {
    const select = makeSelector();
    expect(select([a, b, c], 'r')).toBe(NO_ITEMS);
    const moved = { ...b, project: 'r' };
    expect(select([a, moved, c], 'r')).toEqual([moved]);
  });

  it('keeps the results of several callers apart', () => {
    const select = makeSelector();
    const [ofP, ofQ] = [select([a, b, c], 'p'), select([a, b, c], 'q')];
    const items = [a, b, { ...c, name: 'new' }];
    expect(getIds(select(items, 'p'))).toEqual(['a', 'c']);
    expect(select(items, 'q')).toBe(ofQ);
    expect(ofP).toEqual([a, c]);
  });

  // Following the changes has to come to the same as starting anew, whatever happens to the list.
  it.each([
    ['the order of the list', undefined],
    ['position', byPosition('order')],
    ['due date', byDueDate],
    ['completion', byCompletion],
  ])('stays right through hundreds of changes, sorted by %s', (_name, order) => {
    let seed = 46;
    const random = (below: number) => {
      seed = (seed * 48271) % 2147483647;
      return seed % below;
    };
    const pick = <T>(...values: T[]) => values[random(values.length)]!;
    const makeAny = (id: string): TaskRecord =>
      makeTask(id, {
        project: pick('p', 'p', 'q'),
        // a subtask has no subtasks
        task: /^t[0-3]$/.test(id) ? null : pick(null, `t${random(4)}`, 'absent'),
        order: pick(1, 2, 3, 4, Infinity),
        due_date: pick(null, '2024-05-01T09:00:00.000Z', '2024-05-02T09:00:00.000Z'),
        completed_on: pick(null, '2024-05-01T09:00:00.000Z', '2024-05-02T09:00:00.000Z'),
      });

    const select = makeSelector(order);
    let items = Array.from({ length: 12 }, (_, index) => makeAny(`t${index}`));
    for (let round = 0; round < 800; round += 1) {
      const index = random(items.length);
      const item = items[index]!;
      const change = random(12);
      if (change === 0) items = [makeAny(`n${round}`), ...items];
      else if (change === 1) items = [...items, makeAny(`n${round}`)];
      else if (change === 2 && items.length > 8) items = items.filter((other) => other !== item);
      else if (change === 3) items = [item, ...items.filter((other) => other !== item)];
      else if (change === 4) items = items.with(index, items[0]!).with(0, item);
      else if (change < 9) items = items.with(index, { ...item, order: random(5), name: `${round}` });
      else items = items.with(index, makeAny(item.id));

      expect(getIds(select(items, 'p'))).toEqual(getIds(makeSelector(order)(items, 'p')));
    }
  });
});

it('finds a record after it has moved, and none that has gone', () => {
  const find = makeFindRecord<TaskRecord>((task, id) => task.id === id);
  const [a, b] = [makeTask('a'), makeTask('b')];
  expect(find([a, b], 'b')).toBe(b);
  expect(find([makeTask('new'), a, b], 'b')).toBe(b);
  expect(find([a], 'b')).toBeUndefined();
  expect(find([a], null)).toBeUndefined();
});
