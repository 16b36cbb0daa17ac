import {
  makeGetSortedActiveProjects,
  makeGetSortedByEndActiveProjects,
  makeGetSortedBySubteamActiveProjects,
} from '@/domain/projects/selectors';
import {
  makeGetSortedActiveAccessibleSubteams,
  makeGetSortedActiveSubteams,
} from '@/domain/subteams/selectors';
import type { NotificationRecord, ProjectRecord } from '@/store/records';

const makeProject = (id: string, props: Partial<ProjectRecord> = {}): ProjectRecord => ({
  id,
  name: id,
  ...props,
});
const getIds = (records: readonly { id: string }[]) => records.map(({ id }) => id).join(' ');
const flag = (projectId: string) =>
  ({ type: 'task', action: 'assign', is_read: false, project: { id: projectId } }) as NotificationRecord;

const getSorted = makeGetSortedActiveProjects();

it('lists active projects by name, flagged ones first', () => {
  const projects = [
    makeProject('Beta'),
    makeProject('alpha'),
    makeProject('gamma'),
    makeProject('archived', { archived: true }),
    makeProject('removed', { removed: true }),
    makeProject('loading', { loading: true }),
    makeProject('failed', { error: true }),
  ];
  expect(getIds(getSorted(projects))).toBe('alpha Beta gamma');
  expect(getIds(getSorted(projects, [flag('gamma'), flag('gamma'), flag('Beta')]))).toBe('gamma Beta alpha');
});

it("keeps the user's own order among the projects that have a position", () => {
  const projects = ['a', 'b', 'c', 'd'].map((id) => makeProject(id));
  // "c" has no position, so its flag moves it; "d" has one, and its flag moves the others.
  expect(getIds(getSorted(projects, [flag('d'), flag('c')], { d: 3, b: 2, a: 5 }))).toBe('c b d a');
  expect(getIds(getSorted(projects, null, { d: 1, a: 2 }))).toBe('d b c a');
});

it('groups projects by portfolio and sorts them by their milestones', () => {
  const projects = [
    makeProject('a', { subteam: 's2' }),
    makeProject('b', { subteam: 's1' }),
    makeProject('c'),
  ];
  const getGrouped = makeGetSortedBySubteamActiveProjects();
  expect(getIds(getGrouped(projects, null, null, [{ id: 's1' }, { id: 's2' }]))).toBe('c b a');

  const milestones = [
    { id: 'm1', project: 'b', end: 20 },
    { id: 'm2', project: 'b', end: 90 },
    { id: 'm3', project: 'c', end: 50 },
  ];
  expect(getIds(makeGetSortedByEndActiveProjects()(projects, milestones))).toBe('c b a');
});

describe('portfolios', () => {
  const subteams = [
    { id: 'own', name: 'd', owner: 'me' },
    { id: 'joined', name: 'c', members: ['me'] },
    { id: 'busy', name: 'b' },
    { id: 'demo', name: 'A' },
    { id: 'empty', name: 'e' },
    { id: 'failed', name: 'f', error: true },
  ];
  const projects = [
    makeProject('p1', { subteam: 'busy' }),
    makeProject('p2', { subteam: 'demo', demo: true }),
    makeProject('p3', { subteam: 'empty', archived: true }),
  ];

  it('come by name, and as the user has arranged them', () => {
    expect(getIds(makeGetSortedActiveSubteams()(subteams))).toBe('demo busy joined own empty');
    expect(getIds(makeGetSortedActiveSubteams()(subteams, { own: 1, demo: 2 }))).toBe(
      'own busy joined demo empty',
    );
  });

  it.each([
    ['owner', 'demo busy joined own empty'],
    ['regular', 'demo busy joined own'],
    ['client', 'busy joined own'],
  ] as const)('show to the role "%s" what it may see', (role, ids) => {
    const getAccessible = makeGetSortedActiveAccessibleSubteams();
    expect(getIds(getAccessible(subteams, {}, projects, 'me', role))).toBe(ids);
  });
});
