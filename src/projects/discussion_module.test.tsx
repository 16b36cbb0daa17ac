import { screen } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { PROJECT_DISCUSSION } from '@/navigation/screens';

it('offers a running meeting to those who have no account for meetings, too', async () => {
  const openDiscussion = () => ({
    component: { name: PROJECT_DISCUSSION, passProps: { projectId: 'p_website' } },
  });
  await openAs('m_ana_demo', openDiscussion, (team) => {
    team.external_accounts.clear();
    const { general_discussion } = team.projects.get('p_website')!;
    team.chats.get(general_discussion)!.zoom_join_url = 'https://zoom.test/1';
  });
  await screen.findByRole('button', { name: /Join Meeting/ });
});
