import { getProjectRows } from './project_rows';

const groups = {
  projects: [{ id: 'p1', name: 'Boiler', subteam: 'works' }],
  isComplete: true,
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

it('shows portfolios without projects once all are known, to those who may open them, and not in a search', () => {
  expect(getKeys({})).toEqual(['head works', 'p1', 'head mine', 'members mine', 'none mine']);
  expect(getKeys({ term: 'boil' })).toEqual(['head works', 'p1']);
  expect(getKeys({ term: 'shop' })).toEqual([]);
  expect(getKeys({ isComplete: false })).toEqual(['head works', 'p1']);
});
