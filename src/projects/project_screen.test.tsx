import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { registerLayouts, type ProjectScreenProps } from '@/navigation/layouts';
import { changeProject } from '@/navigation/openers';
import { MAIN_STACK, PROJECT, PROJECT_EMBED } from '@/navigation/screens';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { HostView } from '@/frame/host/host_view';
import { setMotion } from '@/navigation';
import { host } from '@/navigation/host';
import { storage } from '@/platform/storage';
import { store } from '@/store';
import type { ProjectModuleEntry } from '@/store/records';
import { ProjectScreen } from './project_screen';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));

jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: (key: string) => key }) }));
jest.useFakeTimers();

/** The store tells of its changes in bursts. */
const settle = () => act(() => jest.advanceTimersByTimeAsync(200));

async function dispatch(type: string, payload: object) {
  act(() => void store.dispatch({ type, payload }));
  await settle();
}

/** In the order given, each named after what it shows. */
const makeModules = (projectId: string, modules: Partial<ProjectModuleEntry>[]) =>
  modules.map((module, order) => {
    const name = `${module.embed_id ?? module.module_id} of ${projectId}`;
    return { id: name, project_id: projectId, name, order, ...module };
  });

const addProject = (id: string, ...modules: Partial<ProjectModuleEntry>[]) =>
  dispatch('PROJECT_ADD_SOCKET', { project: { id, name: id, project_modules: makeModules(id, modules) } });

async function open(projectId: string, screenProps?: ProjectScreenProps) {
  cleanup();
  const passProps = { projectId, screenProps };
  const project = { component: { id: PROJECT, name: PROJECT, passProps } };
  void host.setRoot({ root: { stack: { id: MAIN_STACK, children: [project] } } });
  await act(async () => {
    render(
      <QueryClientProvider client={new QueryClient()}>
        <Provider store={store}>
          <RolesAndPermissionsProvider>
            <HostView />
          </RolesAndPermissionsProvider>
        </Provider>
      </QueryClientProvider>,
    );
  });
  await settle();
}

const Page = ({ embedId }: { embedId: string }) => <p>The page {embedId}</p>;

const getOpenTab = () => screen.getByRole('tab', { selected: true }).textContent?.toLowerCase();

beforeAll(() => {
  setMotion(false);
  const title = { id: 'title', component: { name: 'Title' } };
  registerLayouts({ screens: {}, parts: { projectHeader: () => title } });
  host.register(PROJECT, () => ProjectScreen);
  host.register(PROJECT_EMBED, () => Page);
});

beforeEach(async () => {
  jest.restoreAllMocks();
  await dispatch('RESET_STORE', {});
  await dispatch('CURRENT_USER_FETCH_SUCCEEDED', { user: { id: 'u1', role: 'custom', role_id: 'r_press' } });
  await dispatch('ROLES_FETCH_SUCCEEDED', { roles: [{ id: 'r_press', name: 'Press' }] });
  await storage.removeItem('projectLastModule-p1');
});

it('opens on the module that was open last, and on the first one at the first visit', async () => {
  await addProject(
    'p1',
    { module_id: 'roadmap', disabled: true },
    { module_id: 'task' },
    { module_id: 'docs' },
  );
  await open('p1');
  expect(getOpenTab()).toBe('task of p1');

  fireEvent.click(screen.getByRole('tab', { name: 'docs of p1' }));
  await settle();
  await open('p1');
  expect(getOpenTab()).toBe('docs of p1');
});

it.each([
  ['hidden from a custom role', { hidden_for: ['r_press'] }],
  ['hidden from a role by its name', { hidden_for: ['Press'] }],
  ['switched off', { disabled: true }],
])('opens the first module in place of one that is %s', async (_, unseen) => {
  await addProject('p1', { module_id: 'calendar' }, { module_id: 'task' }, { module_id: 'docs', ...unseen });
  await open('p1', { module: 'docs' });
  expect(getOpenTab()).toBe('task of p1');
  expect(screen.getAllByRole('tab')).toHaveLength(1);
});

it('leaves a module that goes, and does not come back by itself', async () => {
  await addProject('p1', { module_id: 'task' }, { module_id: 'docs' });
  await open('p1', { module: 'docs' });
  const change = (disabled: boolean) =>
    dispatch('PROJECT_MODULE_UPDATE_SOCKET', {
      projectId: 'p1',
      moduleId: 'docs of p1',
      moduleProps: { disabled },
    });
  await change(true);
  expect(getOpenTab()).toBe('task of p1');
  await change(false);
  expect(screen.getAllByRole('tab')).toHaveLength(2);
  expect(getOpenTab()).toBe('task of p1');
});

it('shows the embedded page that was asked for', async () => {
  const [numbers, map] = ['numbers', 'map'].map((embed_id) => ({ module_id: 'embed' as const, embed_id }));
  await addProject('p1', { module_id: 'task' }, numbers!, map!);
  await open('p1', { module: 'embed', customViewId: 'map' });
  expect(getOpenTab()).toBe('map of p1');
  expect(screen.getByText('The page map')).toBeTruthy();
});

it.each([
  ['is gone', { status: 404 }, 'This project is no longer there.'],
  ['could not be loaded', {}, 'The project could not be loaded.'],
])('says that a project %s', async (_, failure, text) => {
  await dispatch('PROJECT_FETCH_FAILED', { projectId: 'p1', ...failure });
  await open('p1');
  expect(screen.getByText(text)).toBeTruthy();
});

it('has the star of its own project, also when that shows nothing', async () => {
  await addProject('p1', { module_id: 'embed', embed_id: 'map' });
  await addProject('p2');
  await open('p1');
  changeProject('p2');
  await settle();
  const [star] = host.tree.get().root!.screens[0]!.options.get().topBar!.rightButtons!;
  expect(star).toMatchObject({ component: { passProps: { projectId: 'p2' } } });
});

describe('while the device still looks for the last module', () => {
  let answer: (module: string) => void;
  beforeEach(async () => {
    await addProject('p1', { module_id: 'task' }, { module_id: 'docs' }, { module_id: 'files' });
    await addProject('p2', { module_id: 'task' }, { module_id: 'docs' });
    jest.spyOn(storage, 'getItem').mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    await open('p1');
    expect(getOpenTab()).toBe('task of p1');
  });

  it('a tab that is pressed wins', async () => {
    fireEvent.click(screen.getByRole('tab', { name: 'files of p1' }));
    answer('docs');
    await settle();
    expect(getOpenTab()).toBe('files of p1');
  });

  it('another project is not touched', async () => {
    act(() => changeProject('p2'));
    await settle();
    answer('docs');
    await settle();
    expect(getOpenTab()).toBe('task of p2');
    expect(store.getState().appMobile.currentProjectId).toBe('p2');
  });
});
