import { fireEvent, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { host } from '@/navigation';
import { startWorkers, store } from '@/store';
import type { TaskRecord } from '@/store/records';
import { renderInHost } from '@/ui/test_host';
import { TaskUtils } from './task_utils';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: (key: string) => key }) }));
jest.mocked(AjaxService).mockResolvedValue({ data: {} } as never);
startWorkers(root);

async function openMenu(role: string, task: Partial<TaskRecord>) {
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'u1', role } } });
  store.dispatch({ type: 'TASK_ADD_SOCKET', payload: { task: { id: 't1', name: 'Roast', ...task } } });
  await renderInHost(
    <Provider store={store}>
      <RolesAndPermissionsProvider>
        <TaskUtils taskId="t1" taskSingleComponentId="screen1" />
      </RolesAndPermissionsProvider>
    </Provider>,
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Task menu' }));
  await screen.findByRole('button', { name: 'Cancel' });
}

const listed = { project: 'p1', task_group: 'g1' };

it.each<[string, string, Partial<TaskRecord>, string[]]>([
  ['a task', 'owner', listed, ['Copy URL', 'Duplicate', 'Edit Task Name', 'Archive', 'Remove']],
  [
    'an archived task',
    'owner',
    { ...listed, archived: true },
    ['Copy URL', 'Duplicate', 'Edit Task Name', 'Unarchive', 'Remove'],
  ],
  [
    'a task without a name',
    'owner',
    { ...listed, name: '' },
    ['Copy URL', 'Duplicate', 'Edit Task Name', 'Archive', 'Remove'],
  ],
  ['a subtask', 'owner', { task: 't0' }, ['Edit Subtask Name', 'Remove']],
  ['a personal to-do', 'owner', {}, ['Edit Task Name', 'Remove']],
  ['a task, for a guest', 'client', listed, ['Copy URL', 'Duplicate', 'Edit Task Name', 'Archive']],
])('offers what can be done to %s', async (_, role, task, entries) => {
  await openMenu(role, task);
  const texts = screen.getAllByRole('button').map(({ textContent }) => textContent);
  expect(texts.filter((text) => text && text !== 'Cancel')).toEqual(entries);
});

it.each([
  ['closes the screen of a task that it archives', 'Archive', false, 1],
  ['keeps that of one that comes back', 'Unarchive', true, 0],
])('%s', async (_, entry, archived, closed) => {
  const pop = jest.spyOn(host, 'pop').mockReset().mockResolvedValue('screen1');
  await openMenu('owner', { ...listed, archived });
  fireEvent.click(screen.getByRole('button', { name: entry }));
  await waitFor(() => expect(store.getState().tasks.items[0]?.archived).toBe(!archived));
  expect(pop).toHaveBeenCalledTimes(closed);
});
