import type { CustomFieldRecord } from '@/store/records';
import { getFirstValues, getNewTask, getTemplateValues } from './form_values';

const field = (id: string, type: CustomFieldRecord['type']): CustomFieldRecord => ({ id, type });
const PROJECT = { fields: [field('1', 'number'), field('2', 'text')], userIds: ['ana'] };

it('sends only what belongs to the chosen project, each value with its own field', () => {
  const fields = [
    { id: '2', value: 'from the column' },
    { id: '9', value: 'of another project' },
  ];
  const values = getFirstValues({ fields, assignees: ['ana', 'jonas'], task_group: 'g1' }, 'p1');
  values.fields.f1 = '4';
  expect(getNewTask({ ...values, name: ' Paint ' }, PROJECT)).toMatchObject({
    type: 'project',
    name: 'Paint',
    project: 'p1',
    task_group: 'g1',
    assignees: ['ana'],
    fields: [
      { id: '1', value: 4 },
      { id: '2', value: 'from the column' },
    ],
  });
});

it('keeps a number that can’t be read as it was typed, and leaves out what is empty', () => {
  const values = { ...getFirstValues({}, 'p1'), fields: { f1: '12,5', f2: '' } };
  expect(getNewTask(values, PROJECT).fields).toEqual([{ id: '1', value: '12,5' }]);
});

it('makes a personal task for whoever it is for', () =>
  expect(getNewTask(getFirstValues({ assignees: ['me'] }, null), PROJECT)).toMatchObject({
    type: 'personal',
    assignees: ['me'],
  }));

const now = new Date(2026, 4, 10, 15);
const times = { start: 9 * 3600, end: 17 * 3600 };
const at = (day: number, hours: number) => new Date(2026, 4, day, hours).toISOString();

it.each([
  [
    'dates in days from today',
    { due_date_offset: 2, start_date_offset: 0 },
    { due_date: at(12, 17), start_date: at(10, 9) },
  ],
  ['a time of its own', { due_date_offset: 2, due_date_time: 12 * 3600 }, { due_date: at(12, 12) }],
  ['the older form of a due date', { due_date_offset: 2, due_date: 5 }, { due_date: at(15, 17) }],
  ['no tags', { labels: [], description: '' }, { labels: [] }],
  ['people', { assignees: [{ id: 'ana' }] }, { assignees: ['ana'] }],
])('takes %s from a template', (_case, template, values) =>
  expect(getTemplateValues(template, now, times)).toEqual({ values, fields: {} }),
);

it('takes the values of fields from a template, but no empty ones', () => {
  const custom_fields = [
    { id: '1', value: 0 },
    { id: '2', value: 'Café' },
  ];
  expect(getTemplateValues({ custom_fields }, now, times).fields).toEqual({ f2: 'Café' });
});
