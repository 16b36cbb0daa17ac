import { AjaxService } from '@/core/request';
import { root } from '@/frame/root_worker';
import type { ScreenProps } from '@/navigation/layouts';
import type { RESOURCE_REPEAT_EDITOR } from '@/navigation/screens';
import { startWorkers, store } from '@/store';
import type { RecursionRuleRecord } from '@/store/records';
import { openRepeatEditor } from './repeat_editor';

type Editor = ScreenProps<typeof RESOURCE_REPEAT_EDITOR>;
let editor: Editor;

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/navigation/layouts', () => ({ resourceRepeatEditor: (props: unknown) => props }));
jest.mock('@/navigation/openers', () => ({ showModal: (props: Editor) => (editor = props) }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const getSent = () => service.mock.calls.map(([{ method, url, data }]) => [method, url, data]);
const FRIDAY: Partial<RecursionRuleRecord> = { type: 'date', schedule: { d: [6] } };

beforeEach(() => {
  service.mockReset().mockResolvedValue({ data: { id: 'r1' } } as never);
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({
    type: 'TASK_FETCH_SUCCEEDED',
    payload: { task: { id: 't1', name: 'Bake', project: 'p1' } },
  });
  store.dispatch({
    type: 'MILESTONE_FETCH_SUCCEEDED',
    payload: { milestone: { id: 'm1', name: 'Opening' } },
  });
});

it('makes one rule for an item, however soon it is set again', async () => {
  openRepeatEditor({ taskId: 't1' });
  expect(editor).toMatchObject({ title: 'Repeat this task', projectId: 'p1' });
  editor.onSubmit(FRIDAY);
  await editor.onSubmit({ type: 'completion' });
  expect(getSent()).toEqual([
    ['post', 'rules', expect.objectContaining({ task_id: 't1', type: 'date' })],
    ['put', 'rules/r1', expect.objectContaining({ type: 'completion' })],
  ]);
  expect(store.getState().tasks.items[0]).toMatchObject({ rule: 'r1' });
});

it('acts on the rule that the item has when the editor answers', async () => {
  openRepeatEditor({ milestoneId: 'm1' });
  const rule = { id: 'r2', source_milestone: 'm1' };
  store.dispatch({ type: 'RECURSION_RULE_ADD_SOCKET', payload: { rule } });
  await editor.onSubmit({ type: 'status', trigger: 'g1' });
  await editor.onDisable!();
  expect(getSent()).toEqual([
    ['put', 'rules/r2', expect.objectContaining({ trigger: 'g1' })],
    ['delete', 'rules/r2', undefined],
  ]);
});
