import type { CustomFieldRecord, CustomFieldValue } from '@/store/records';
import { computeFieldValue, getAsssociationDates } from './compute';
import { getConditionResult } from './conditions';
import { makeGetCustomFields, makeGetCustomFieldsByType } from './selectors';

const step = (operator: 'add' | 'subtract' | 'divide' | 'multiply', fieldId: string) => ({
  operator,
  fieldId,
});
const makeCalc = (id: string, ...expression: NonNullable<CustomFieldRecord['expression']>) =>
  ({ id, type: 'calc', expression }) as const;

const FIELDS: CustomFieldRecord[] = [
  { id: 'manual', type: 'budget', tracking_type: 'manual', cost_per_hour: 40 },
  { id: 'tracked', type: 'budget', cost_per_hour: 40 },
  makeCalc('sum', step('add', 'a'), step('multiply', 'b'), step('subtract', 'c')),
  makeCalc('share', step('add', 'a'), step('divide', 'b')),
  makeCalc('none'),
  makeCalc('ring', step('add', 'ring2')),
  makeCalc('ring2', step('add', 'a'), step('add', 'ring')),
  makeCalc('beside', step('add', 'a'), step('add', 'ring')),
  { id: 'length', type: 'datesdiff', dates: ['created_at', 'day'] },
  { id: 'back', type: 'datesdiff', dates: ['day', 'created_at'] },
  makeCalc('days', step('add', 'length')),
];
const toValues = (values: Record<string, unknown>): CustomFieldValue[] =>
  Object.entries(values).map(([id, value]) => ({ id, value }));

const day = '2026-05-04T14:30:59.000Z';
it.each<[string, Record<string, unknown>, unknown]>([
  ['manual', { manual: '2.5' }, 100],
  ['manual', {}, 0],
  ['manual', { manual: '12,5' }, NaN],
  ['tracked', {}, 60],
  ['sum', { a: 2, b: '3' }, 6],
  ['share', { a: 5, b: 0 }, Infinity],
  ['share', { a: 0, b: 0 }, ''],
  ['sum', { a: '12,5', b: 1 }, ''],
  ['none', {}, 0],
  ['ring', { a: 1 }, ''],
  ['beside', { a: 1 }, 1],
  ['length', { day }, '3d 04:30'],
  ['back', { day }, '-3d 04:30'],
  ['length', { day: Date.parse(day) }, '3d 04:30'], // as a milestone holds its own dates
  ['length', { day: 'soon' }, null],
  ['length', {}, null],
  ['days', { day }, 0], // a formula knows nothing of the record's own dates
  ['a', { a: 0 }, 0],
  ['unknown', {}, null],
])('works out %s from %j', (id, values, result) =>
  expect(
    computeFieldValue(id, {
      allFields: FIELDS,
      resourceFields: toValues(values),
      trackedTime: 5_400_000,
      associationDates: { created_at: '2026-05-01T10:00:00.000Z' },
    }),
  ).toEqual(result),
);

it('takes only the dates that the record has', () =>
  expect(getAsssociationDates('milestone', { start: null, created_at: 'then', due_date: 'x' })).toEqual({
    start: null,
    created_at: 'then',
  }));

it.each([
  [5, '5', 'eq', false],
  ['abc', 'b', 'contains', true],
  [5, 'b', 'ncontains', false],
  ['b', 'a', 'gt', true],
  [2, '1', 'gt', false],
  [0, null, 'populated', false],
  [-3, null, 'npopulated', false],
  [undefined, null, 'npopulated', false],
  [[], null, 'nselected', true],
] as const)('%j, %j, %s: %s', (value, target, operator, result) =>
  expect(getConditionResult(value, target, operator)).toBe(result),
);

it('lists by name what the role sees', () => {
  const make = (id: string, given: Partial<CustomFieldRecord> = {}) =>
    ({ id, name: id, type: 'text', associations: ['task'], projects: ['p1'], ...given }) as CustomFieldRecord;
  const fields = [
    make('beta'),
    make('Alpha', { hidden: ['manager'] }),
    make('alpha2'),
    make('merged', { removed: true }),
    make('elsewhere', { projects: ['p2'] }),
    make('for projects', { associations: ['project'] }),
  ];
  const list = (role?: string) => makeGetCustomFields()(fields, role, 'task', 'p1').map(({ id }) => id);
  expect(list('owner')).toEqual(['Alpha', 'alpha2', 'beta']);
  expect(list()).toEqual(['Alpha', 'alpha2', 'beta']);
  expect(list('manager')).toEqual(['alpha2', 'beta']);
  const types = ['text'] as const;
  expect(makeGetCustomFieldsByType()(fields, types, 'task', 'p1').map(({ id }) => id)).toContain('merged');
});
