import { fireEvent, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { registerLayouts } from '@/core/layouts';
import { TASK_CREATE } from '@/core/screens';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { host } from '@/navigation';
import { store } from '@/store';
import { renderInHost } from '@/ui/test_host';
import { TasksCreateButton } from './tasks_create_button';

async function open(role: string, screenType: string) {
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'u1', role } } });
  await renderInHost(
    <Provider store={store}>
      <RolesAndPermissionsProvider>
        <TasksCreateButton screenType={screenType} projectId="p1" />
      </RolesAndPermissionsProvider>
    </Provider>,
  );
  return screen.findByRole('button', { name: 'Create' });
}

it.each([
  ['a member', 'regular', ['Add a Task', 'Add a Status', 'Add a List']],
  ['a guest', 'client', ['Add a Task']],
])('offers %s what the role may add', async (_case, role, entries) => {
  fireEvent.click(await open(role, 'project'));
  await screen.findByRole('button', { name: 'Cancel' });
  expect(screen.getAllByText(/^Add a/).map(({ textContent }) => textContent)).toEqual(entries);
});

it('adds a task of one’s own at once', async () => {
  const showModal = jest.spyOn(host, 'showModal').mockResolvedValue('form');
  const button = await open('regular', 'user');
  const show = (passProps: object) => ({ component: { name: TASK_CREATE, passProps } });
  registerLayouts({ screens: { [TASK_CREATE]: show } as any, parts: {} });
  fireEvent.click(button);
  const [form] = (showModal.mock.lastCall![0] as any).stack.children;
  expect(form.component.passProps).toEqual({ defaultValues: { assignees: ['u1'] }, withPersonal: true });
});
