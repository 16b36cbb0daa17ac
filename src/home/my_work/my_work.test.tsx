import { fireEvent, screen } from '@testing-library/react';
import { AjaxService } from '@/core/request';
import { store } from '@/store';
import { openAs } from '@/frame/test_app';
import { myWork } from '@/navigation/layouts';

const refuse = (path: string) => () => {
  store.dispatch({ type: 'SET_HAS_TEAM_ACCESS', payload: { hasTeamAccess: true } });
  return AjaxService({ method: 'post', url: 'test/disturb', data: { path, status: 500, times: 1 } });
};

it('says that the personal to-dos are missing, and brings them on demand', async () => {
  await openAs('m_mara_demo', () => myWork(), refuse('tasks/personal'));
  await screen.findByText('Some tasks couldn’t be loaded.');
  fireEvent.click(screen.getByText('Try again'));
  await screen.findAllByText(/Book the train to Gothenburg/);
});
