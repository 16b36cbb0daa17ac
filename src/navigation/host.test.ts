import { createHost, type ViewHost } from './host';
import { isInSight } from './tree';
import type { ComponentLayout, Options, Props } from './types';

const screen = (id: string, options?: Options, passProps?: Props): ComponentLayout => ({
  component: { id, name: 'Screen', options, passProps },
});
const catching: Options = { overlay: { interceptTouchOutside: true } };
const withMenu = (...ids: string[]) => ({
  root: {
    sideMenu: {
      id: 'menu',
      left: screen('panel'),
      center: { stack: { id: 'main', children: ids.map((id) => screen(id)) } },
    },
  },
});

let host: ViewHost;
let log: string[];

/** Notes in `log` when the call settles, among the events. */
const note = (name: string, call: Promise<unknown>) =>
  call.then(
    (result) => log.push(result === undefined ? name : `${name}=${result}`),
    () => log.push(`${name} refused`),
  );

const settle = () => jest.runAllTimersAsync();
const getTopId = () => host.tree.get().root?.screens.findLast(({ phase }) => phase !== 'leaving')?.id;

async function start(...ids: string[]) {
  void host.setRoot(withMenu(...ids));
  await settle();
  log = [];
}

beforeEach(() => {
  jest.useFakeTimers();
  host = createHost();
  log = [];
  host.register('Screen', () => () => null);
  host.on('didAppear', ({ componentId }) => log.push(`+${componentId}`));
  host.on('didDisappear', ({ componentId }) => log.push(`-${componentId}`));
  host.on('modalDismissed', ({ componentId }) => log.push(`dismissed ${componentId}`));
});
afterEach(() => jest.useRealTimers());

describe('moves', () => {
  it('settle in the order of the calls, each after its events', async () => {
    await start('a');
    note('push', host.push('a', screen('b')));
    note('modal', host.showModal({ stack: { id: 'm', children: [screen('c')] } }));
    note('overlay', host.showOverlay(screen('o')));
    expect(log).toEqual([]);
    await settle();
    // "b" was covered by the modal before its turn, so it never appeared
    expect(log).toEqual(['-a', 'push=b', '+c', 'modal=m', '+o', 'overlay=o']);

    log = [];
    note('dismissed', host.dismissModal('c'));
    note('popped', host.pop('main'));
    await settle();
    expect(log).toEqual(['-c', 'dismissed m', 'dismissed=m', '+a', 'popped=b']);
  });

  it('wait for their animation, or for the view when it is quicker', async () => {
    await start('a');
    note('push', host.push('a', screen('b')));
    await jest.advanceTimersByTimeAsync(100);
    expect(log).toEqual([]);
    const pushed = host.tree.get().root?.screens.at(-1);
    host.cameToRest(pushed?.key ?? 0);
    await jest.advanceTimersByTimeAsync(0);
    expect(log).toEqual(['-a', '+b', 'push=b']);

    log = [];
    note(
      'replace',
      host.setStackRoot('b', screen('c', { animations: { setStackRoot: { enabled: false } } })),
    );
    await jest.advanceTimersByTimeAsync(1);
    expect(log).toEqual(['-b', '+c', 'replace=c']);
    expect(host.tree.get().root?.screens.map(({ id, phase }) => [id, phase])).toEqual([['c', 'here']]);
  });

  it('change the tree at once, so that the next call can name what the last one brought', async () => {
    void host.setRoot(withMenu('a'));
    void host.push('a', screen('b'));
    void host.push('b', screen('c'));
    note('root', host.popToRoot('c'));
    expect(getTopId()).toBe('a');
    await settle();
    expect(log).toEqual(['+a', 'root']);
    expect(host.tree.get().root?.screens).toHaveLength(1);
  });

  it('take back an id whose former owner is still leaving', async () => {
    await start('a', 'project');
    void host.setStackRoot('main', screen('project', undefined, { projectId: 2 }));
    void host.updateProps('project', { tab: 'tasks' });
    await settle();
    const [project] = host.tree.get().root?.screens ?? [];
    expect(project?.props.get()).toEqual({ projectId: 2, tab: 'tasks' });
    expect(log).toEqual(['-project', '+project']);
  });

  it('refuse what cannot be done', async () => {
    await start('a');
    note('unknown id', host.push('nowhere', screen('b')));
    note('unknown screen', host.push('a', { component: { name: 'Nobody' } }));
    note('last screen', host.pop('a'));
    note('no modal', host.dismissModal('a'));
    note('no overlay', host.dismissOverlay('o'));
    await settle();
    expect(log.sort()).toEqual([
      'last screen refused',
      'no modal refused',
      'no overlay refused',
      'unknown id refused',
      'unknown screen refused',
    ]);
  });
});

describe('a new root', () => {
  it('ends every modal and keeps the overlays', async () => {
    await start('a');
    void host.showModal(screen('m1'));
    void host.showModal(screen('m2'));
    void host.showOverlay(screen('o'));
    await settle();
    log = [];
    note('root', host.setRoot(withMenu('z')));
    await settle();
    expect(log).toEqual(['-m2', '+z', 'dismissed m2', 'dismissed m1', 'root']);
    expect(host.isShown('o')).toBe(true);
  });
});

it('has one screen in sight, and none while the side menu is open over it', async () => {
  await start('a', 'b');
  void host.showOverlay(screen('notice'));
  const getSeen = () => ['a', 'b', 'm', 'panel', 'notice'].filter((id) => isInSight(host.tree.get(), id));
  expect(getSeen()).toEqual(['b', 'notice']);
  host.mergeOptions('menu', { sideMenu: { left: { visible: true } } });
  expect(getSeen()).toEqual(['panel', 'notice']);
  void host.showModal(screen('m'));
  expect(getSeen()).toEqual(expect.arrayContaining(['m', 'notice']));
});

describe('the side menu', () => {
  it('opens and closes by options, also by those that a new screen brings', async () => {
    await start('a');
    host.mergeOptions('menu', { sideMenu: { left: { visible: true } } });
    note('open', host.updateProps('panel', {}));
    expect(host.isShown('panel')).toBe(true);
    await settle();
    expect(log).toEqual(['+panel', 'open']);

    log = [];
    note('next', host.setStackRoot('main', screen('b', { sideMenu: { left: { visible: false } } })));
    await settle();
    expect(log).toEqual(['-a', '+b', 'next=b', '-panel']);
  });
});

describe('options', () => {
  it('come from the defaults, the component, the stack, the layout and later merges, in this order', async () => {
    const title = { id: 't', component: { name: 'Title' } };
    host.register(
      'Page',
      () => () => null,
      () => ({
        options: { topBar: { visible: true, title: { text: 'static' }, background: { color: 'red' } } },
      }),
    );
    void host.setRoot({
      root: {
        stack: {
          options: { topBar: { visible: false } },
          children: [
            {
              component: {
                id: 'p',
                name: 'Page',
                options: { topBar: { title: { text: 'p', color: 'blue' } } },
              },
            },
          ],
        },
      },
    });
    const getOptions = () => host.tree.get().root?.screens[0]?.options.get();
    expect(getOptions()).toEqual({
      topBar: { visible: false, title: { text: 'p', color: 'blue' }, background: { color: 'red' } },
    });
    host.mergeOptions('p', { topBar: { title, visible: undefined } });
    expect(getOptions()?.topBar).toEqual({
      visible: false,
      title: { ...title, color: 'blue' },
      background: { color: 'red' },
    });
  });
});

it('opens once what a second tap asks for again', async () => {
  await start('a');
  const task = (taskId: string) => ({ component: { name: 'Screen', passProps: { taskId } } });
  const show = () => ['t1', 't1', 't2'].forEach((id) => void host.showModal(task(id)));
  show();
  expect(host.getModals()).toHaveLength(2);
  await jest.advanceTimersByTimeAsync(1000);
  show();
  expect(host.getModals()).toHaveLength(4);
  ['t1', 't1', 't2'].forEach((id) => void host.push('a', task(id)));
  await settle();
  expect(host.countStepsBack()).toBe(6);
});

describe('Back', () => {
  it('undoes one thing after the other, and then leaves the app', async () => {
    await start('a', 'b');
    void host.showModal({ stack: { id: 'm', children: [screen('c'), screen('d')] } });
    void host.showOverlay(screen('toast'));
    await settle();
    log = [];
    const steps: number[] = [host.countStepsBack()];
    for (let press = 0; press < 3; press++) {
      expect(host.goBack()).toBe(true);
      steps.push(host.countStepsBack());
      await settle();
    }
    expect(log).toEqual(['-d', '+c', '-c', '+b', 'dismissed m', '-b', '+a']);
    expect(steps).toEqual([3, 2, 1, 0]);
    expect(host.goBack()).toBe(false);
  });

  it('asks the overlay that catches touches, and goes no further without an answer', async () => {
    await start('a', 'b');
    void host.showOverlay(screen('o', catching));
    expect(host.goBack()).toBe(true);
    expect([host.isShown('o'), getTopId()]).toEqual([true, 'b']);
    host.onBack('o', () => {
      void host.dismissOverlay('o');
      return true;
    });
    host.goBack();
    expect([host.isShown('o'), getTopId()]).toEqual([false, 'b']);
  });

  it('closes every sheet at once for a screen that opens below them, and no notice', async () => {
    await start('a');
    for (const id of ['home', 'menu']) {
      void host.showOverlay(screen(id, catching));
      host.onBack(id, () => Boolean(host.dismissOverlay(id)));
    }
    void host.showOverlay(screen('toast'));
    host.closeSheets();
    expect(['home', 'menu', 'toast'].filter(host.isShown)).toEqual(['toast']);
  });

  it('asks the top screen, newest handler first, before it pops', async () => {
    await start('a', 'b');
    const asked: string[] = [];
    host.onBack('a', () => true);
    host.onBack('b', () => Boolean(asked.push('old')) && false);
    const stop = host.onBack('b', () => Boolean(asked.push('new')));
    expect(host.countStepsBack()).toBe(2);
    host.goBack();
    expect([asked, getTopId()]).toEqual([['new'], 'b']);
    stop();
    host.goBack();
    expect([asked, getTopId()]).toEqual([['new', 'old'], 'a']);
  });

  it('closes the side menu, but first a modal that covers it', async () => {
    await start('a', 'b');
    host.setMenuOpen(true);
    void host.showModal(screen('m'));
    host.goBack();
    expect([host.isShown('m'), host.isShown('panel')]).toEqual([false, true]);
    host.goBack();
    expect([host.isShown('panel'), getTopId()]).toEqual([false, 'b']);
  });
});
