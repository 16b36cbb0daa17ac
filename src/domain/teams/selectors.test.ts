/*
 * Checks the order of the active teams and their count together with linked ones.
 */
import { makeGetActiveTeamsAndLinkedTeamsCount, makeGetSortedActiveTeams } from '@/domain/teams/selectors';

it('lists the teams that can be entered, the current one first', () => {
  const teams = [
    { id: '1', name: 'Old', archived: true },
    { id: '2', name: 'beta' },
    { id: '3', name: 'Zeta', is_current: true },
    { id: '4' },
    { id: '5', name: 'Alpha' },
  ];
  // Zeta leads as the current team, case doesn't separate Alpha from beta, and the unnamed team
  // goes last.
  expect(makeGetSortedActiveTeams()(teams).map(({ name }) => name)).toEqual([
    'Zeta',
    'Alpha',
    'beta',
    undefined,
  ]);
  const linked = [{ master_token: 'm', teams: [{ id: '6' }, { id: '7' }] }];
  // Four unarchived teams plus two linked ones.
  expect(makeGetActiveTeamsAndLinkedTeamsCount()(teams, linked)).toBe(6);
});
