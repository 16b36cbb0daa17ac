import { getProjectRows } from './project_rows';

const groups = {
  projects: [{ id: 'p1', name: 'Boiler', subteam: 'works' }],
  subteams: [
    { id: 'works', name: 'Works' },
    { id: 'mine', name: 'Mine' },
    { id: 'closed', name: 'Closed' },
  ],
  term: '',
  hasAccess: (id: string) => id === 'mine',
  isFlagged: () => false,
  collapsed: [],
  expanded: [],
};
const getKeys = (changes: Partial<typeof groups>) =>
  getProjectRows({ ...groups, ...changes })
    .filter(({ type }) => type !== 'gap')
    .map(({ key }) => key);

it('shows portfolios without projects only to those who may open them, and not among what is found', () => {
  expect(getKeys({})).toEqual(['head works', 'p1', 'head mine', 'members mine', 'none mine']);
  expect(getKeys({ term: 'boil' })).toEqual(['head works', 'p1']);
  expect(getKeys({ term: 'shop' })).toEqual([]);
});
