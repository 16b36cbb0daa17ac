import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { clearQueryCache, default as QueryProvider } from '@/cache/client';
import { startWorkers, store } from '@/store';
import { renderInHost } from '@/ui/test_host';
import { SidebarSubteams } from './projects_page';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: String }) }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const opened: string[] = [];

async function show(role: string) {
  const users = [{ id: 'me', role, name: 'Me' }];
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: users[0] } });
  await renderInHost(
    <Provider store={store}>
      <QueryProvider>
        <RolesAndPermissionsProvider>
          <SidebarSubteams onProjectPress={(id) => opened.push(id)} />
        </RolesAndPermissionsProvider>
      </QueryProvider>
    </Provider>,
  );
  await screen.findByLabelText('1 unread');
}

const getRows = () => [...document.querySelectorAll('[role=button]')].map((row) => row.textContent);
const press = async (text: string) => {
  const row = await screen.findByText(text);
  await act(async () => void fireEvent.click(row));
};
const find = (text: string) =>
  act(
    async () =>
      void fireEvent.change(screen.getByPlaceholderText('Go to project...'), { target: { value: text } }),
  );

beforeEach(() => {
  clearQueryCache();
  opened.length = 0;
  const flag = { id: 'n1', type: 'task', action: 'assign', project: { id: 'p11' } };
  service.mockReset().mockImplementation(async ({ url }) => ({
    data: url === 'notifications' ? { items: [flag], hasMore: false } : {},
  }));
  store.dispatch({ type: 'TEAM_CHANGE' });
  store.dispatch({ type: 'USER_STATE_FETCH_SUCCEEDED', payload: { state: {} } });
  const subteams = [
    { id: 's1', name: 'Shop', members: [] },
    { id: 's2', name: 'Works', members: [] },
  ];
  store.dispatch({ type: 'SUBTEAMS_FETCH_SUCCEEDED', payload: { subteams } });
  const projects = Array.from({ length: 12 }, (_, index) => ({
    id: `p${index}`,
    name: `Project ${String.fromCharCode(65 + index)}`,
    subteam: 's1',
  }));
  projects.push({ id: 'w1', name: 'Boiler', subteam: 's2' });
  projects.push({ id: 'l1', name: 'Loose ends', subteam: '' });
  store.dispatch({ type: 'PROJECTS_FETCH_SUCCEEDED', payload: { projects, archived: false } });
});

it('shows ten projects of a portfolio, and the others when asked', async () => {
  await show('owner');
  expect(getRows()).not.toContain('Project K');
  await press('2 more');
  expect(getRows()).toContain('Project K');
  await press('Show less');
  expect(getRows()).not.toContain('Project K');
  await press('Boiler');
  expect(opened).toEqual(['w1']);
});

it('begins with the projects without a portfolio', async () => {
  await show('owner');
  const rows = getRows();
  expect(rows.indexOf('Loose ends')).toBeLessThan(rows.indexOf('SHOP'));
  expect(rows).toContain('Loose ends');
});

it('puts flagged projects first, and marks their portfolio', async () => {
  await show('owner');
  expect(getRows().find((row) => row?.startsWith('Project'))).toBe('Project L1');
  expect(screen.getByLabelText('Unread').parentElement).toBe(screen.getByText('SHOP').parentElement);
});

it('opens folded portfolios while a name is searched for', async () => {
  await show('owner');
  await press('WORKS');
  expect(service).toHaveBeenLastCalledWith(
    expect.objectContaining({ url: 'state/subteams', data: { ids: ['s2'] } }),
    undefined,
    undefined,
  );
  await waitFor(() => expect(getRows()).not.toContain('Boiler'));
  await find('BOIL');
  expect(getRows()).toContain('Boiler');
  expect(getRows()).not.toContain('SHOP');
  await find('');
  expect(getRows()).not.toContain('Boiler');
});

it('gives a guest one list without portfolios', async () => {
  await show('client');
  await press('4 more');
  await waitFor(() => expect(getRows()).toContain('Boiler'));
  expect(getRows()).not.toContain('WORKS');
});

it('says of no project that it is missing until all are known', async () => {
  await show('owner');
  const missing = 'No project has this in its name';
  await find('cellar');
  expect(screen.getByText(missing)).toBeTruthy();
  store.dispatch({ type: 'PROJECTS_FETCH_REQUESTED', payload: { archived: false } });
  await waitFor(() => expect(screen.queryByText(missing)).toBeNull());
  store.dispatch({ type: 'PROJECTS_FETCH_FAILED', payload: { archived: false } });
  await screen.findByText('The projects could not be loaded.');
  await find('boil');
  await screen.findByText('Some projects could not be loaded.');
  expect(getRows()).toContain('Boiler');
  expect(getRows()).toContain('Try again');
});
