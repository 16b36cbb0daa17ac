import { registerLayouts } from '@/navigation/layouts';
import {
  changeProject,
  dismissAllModals,
  dismissModal,
  dismissOverlay,
  showModal,
  showOverlay,
  toggleSidebar,
} from '@/navigation/openers';
import { MAIN_STACK, PROJECT, SIDEBAR, SIDEBAR_ELEMENT } from '@/navigation/screens';
import { host, setMotion, type ComponentLayout } from '@/navigation';

const screen = (id: string): ComponentLayout => ({ component: { id, name: 'Screen' } });
const settle = () => jest.runAllTimersAsync();

beforeAll(() => {
  host.register('Screen', () => () => null);
  registerLayouts({
    screens: {},
    parts: { projectHeader: (id) => ({ id: 'header', component: { name: `Header ${id}` } }) },
  });
});
beforeEach(async () => {
  jest.useFakeTimers();
  setMotion(true);
  void host.setRoot({
    root: {
      sideMenu: {
        id: SIDEBAR,
        left: screen(SIDEBAR_ELEMENT),
        center: { stack: { id: MAIN_STACK, children: [screen(PROJECT)] } },
      },
    },
  });
  await settle();
});
afterEach(async () => {
  await settle(); // what is still moving would hold up the next test's moves
  jest.useRealTimers();
});

it('closes all modals, but not those that are gone already', async () => {
  ['a', 'b', 'c'].forEach((id) => showModal(screen(id)));
  await settle();
  await Promise.all([dismissModal('b'), settle()]);
  const dismissed = jest.spyOn(host, 'dismissModal');
  await Promise.all([dismissAllModals(true), settle()]);
  expect(dismissed.mock.calls).toEqual([
    ['a', false],
    ['c', false],
  ]);
  expect(host.isShown(PROJECT)).toBe(true);
  await dismissModal('a'); // says nothing, though there is no such modal
});

it('closes a modal that is still coming', async () => {
  showModal(screen('a'));
  await Promise.all([dismissAllModals(), settle()]);
  expect(host.isShown(PROJECT)).toBe(true);
});

it('closes an overlay once', async () => {
  const [id] = await Promise.all([showOverlay(screen('o')), settle()]);
  const dismissed = jest.spyOn(host, 'dismissOverlay');
  dismissOverlay(id);
  dismissOverlay(id);
  expect(dismissed).toHaveBeenCalledTimes(1);
  expect(host.isShown('o')).toBe(false);
});

it('tells when the side menu has moved, also when it was called back or had nothing to do', async () => {
  const log: string[] = [];
  const note = (name: string) => () => log.push(name);
  host.on('didAppear', ({ componentId }) => log.push(componentId));
  toggleSidebar(true).then(note('opened'));
  await settle();
  expect(log).toEqual([SIDEBAR_ELEMENT, 'opened']);

  toggleSidebar(true).then(note('still open'));
  toggleSidebar(false).then(note('closed'));
  toggleSidebar(true).then(note('opened again'));
  await settle();
  expect(log.slice(2)).toEqual(['still open', 'closed', 'opened again']);
  expect(host.isShown(SIDEBAR_ELEMENT)).toBe(true);
});

it('switches the project screen in place and closes the side menu', async () => {
  void toggleSidebar(true);
  await settle();
  const [update, merge] = [jest.spyOn(host, 'updateProps'), jest.spyOn(host, 'mergeOptions')];
  changeProject('p2', { module: 'task' });
  await settle();
  expect(update).toHaveBeenCalledWith(PROJECT, { projectId: 'p2', screenProps: { module: 'task' } });
  expect(merge.mock.lastCall?.[1].topBar?.title).toEqual({ id: 'header', component: { name: 'Header p2' } });
  expect([host.isShown(PROJECT), host.isShown(SIDEBAR_ELEMENT)]).toEqual([true, false]);
});
