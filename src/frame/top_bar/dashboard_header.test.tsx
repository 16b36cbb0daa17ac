import { fireEvent, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { store } from '@/store';
import { renderInHost } from '@/ui/test_host';
import { DashboardHeader } from './dashboard_header';

const getTitle = () => screen.getByRole('button', { name: /choose a portfolio/ }).textContent;

it('names the portfolio that the dashboard shows, as long as the user may see it', async () => {
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'u1', role: 'regular' } } });
  const subteams = [
    { id: 's1', name: 'Shops', owner: 'u1' },
    { id: 's2', name: 'Secrets', owner: 'u2' },
    { id: 's3', name: '', owner: 'u1' },
  ];
  store.dispatch({ type: 'SUBTEAMS_FETCH_SUCCEEDED', payload: { subteams } });
  await renderInHost(
    <Provider store={store}>
      <DashboardHeader />
    </Provider>,
  );
  expect(getTitle()).toBe('Overview');

  const openMenu = async () => {
    fireEvent.click(screen.getByRole('button', { name: /choose a portfolio/ }));
    await screen.findByRole('button', { name: 'All Portfolios' });
  };
  await openMenu();
  expect(screen.queryByText('Secrets')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Shops' }));
  await waitFor(() => expect(getTitle()).toBe('Shops'));

  await openMenu();
  fireEvent.click(screen.getByRole('button', { name: 'Untitled portfolio' }));
  await waitFor(() => expect(getTitle()).toBe('Untitled portfolio'));

  store.dispatch({ type: 'SUBTEAM_REMOVE_SOCKET', payload: { subteamId: 's3' } });
  await waitFor(() => expect(getTitle()).toBe('Overview'));
});
