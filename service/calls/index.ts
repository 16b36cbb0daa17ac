import { everyone } from '../access';
import { done, take, type AccountCall, type Call, type Calls, type TeamCall } from '../call';
import { kinds } from '../kinds';
import { edit, idList, resource, target } from '../resource';
import { chatCalls } from './chats';
import { fileCalls } from './files';
import { labelCalls, ownCalls, searchCalls, timeCalls } from './lists';
import { anyOutsideCalls, outsideCalls } from './outside';
import { mailLinkCalls } from './mail_links';
import { accountPeopleCalls, anyPeopleCalls, peopleCalls } from './people';
import { projectCalls } from './projects';
import { accountCalls, anyCalls, openCalls } from './session';
import { editTask, taskCalls } from './tasks';

/** Answered in the right shape and no more: no screen of the app uses them. */
const unusedCalls: Calls<TeamCall> = {
  ...Object.fromEntries(
    ['docs', 'files', 'forms', 'labels', 'projects', 'templates'].flatMap((path) => [
      [`GET ${path}/trash`, () => done],
      [`PUT ${path}/recover`, () => done],
    ]),
  ),
  'GET docs/ai/fields': () => done,
  'GET docs/ai/html': () => done,
  'POST docs/pdf': () => done,
  'GET templates/ai/{type}': () => done,
  'GET forms/responses': () => done,
  'POST forms/response': () => done,
  'PUT apps/authenticate/{id}': () => done,
  'POST api/webhooks': () => done,
  'GET api/webhooks/{id}': () => done,
  'PUT api/webhooks/{id}': () => done,
  'DELETE api/webhooks/{id}': () => done,
  'GET zoom/signature': () => done,
  'GET webex/signature': () => done,
  'POST forms/{id}': (call) => {
    edit(call, kinds.forms, target(call, kinds.forms), take(call.body, kinds.forms.fields));
    return done;
  },
  ...idList('goals/{id}/members', kinds.goals, 'members'),
  ...goalLinks('milestones', 'milestone_ids'),
  ...goalLinks('tasks', 'task_ids'),
  'GET goals/{id}/tasks': ({ team, params }) => ({
    items: [...team.tasks.values()].filter(({ goals }) => goals.includes(params.id)),
    hasMore: false,
  }),
};

function goalLinks(path: 'tasks' | 'milestones', ids: string): Calls<TeamCall> {
  const link = (isOn: boolean) => (call: TeamCall) => {
    for (const id of call.body[ids] as string[]) {
      const row = target(call, kinds[path], id);
      const others = row.goals.filter((goal: string) => goal !== call.params.id);
      const goals = isOn ? [...others, call.params.id] : others;
      if (path === 'tasks') editTask(call, row, { goals });
      else edit(call, kinds.milestones, row, { goals });
    }
    const { id, progress } = target(call, kinds.goals);
    call.world.tell(call.team, everyone(call.team), 'goals_updated', [{ id, progress }]);
    return done;
  };
  return { [`PUT goals/{id}/${path}`]: link(true), [`DELETE goals/{id}/${path}`]: link(false) };
}

/** Every call, by the token that it must carry. A later entry of the same name replaces an earlier one. */
export const calls = {
  none: { ...openCalls, ...mailLinkCalls } satisfies Calls<Call>,
  account: { ...accountCalls, ...accountPeopleCalls } satisfies Calls<AccountCall>,
  any: { ...anyCalls, ...anyPeopleCalls, ...anyOutsideCalls } satisfies Calls<
    AccountCall & Partial<TeamCall>
  >,
  team: {
    ...Object.assign({}, ...Object.entries(kinds).map(([path, kind]) => resource(path, kind))),
    ...peopleCalls,
    ...projectCalls,
    ...taskCalls,
    ...chatCalls,
    ...fileCalls,
    ...labelCalls,
    ...ownCalls,
    ...timeCalls,
    ...searchCalls,
    ...outsideCalls,
    ...unusedCalls,
  } as Calls<TeamCall>,
};
