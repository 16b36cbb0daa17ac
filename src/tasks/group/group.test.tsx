import { act, fireEvent, render, screen } from '@testing-library/react';
import { useRef, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { registerLayouts } from '@/navigation/layouts';
import { AjaxService } from '@/core/request';
import { MILESTONE_EDIT, SELECT_USERS } from '@/navigation/screens';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { host } from '@/navigation';
import { startWorkers, store } from '@/store';
import type { MilestoneRecord } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import type { MenuController } from '@/ui/menu';
import { renderInHost } from '@/ui/test_host';
import { ShowsPartContext } from '../view/context';
import { TaskGroupHead, type TaskGroupHeadProps } from './head';
import { MilestoneSelect, type MilestoneSelectProps } from './milestone_select';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const dispatch = (type: string, payload: object) => store.dispatch({ type, payload });
const withStore = (element: ReactNode) => (
  <Provider store={store}>
    <RolesAndPermissionsProvider>{element}</RolesAndPermissionsProvider>
  </Provider>
);
/** What was given to the screen of the last modal. */
const getModalProps = () => {
  const [modal] = jest.mocked(host.showModal).mock.lastCall as any;
  return modal.stack.children[0].component.passProps;
};

function registerModals() {
  const show = (name: string) => (passProps: object) => ({ component: { name, passProps } });
  const screens: any = { [SELECT_USERS]: show(SELECT_USERS), [MILESTONE_EDIT]: show(MILESTONE_EDIT) };
  registerLayouts({ screens, parts: {} });
}

beforeEach(() => {
  service.mockReset().mockResolvedValue({ data: {} } as never);
  dispatch('RESET_STORE', {});
  jest.spyOn(host, 'showModal').mockResolvedValue('modal1');
  jest.spyOn(host, 'dismissModal').mockResolvedValue('modal1');
});

describe('the head of a group', () => {
  function openHead(role: string, props: Partial<TaskGroupHeadProps>) {
    dispatch('CURRENT_USER_FETCH_SUCCEEDED', { user: { id: 'u1', name: 'Mara', role } });
    render(withStore(<TaskGroupHead id="g1" name="To do" assignees={['u1']} {...props} />));
  }
  const findPicker = () => screen.queryByRole('button', { name: /^Manage assignees/ });

  it.each<[string, string, Partial<TaskGroupHeadProps>, boolean, boolean]>([
    ['a status', 'regular', { type: 'task_group' }, true, true],
    ['a status, for a guest', 'client', { type: 'task_group' }, true, false],
    ['completed tasks', 'owner', { type: 'task_group', isStatic: true }, false, false],
    ['a project', 'owner', {}, false, false],
  ])('shows who looks after %s', (_case, role, props, hasFaces, canManage) => {
    openHead(role, props);
    expect(!!screen.queryByRole('img', { name: 'Mara' })).toBe(hasFaces);
    expect(!!findPicker()).toBe(canManage);
  });

  it.each([
    ['regular', true],
    ['client', false], // the field is hidden from guests
  ])('shows a %s the total of a field, if that shows too: %s', (role, isShown) => {
    const customField = { id: 'f1', type: 'number', hidden: ['client'] };
    dispatch('CUSTOM_FIELD_ADD_SOCKET', { customField });
    openHead(role, { rollup: { fieldId: 'f1', value: 1234 } });
    expect(!!screen.queryByText('1234')).toBe(isShown);
  });

  it.each([
    ['task_group', 'task_groups'],
    ['milestone', 'milestones'],
  ] as const)('tells the service who joins and who leaves: %s', async (type, path) => {
    registerModals();
    openHead('owner', { type });
    fireEvent.click(findPicker()!);
    expect(getModalProps().selected).toEqual(['u1']);
    await act(async () => getModalProps().onSubmit({ selected: ['u2', 'u3'], deselected: ['u1'] }));
    expect(service.mock.calls.map(([{ method, url, data }]) => [method, url, data])).toEqual([
      ['put', `${path}/g1/assignees`, { assignees: ['u2', 'u3'] }],
      ['delete', `${path}/g1/assignees`, { assignees: ['u1'] }],
    ]);
  });
});

describe('the menu of a group', () => {
  const tasks = [
    { id: 't1', name: 'Done before', completed: true, project: 'p1' },
    { id: 't2', name: 'Open', project: 'p1' },
    { id: 't3', name: 'Put away', archived: true, project: 'p1' },
  ];
  const getSent = () => service.mock.calls.map(([{ method, url, data }]) => [method, url, data]);

  async function openMenu(props: Partial<TaskGroupHeadProps>, role = 'owner', showsPart = false) {
    dispatch('CURRENT_USER_FETCH_SUCCEEDED', { user: { id: 'u1', name: 'Mara', role, role_id: role } });
    dispatch('TASKS_FETCH_SUCCEEDED', { projectId: 'p1', tasks });
    const milestones = [{ id: 'm1', name: '', task_group: 'g1', project: 'p1' }];
    dispatch('MILESTONES_FETCH_SUCCEEDED', { projectId: 'p1', milestones });
    await renderInHost(
      withStore(
        <ShowsPartContext value={showsPart}>
          <TaskGroupHead id="g1" name="To do" type="task_group" projectId="p1" tasks={tasks} {...props} />
        </ShowsPartContext>,
      ),
    );
    const button = screen.queryByLabelText(/menu of To do/);
    if (button) fireEvent.click(button);
    return button;
  }

  it.each<[string, string, Partial<TaskGroupHeadProps>, unknown[]]>([
    [
      'completes what is open',
      'Complete all tasks',
      {},
      ['post', 'tasks/complete', { task_ids: ['t2', 't3'] }],
    ],
    ['archives a whole status', 'Archive all tasks', {}, ['post', 'tasks/archive', { task_group_id: 'g1' }]],
    [
      'archives the shown tasks of a list that aren’t yet',
      'Archive all tasks',
      { id: 'm1', type: 'milestone' },
      ['post', 'tasks/archive', { task_ids: ['t1', 't2'] }],
    ],
    ['copies a status', 'Duplicate Status', {}, ['post', 'task_groups/g1/clone']],
  ])('%s', async (_case, entry, props, [method, url, data]) => {
    await openMenu(props);
    const row = await screen.findByText(entry);
    await act(async () => fireEvent.click(row));
    expect(getSent()).toEqual([[method, url, data ? expect.objectContaining(data) : undefined]]);
  });

  it.each([
    [
      'what is theirs',
      [
        { id: 't5', created_by: 'u1' },
        { id: 't6', assignees: ['u2', 'u1'] },
      ],
      ['t5', 't6'],
    ],
    ['the parts of tasks, where their role may', [{ id: 't7', task: 't4' }], ['t7']],
    ['nothing else', [], undefined],
  ])('who may complete no tasks still completes %s', async (_case, own, task_ids) => {
    const roles = [{ id: 'planner', name: 'Planner', permissions: ['editTaskGroup', 'completeSubtask'] }];
    dispatch('ROLES_FETCH_SUCCEEDED', { roles });
    const shown = [{ id: 't4', name: 'Somebody else’s', created_by: 'u2' }, ...own];
    dispatch('TASKS_FETCH_SUCCEEDED', { projectId: 'p1', tasks: shown });
    await openMenu({ tasks: shown }, 'planner');
    await screen.findByText('Rename');
    const entry = screen.queryByText('Complete all tasks');
    expect(!!entry).toBe(!!task_ids);
    if (entry) fireEvent.click(entry);
    const sent = ['post', 'tasks/complete', expect.objectContaining({ task_ids })];
    expect(getSent()).toEqual(entry ? [sent] : []);
  });

  it.each([
    ['Archive all tasks', 'tasks/archive'],
    ['Move tasks', 'task_groups/g1/move'],
  ])('asks before it takes tasks that the screen doesn’t show: %s', async (entry, url) => {
    const answer = jest.spyOn(window, 'confirm');
    dispatch('TASK_GROUPS_FETCH_SUCCEEDED', {
      projectId: 'p1',
      taskGroups: [{ id: 'g2', name: 'Doing', project: 'p1' }],
    });
    await openMenu({}, 'owner', true);
    const press = async () => {
      fireEvent.click(await screen.findByText(entry));
      const target = entry === 'Move tasks' && (await screen.findByText('Doing'));
      await act(async () => target && fireEvent.click(target));
    };
    answer.mockReturnValue(false);
    await press();
    expect(answer.mock.lastCall![0]).toMatch(/aren’t shown/);
    expect(getSent()).toEqual([]);

    answer.mockReturnValue(true);
    fireEvent.click(screen.getByLabelText(/menu of To do/));
    await press();
    expect(getSent()).toEqual([['post', url, expect.anything()]]);
  });

  it('renames the status that a list stands for, and takes no blank name', async () => {
    await openMenu({ id: 'm1', type: 'milestone' });
    fireEvent.click(await screen.findByText('Rename'));
    const field = await screen.findByLabelText('Name');
    for (const value of ['  ', ' Next ']) {
      expect(service).not.toHaveBeenCalled();
      fireEvent.change(field, { target: { value } });
      await act(async () => fireEvent.click(screen.getByText('Submit')));
    }
    expect(getSent()).toEqual([['put', 'task_groups/g1', { name: 'Next' }]]);
  });

  it('is not for guests', async () => {
    expect(await openMenu({}, 'client')).toBeNull();
  });
});

describe('the choice of a list', () => {
  const onSelect = jest.fn();
  beforeEach(() => onSelect.mockReset());

  function Chooser(props: Partial<MilestoneSelectProps>) {
    const menu = useRef<MenuController>(null);
    return (
      <>
        <BusyButton onPress={() => menu.current?.show()}>Choose</BusyButton>
        <MilestoneSelect projectId="p1" onSelect={onSelect} provideController={menu} {...props} />
      </>
    );
  }
  async function openMenu(
    milestones: MilestoneRecord[],
    { role = 'regular', ...props }: Partial<MilestoneSelectProps> & { role?: string } = {},
  ) {
    dispatch('CURRENT_USER_FETCH_SUCCEEDED', { user: { id: 'u1', name: 'Mara', role } });
    const taskGroups = [{ id: 'g1', name: 'To do', project: 'p1' }];
    dispatch('TASK_GROUPS_FETCH_SUCCEEDED', { projectId: 'p1', taskGroups });
    dispatch('MILESTONES_FETCH_SUCCEEDED', { projectId: 'p1', milestones });
    await renderInHost(withStore(<Chooser {...props} />));
    fireEvent.click(await screen.findByRole('button', { name: 'Choose' }));
    await screen.findByRole('button', { name: 'Cancel' });
  }
  const getEntries = () =>
    screen
      .getAllByRole('button')
      .flatMap(({ textContent }) => textContent?.match(/^(?!Choose|Cancel).+/) ?? []);

  it('names a list by the status that it stands for, and leaves out what is hidden or has no name', async () => {
    const lists = [
      { id: 'm2', name: 'Launch', order: 2 },
      { id: 'm1', name: '', task_group: 'g1', order: 1 },
      { id: 'm3', name: '', order: 3 },
      { id: 'm4', name: 'Budget', hidden: ['regular'], order: 4 },
    ];
    const none = { id: 'none', text: 'No list' };
    await openMenu(
      lists.map((list) => ({ ...list, project: 'p1' })),
      { destructiveOption: none },
    );
    expect(getEntries()).toEqual(['To do', 'Launch', 'No list']);
    fireEvent.click(screen.getByRole('button', { name: 'Launch' }));
    expect(onSelect).toHaveBeenCalledWith({ id: 'm2', text: 'Launch' });
  });

  it('makes the first list of a project, and takes it', async () => {
    await openMenu([]);
    registerModals();
    fireEvent.click(screen.getByRole('button', { name: 'Create a List' }));
    expect(onSelect).not.toHaveBeenCalled();
    getModalProps().onComplete('modal1', 'm9');
    expect(host.dismissModal).toHaveBeenCalledWith('modal1', true);
    expect(onSelect).toHaveBeenCalledWith({ id: 'm9' });
  });

  it('doesn’t offer a guest to make one', async () => {
    await openMenu([], { role: 'client' });
    expect(getEntries()).toEqual([]);
  });

  it('takes the first list by itself once there is one, unless one is selected', async () => {
    const milestones = [{ id: 'm1', name: 'Launch', project: 'p1' }];
    service.mockResolvedValue({ data: { items: milestones } } as never);
    const { rerender } = render(
      withStore(<MilestoneSelect projectId="p1" selected="m5" autoSelect onSelect={onSelect} />),
    );
    await act(async () => {});
    expect(onSelect).not.toHaveBeenCalled();
    rerender(withStore(<MilestoneSelect key="other" projectId="p1" autoSelect onSelect={onSelect} />));
    await act(async () => {});
    expect(onSelect.mock.calls).toEqual([[expect.objectContaining({ id: 'm1' })]]);
  });
});
