import { screen } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { milestoneSingle } from '@/navigation/layouts';
import { kinds } from '../../../service/kinds';
import { edit } from '../../../service/resource';

it('offers nothing to do with a milestone that a colleague hides from the user', async () => {
  const { world, team } = await openAs('m_ana_demo', () => milestoneSingle({ milestoneId: 'ms_design' }));
  await screen.findByText('Progress');
  expect(screen.getByRole('button', { name: 'Milestone menu' })).toBeTruthy();
  const mara = { world, team, me: team.members.get('m_mara_demo') } as Parameters<typeof edit>[0];
  const { role } = team.members.get('m_ana_demo')!;
  edit(mara, kinds.milestones, team.milestones.get('ms_design')!, { hidden: [role] });
  await screen.findByText('This milestone is not shown to you any more.');
  expect(screen.queryByRole('button', { name: 'Milestone menu' })).toBeNull();
});
