import { getMilestoneProgress, getMilestonesEnd, getMilestoneType } from '@/domain/milestones/statistics';

const HOUR = 60 * 60 * 1000;
const hoursAgo = (hours: number) => Date.now() - hours * HOUR;
const makeMilestone = (total: any, completed: any, end: number | null = null) => ({
  id: 'm',
  end,
  statistic: { total, completed, overdue: 0 },
});

it.each([
  ['without tasks', makeMilestone(0, 0), 0, 'default'],
  ['with counts as text', makeMilestone('5', '2'), 40, 'in-progress'],
  ['almost done', makeMilestone(200, 199), 100, 'completed'],
  ['almost done, but late', makeMilestone(200, 199, hoursAgo(49)), 100, 'overdue'],
  ['all done long ago', makeMilestone(3, 3, hoursAgo(500)), 100, 'completed'],
  ['ended less than a day ago', makeMilestone(3, 1, hoursAgo(20)), 33, 'in-progress'],
])('a milestone %s', (_case, milestone, progress, type) => {
  expect(getMilestoneProgress(milestone)).toBe(progress);
  expect(getMilestoneType(milestone)).toBe(type);
});

it('ends with the last of several milestones, or today', () => {
  const ends = [new Date(2024, 4, 7, 18), new Date(2024, 4, 9, 8)].map((end) =>
    makeMilestone(1, 0, end.getTime()),
  );
  expect(getMilestonesEnd(ends)).toBe(new Date(2024, 4, 9).getTime());
  expect(getMilestonesEnd([])).toBe(new Date().setHours(0, 0, 0, 0));
});
