import { screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { startTransition, useContext, useState } from 'react';
import { Provider } from 'react-redux';
import { AjaxService } from '@/core/request';
import QueryProvider from '@/cache/client';
import { store } from '@/store';
import type { TaskRecord, UserRecord } from '@/store/records';
import { renderInHost } from '@/ui/test_host';
import { TasksViewContext } from '../view/context';
import { TasksFilter } from '.';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mocked(AjaxService).mockResolvedValue({ data: { items: [{ id: 'l1', name: 'Urgent' }] } });

const users = ['Ana', 'Ben'].map((name) => ({ id: name, name }) as UserRecord);
const tasks = [{ id: 't1', assignees: ['Ana', 'Ben'] } as TaskRecord];
const cleo = { id: 'Cleo', name: 'Cleo' };
store.dispatch({ type: 'USERS_FETCH_SUCCEEDED', payload: { users: [...users, cleo] } });

function Panel({ chosen = {} }) {
  const view = useContext(TasksViewContext);
  const [filter, setFilter] = useState(chosen);
  const setFilterItem = (key: string, value: unknown) => startTransition(() => setFilter({ [key]: value }));
  return (
    <Provider store={store}>
      <QueryProvider>
        <TasksViewContext value={{ ...view, filter, setFilterItem }}>
          <TasksFilter tasksScreenType="project" tasks={tasks} screenUsers={users} />
        </TasksViewContext>
      </QueryProvider>
    </Provider>
  );
}

it('shows a choice at once, and keeps it when the next one comes before the tasks are filtered', async () => {
  await renderInHost(<Panel />);
  await userEvent.click(screen.getByRole('combobox', { name: /Assignees$/ }));
  const [ana, ben] = await Promise.all(users.map(({ name }) => screen.findByRole('checkbox', { name })));
  // As in a browser: what a tap shows is drawn right after it, and a transition when there is time.
  const environment = globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean };
  environment.IS_REACT_ACT_ENVIRONMENT = false;
  ana!.click();
  await Promise.resolve();
  expect(ana!.getAttribute('aria-checked')).toBe('true');
  ben!.click();
  environment.IS_REACT_ACT_ENVIRONMENT = true;
  await waitFor(() => screen.getByLabelText(/Assignees: Ana, Ben$/));
});

it('names those whose tasks it leaves, also when they are no longer in the project', async () => {
  await renderInHost(<Panel chosen={{ user: ['Ben', 'Cleo'] }} />);
  const pill = screen.getByRole('combobox', { name: /Assignees: Ben, Cleo$/ });
  expect(pill.textContent).toBe('Ben, Cleo');
});

it('calls nobody removed while the people are still on their way', async () => {
  store.dispatch({ type: 'TEAM_CHANGE' });
  await renderInHost(<Panel chosen={{ user: ['Cleo'] }} />);
  expect(screen.queryByText('Removed User')).toBeNull();
});

it('shows that it is on also when its tag has been deleted, and lets it go', async () => {
  await renderInHost(<Panel chosen={{ label: ['l1', 'gone'] }} />);
  const pill = await screen.findByRole('combobox', { name: /Tags: Urgent, Removed Tag$/ });
  expect(pill.textContent).toBe('UrgentRemoved Tag');
  await userEvent.click(pill);
  await userEvent.click(await screen.findByRole('checkbox', { name: 'All Tags' }));
  await waitFor(() => expect(pill.textContent).toBe('Tags'));
});
