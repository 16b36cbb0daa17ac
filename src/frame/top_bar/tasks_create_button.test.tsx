import { fireEvent, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { registerLayouts } from '@/navigation/layouts';
import { TASK_CREATE } from '@/navigation/screens';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { host } from '@/navigation';
import { store } from '@/store';
import { renderInHost } from '@/ui/test_host';
import { TasksCreateButton } from './tasks_create_button';

async function open(role: string, screenType: string, projectId?: string) {
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'u1', role } } });
  await renderInHost(
    <Provider store={store}>
      <RolesAndPermissionsProvider>
        <TasksCreateButton screenType={screenType} projectId={projectId} />
      </RolesAndPermissionsProvider>
    </Provider>,
  );
  return screen.findByRole('button', { name: 'Create' });
}

it.each([
  ['a member', 'regular', ['Add a Task', 'Add a Status', 'Add a List']],
  ['a guest', 'client', ['Add a Task']],
])('offers %s what the role may add', async (_case, role, entries) => {
  fireEvent.click(await open(role, 'project', 'p1'));
  await screen.findByRole('button', { name: 'Cancel' });
  expect(screen.getAllByText(/^Add a/).map(({ textContent }) => textContent)).toEqual(entries);
});

/** Takes the place of the form for new tasks, and gives what that was opened with. */
function catchForm() {
  const showModal = jest.spyOn(host, 'showModal').mockResolvedValue('form');
  const show = (passProps: object) => ({ component: { name: TASK_CREATE, passProps } });
  registerLayouts({ screens: { [TASK_CREATE]: show } as any, parts: {} });
  return () => (showModal.mock.lastCall![0] as any).stack.children[0].component.passProps;
}

it('adds a task of one’s own at once', async () => {
  const button = await open('regular', 'user');
  const getProps = catchForm();
  fireEvent.click(button);
  expect(getProps()).toEqual({ defaultValues: { assignees: ['u1'] }, withPersonal: true });
});

it('asks for the project where there are several', async () => {
  const button = await open('regular', 'team');
  store.dispatch({ type: 'PROJECT_ADD_SOCKET', payload: { project: { id: 'p2', name: 'Roastery' } } });
  fireEvent.click(button);
  fireEvent.click(await screen.findByRole('button', { name: 'Add a Task' }));
  const project = await screen.findByRole('button', { name: 'Roastery' });
  const getProps = catchForm();
  fireEvent.click(project);
  expect(getProps()).toEqual({ defaultValues: { project: 'p2' }, hiddenFields: ['project'] });
});
