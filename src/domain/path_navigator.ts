import { createAlert } from '@/core/alerts';
import { config } from '@/core/config';
import { ProjectModuleName } from '@/core/enums';
import {
  chat,
  comments,
  docSingle,
  fileSingle,
  milestoneSingle,
  modalStack,
  subtaskSingle,
  taskSingle,
  type LayoutRecord,
  type ProjectScreenProps,
} from '@/navigation/layouts';
import { logError } from '@/core/log';
import { host } from '@/navigation';
import {
  changeProject,
  dismissAllModals,
  navigateToMyTasks,
  navigateToProject,
  popToRoot,
  showModal,
} from '@/navigation/openers';
import { unshortenUrlAsync } from '@/core/service_calls';
import { getCleanIdFromUrl } from '@/core/utils';
import { links } from '@/platform/links';
import { switchTeam } from '@/domain/session/leave';
import { getCurrentProjectId, getOtherTeams, getProject, getResolvedProjectUsers } from '@/store/accessors';
import type { Id } from '@/store/records';

// Links into the team's data are paths of the web app: in notifications, deep links, messages and search results.
// A web path is first turned into an app path ("project/…" or "chat/…"), and that into a screen.

const MAX_SHORT_LINKS = 5;
/** Stands in a path where the project would, for what belongs to the user alone; that place may also be empty. */
const MINE = 'my';
const MY_DOCS = `${MINE}/docs`;
const OWN_PAGES = ['login', 'document', 'dashboard', 'chat', 'chats', 'files'];
const PROJECT_PAGES = ['home', 'discussion', 'task', 'roadmap', 'documents', 'files', 'embed'];

/** `asModal`: the screen opened over the one that was there. Nothing at all: the path opened no screen. */
export type OpenResult = { asModal?: true } | undefined;

/** Stands for the app path of what opens in another team. */
const ELSEWHERE = '';

/** The app path of a web path; a short link is only known after the service has answered. */
function findAppPath(
  webPath: string | null | undefined,
  followed = 0,
): string | undefined | Promise<string | undefined> {
  // The notifications of a chat write "#chat=" and its id.
  const path = (webPath ?? '').replace(/^[/#]/, '').replace(/\?.*$/, '').replaceAll('=', '/');
  const [first = '', second = ''] = path.split('/');
  if (first === 'l' && second) {
    if (followed === MAX_SHORT_LINKS) return undefined;
    return unshortenUrlAsync(second).then((url) => {
      const address = parseUrl(url);
      return openInOtherTeam(address) ? ELSEWHERE : findAppPath(address?.pathname, followed + 1);
    });
  }
  if (OWN_PAGES.includes(first) || path === MY_DOCS) return path;
  if (PROJECT_PAGES.includes(second)) return `project/${path}`;
  // Notifications about a project itself name it alone, or its settings.
  const projectId = /^(?:settings\/project\/)?([^/]+)\/?$/.exec(path)?.[1];
  return projectId && getProject(projectId) ? `project/${projectId}` : undefined;
}

function parseUrl(url: string): URL | undefined {
  try {
    return new URL(url);
  } catch {
    return undefined;
  }
}

const isOwnHost = (host: string) => host === config.APP_DOMAIN || host.endsWith(`.${config.APP_DOMAIN}`);

/** Copied addresses name their team. The user's other ones are opened for them; this team doesn't know the record. */
function openInOtherTeam(address: URL | undefined): boolean {
  const team = getOtherTeams().find(({ url }) => address?.hostname === `${url}.${config.APP_DOMAIN}`);
  if (!team?.url) return false;
  void dismissAllModals();
  host.closeSheets();
  switchTeam(team.url, address!.pathname).catch((error) => logError('navigation', error));
  return true;
}

/** Opens a web path. The result of a short link comes later. */
export function openPathname(webPath: string): OpenResult | Promise<OpenResult> {
  const appPath = findAppPath(webPath);
  if (typeof appPath !== 'object') return appPath ? navigateToPath(appPath) : undefined;
  return appPath.then(
    (found) => (found ? navigateToPath(found) : undefined),
    () => undefined, // the request client has reported it
  );
}

/** Opens an address: a page of the web app here, everything else through the system. */
export async function openUrl(url: string): Promise<void> {
  const address = parseUrl(url);
  if (openInOtherTeam(address)) return;
  const isOwn = address !== undefined && isOwnHost(address.hostname);
  // Null: a short link that the service doesn't know leads nowhere in a browser either.
  const appPath = isOwn ? await Promise.resolve(findAppPath(address.pathname)).catch(() => null) : undefined;
  if (appPath) navigateToPath(appPath);
  if (appPath !== undefined) return;
  await links.open(url).catch(() => {
    createAlert('error', "There's no app associated with this url.");
    logError('open-url', new Error("Don't know how to open URI"), { url });
  });
}

/** Opens the screen of an app path. A menu or sheet would go on covering it. */
export function navigateToPath(appPath: string): OpenResult {
  const result = openPath(appPath);
  if (result) host.closeSheets();
  return result;
}

function openPath(appPath: string): OpenResult {
  const [kind, id = '', module = '', ...rest] = appPath.split('/');
  if (appPath === MY_DOCS) {
    void dismissAllModals();
    return setMainScreen(navigateToMyTasks('docs'));
  }
  if (!id && kind !== 'project') return undefined;
  switch (kind) {
    case 'chat':
    case 'chats': // a new conversation
      return openModal(chat({ chatId: id }));
    // Copied links to docs and files name no project.
    case 'document':
      return openDoc(id);
    case 'files':
      return openFile(id);
    case 'project':
      return openProjectPath(id, module, rest);
    default:
      return undefined;
  }
}

function openModal(layout: LayoutRecord): OpenResult {
  showModal(layout);
  return { asModal: true };
}

const openDoc = (docId: Id, pageId?: Id) =>
  openModal(modalStack(docSingle({ docId: getCleanIdFromUrl(docId), pageId, standalone: true })));

function openFile(fileId: Id, tab?: string): OpenResult {
  const file = fileSingle({ fileId, tab: tab === 'comments' ? tab : undefined, standalone: true });
  return openModal(modalStack(file, { modalPresentationStyle: 'fullScreen' }));
}

function setMainScreen(moved: Promise<unknown>): OpenResult {
  moved.catch((error) => logError('navigation', error));
  return {};
}

function openProject(projectId: Id, screenProps: ProjectScreenProps): OpenResult {
  if (!projectId || projectId === MINE) return undefined;
  // The link may stand in a chat, a task or a doc, which would go on covering the project.
  void dismissAllModals();
  if (!getCurrentProjectId()) return setMainScreen(navigateToProject(projectId, screenProps));
  popToRoot();
  changeProject(projectId, screenProps);
  return {};
}

function openProjectPath(projectId: Id, module: string, rest: string[]): OpenResult {
  const [resource, additional, extra] = rest;
  const standalone = true;
  switch (module) {
    case 'roadmap':
    case 'milestones':
      return resource
        ? openModal(modalStack(milestoneSingle({ milestoneId: resource, standalone })))
        : openProject(projectId, { module: ProjectModuleName.roadmap });
    case 'task':
    case 'tasks': {
      if (!resource) return openProject(projectId, { module: ProjectModuleName.task });
      const isTab = additional === 'comments' || additional === 'subtasks';
      const task = taskSingle({ taskId: resource, tab: isTab ? additional : undefined, standalone });
      if (!additional || isTab) return openModal(modalStack(task));
      return openModal(
        modalStack([task, subtaskSingle({ taskId: additional, tab: 'comments', standalone })]),
      );
    }
    case 'discussion':
      return resource === 'thread' && additional
        ? openModal(threadComments(projectId, additional))
        : openProject(projectId, { module: ProjectModuleName.discussions });
    case 'documents': {
      const docId = additional || resource;
      return docId ? openDoc(docId, extra) : openProject(projectId, { module: ProjectModuleName.docs });
    }
    case 'files': {
      // Folders may stand before the word "file"; after it comes the file's id.
      const [fileId, tab] = rest.includes('file')
        ? rest.slice(rest.indexOf('file') + 1)
        : [additional, extra];
      return fileId ? openFile(fileId, tab) : openProject(projectId, { module: ProjectModuleName.files });
    }
    case 'embed':
      return openProject(projectId, { module: ProjectModuleName.embed, customViewId: resource });
    case 'home':
      return openProject(projectId, { module: ProjectModuleName.dashboard });
    case '':
      return openProject(projectId, {});
    default:
      return undefined;
  }
}

const threadComments = (projectId: Id, messageId: Id) =>
  comments({
    type: 'thread',
    id: messageId,
    users: getResolvedProjectUsers(projectId),
    showMessage: true,
    title: 'Thread',
    inputPlaceholder: 'Post a reply…',
    emptyText: 'Post a reply by typing below.',
  });
