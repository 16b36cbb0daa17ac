import { subscribeToAlerts } from '@/core/alerts';
import { registerLayouts, type ScreenLayouts } from '@/navigation/layouts';
import * as ids from '@/navigation/screens';
import { host, type ComponentLayout } from '@/navigation';
import { links } from '@/platform/links';
import { store } from '@/store';
import { switchTeam } from '@/domain/session/leave';
import { openPathname, openUrl } from './path_navigator';

jest.mock('@/core/service_calls', () => ({
  unshortenUrlAsync: async (code: string) => {
    if (code === 'unknown') throw new Error('No such link');
    if (code === 'elsewhere') return 'https://market.localhost/p9/task/t1';
    return code === 'loop' ? 'https://localhost/l/loop' : `https://acme.localhost/p1/task/${code}`;
  },
}));

jest.mock('@/domain/session/leave', () => ({ switchTeam: jest.fn().mockResolvedValue(undefined) }));

/** What was opened, each screen with the properties that say what it shows. */
let opened: unknown[];

const describeScreen = ({ component: { name, passProps } }: ComponentLayout) => [name, passProps];

beforeAll(() => {
  const screens = Object.fromEntries(
    Object.values(ids).map((id) => [id, (passProps: any) => ({ component: { name: id, passProps } })]),
  ) as unknown as ScreenLayouts;
  registerLayouts({ screens, parts: { projectHeader: () => ({ id: 'h', component: { name: 'h' } }) } });
});
beforeEach(() => {
  opened = [];
  store.dispatch({ type: 'PROJECTS_FETCH_SUCCEEDED', payload: { projects: [{ id: 'p1' }] } });
  jest.spyOn(host, 'showModal').mockImplementation(async (layout) => {
    opened.push('modal', ...('stack' in layout ? layout.stack.children : [layout]).map(describeScreen));
    return 'modal';
  });
  jest.spyOn(host, 'setStackRoot').mockImplementation(async (stack, layout) => {
    opened.push(stack, describeScreen(layout));
    return 'screen';
  });
});

const standalone = true;
const task = (taskId: string, tab?: string) => [ids.TASK_SINGLE, { taskId, tab, standalone }];
const file = (fileId: string, tab?: string) => [ids.FILE_SINGLE, { fileId, tab, standalone }];
const project = (module: string, customViewId?: string) => [
  ids.MAIN_STACK,
  [ids.PROJECT, { projectId: 'p1', screenProps: customViewId ? { module, customViewId } : { module } }],
];

it.each<[string, unknown[]]>([
  ['/p1/task/t1', ['modal', task('t1')]],
  ['#p1/task/t1/subtasks', ['modal', task('t1', 'subtasks')]],
  [
    'p1/task/t1/s1',
    ['modal', task('t1'), [ids.SUBTASK_SINGLE, { taskId: 's1', tab: 'comments', standalone }]],
  ],
  ['/p1/task', project('task')],
  ['/p1/roadmap/m1', ['modal', [ids.MILESTONE_SINGLE, { milestoneId: 'm1', standalone }]]],
  ['/p1/roadmap', project('roadmap')],
  ['/p1/discussion', project('discussions')],
  ['/p1/documents/root/d1/head', ['modal', [ids.DOC_SINGLE, { docId: 'd1', pageId: 'head', standalone }]]],
  ['/p1/documents/d1', ['modal', [ids.DOC_SINGLE, { docId: 'd1', standalone }]]],
  ['/p1/files/root/file/f1/comments', ['modal', file('f1', 'comments')]],
  ['/my/files/file/f1/comments', ['modal', file('f1', 'comments')]],
  ['/my/files/file/f1', ['modal', file('f1')]],
  ['/p1/files/folder1/f1', ['modal', file('f1')]],
  ['/p1/files/root/f1/comments', ['modal', file('f1', 'comments')]],
  ['/p1/files/folder1', project('files')],
  ['/p1/embed/e1', project('embed', 'e1')],
  ['/p1/home', project('dashboard')],
  ['#chat=c1', ['modal', [ids.CHAT, { chatId: 'c1' }]]],
  ['chats/c1', ['modal', [ids.CHAT, { chatId: 'c1' }]]],
  ['/document/d1', ['modal', [ids.DOC_SINGLE, { docId: 'd1', standalone }]]],
  ['/files/f1', ['modal', file('f1')]],
  // what belongs to no project
  ['//task/t1/comments', ['modal', task('t1', 'comments')]],
  ['//documents/root/d1/head', ['modal', [ids.DOC_SINGLE, { docId: 'd1', pageId: 'head', standalone }]]],
  ['//files/root/f1', ['modal', file('f1')]],
  ['/p1/task/t1?utm_source=mail', ['modal', task('t1')]],
  ['/p1', [ids.MAIN_STACK, [ids.PROJECT, { projectId: 'p1', screenProps: {} }]]],
  ['/settings/project/p1', [ids.MAIN_STACK, [ids.PROJECT, { projectId: 'p1', screenProps: {} }]]],
  ['/nothing', []],
  ['//task', []],
  ['/my/files', []],
  ['/my/docs', [ids.MAIN_STACK, [ids.MY_WORK, { initialModuleId: 'docs' }]]],
  ['/l/t9', ['modal', task('t9')]],
  ['/l/loop', []],
  ['#/p1/task/t1', []],
  ['/p1/tasks/t1', []],
  ['/login/x', []],
  ['', []],
])('opens %s', async (path, expected) => {
  const result = await openPathname(path);
  expect(opened).toEqual(expected);
  expect(result).toEqual(expected.length ? (expected[0] === 'modal' ? { asModal: true } : {}) : undefined);
});

it('switches a project that is already shown in place', () => {
  const update = jest.spyOn(host, 'updateProps').mockResolvedValue(undefined);
  jest.spyOn(host, 'mergeOptions').mockImplementation(() => {});
  store.dispatch({ type: 'SET_CURRENT_PROJECT', payload: { projectId: 'p2' } });
  openPathname('/p1/task');
  expect(update).toHaveBeenCalledWith(ids.PROJECT, { projectId: 'p1', screenProps: { module: 'task' } });
});

describe('an address', () => {
  const toSystem = jest.spyOn(links, 'open');
  beforeEach(() => toSystem.mockReset().mockResolvedValue(undefined));

  it.each([
    ['https://localhost/chat/c1', true],
    ['https://acme.localhost/chat/c1', true],
    ['https://localhost.evil.com/chat/c1', false],
    ['https://notlocalhost/chat/c1', false],
    ['https://localhost/about', false],
    ['mailto:ann@acme.com', false],
  ])('%s: opened here is %s', async (url, isOwn) => {
    await openUrl(url);
    expect(opened.length > 0).toBe(isOwn);
    expect(toSystem.mock.calls).toEqual(isOwn ? [] : [[url]]);
  });

  it.each([
    ['https://market.localhost/p9/task/t1', 'market'],
    ['https://localhost/l/elsewhere', 'market'],
    ['https://acme.localhost/p9/task/t1', undefined],
    ['https://strangers.localhost/p9/task/t1', undefined],
  ])('%s: opened in the workspace %s', async (url, team) => {
    const teams = [
      { id: 'a', url: 'acme', is_current: true },
      { id: 'm', url: 'market' },
    ];
    store.dispatch({ type: 'TEAMS_FETCH_SUCCEEDED', payload: { items: teams } });
    jest.mocked(switchTeam).mockClear();
    await openUrl(url);
    expect(jest.mocked(switchTeam).mock.calls).toEqual(team ? [[team, '/p9/task/t1']] : []);
    expect(opened.length > 0).toBe(!team);
    expect(toSystem).not.toHaveBeenCalled();
  });

  it('whose short link the service doesn’t know opens nothing', async () => {
    await openUrl('https://localhost/l/unknown');
    expect([opened, toSystem.mock.calls]).toEqual([[], []]);
  });

  it('that no app opens is reported', async () => {
    const texts: string[] = [];
    const stop = subscribeToAlerts(({ text }) => texts.push(text));
    jest.spyOn(console, 'warn').mockImplementation(() => {});
    toSystem.mockRejectedValue(new Error('no app'));
    await openUrl('odd:thing');
    expect(texts).toEqual(["There's no app associated with this url."]);
    stop();
  });
});
