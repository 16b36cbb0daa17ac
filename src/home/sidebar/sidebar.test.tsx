import { act, fireEvent, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { default as QueryProvider } from '@/cache/client';
import { AjaxService } from '@/core/request';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { logout } from '@/domain/session/leave';
import { root } from '@/frame/root_worker';
import { confirm } from '@/platform/confirm';
import { warnBeforeLeaving } from '@/platform/unsaved';
import { startWorkers, store } from '@/store';
import { renderInHost } from '@/ui/test_host';
import { Sidebar } from './index';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: String }) }));
jest.mock('@/domain/session/leave', () => ({ logout: jest.fn() }));
jest.mock('@/platform/confirm', () => ({ confirm: jest.fn(async () => false) }));
startWorkers(root);

const acme = { id: 't1', url: 'acme', name: 'Acme' };
const globex = { id: 't2', url: 'globex', name: 'Globex' };
const press = (name: RegExp) => act(async () => void fireEvent.click(screen.getByRole('button', { name })));

beforeEach(async () => {
  const answers: Record<string, object> = { teams: { items: [acme, globex] }, 'teams/linked_teams': [] };
  jest
    .mocked(AjaxService)
    .mockImplementation(async ({ url }) => ({ data: answers[url] ?? { items: [] } }) as any);
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: acme } });
  store.dispatch({ type: 'TEAMS_FETCH_SUCCEEDED', payload: { items: [acme] } });
  store.dispatch({ type: 'PROJECTS_FETCH_SUCCEEDED', payload: { projects: [] } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me', name: 'Me' } } });
  await renderInHost(
    <Provider store={store}>
      <QueryProvider>
        <RolesAndPermissionsProvider>
          <Sidebar />
        </RolesAndPermissionsProvider>
      </QueryProvider>
    </Provider>,
  );
  await press(/switch workspace/);
  await screen.findByText('Log out');
});

it('shows a workspace that was joined elsewhere as soon as it turns to them', () =>
  screen.findByText('Globex'));

it('logs out only when nothing is lost, or the user agrees', async () => {
  jest.useFakeTimers();
  const tapLogOut = async () => {
    await press(/Log out/);
    await act(() => jest.advanceTimersByTimeAsync(5000));
  };
  warnBeforeLeaving('a change', true);
  await tapLogOut();
  expect(confirm).toHaveBeenCalled();
  expect(logout).not.toHaveBeenCalled();

  warnBeforeLeaving('a change', false);
  await tapLogOut();
  expect(logout).toHaveBeenCalled();
  jest.useRealTimers();
});
