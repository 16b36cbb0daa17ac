import { blank } from '../blank';
import { addProject } from '../calls/projects';
import { newId, type Team, type World } from '../world';
import { addManyMessages, addMeetingAccount } from './chats';
import { day } from './dates';
import { addFiles } from './files';
import { addHome, type HomeSize } from './home';
import { addMedia } from './media';
import { addPeople } from './people';
import { addLargeProject, type LargeProjectSize } from './large_project';
import { keepPictures } from './pictures';
import { addProjects } from './projects';
import { addRichText } from './rich_text';
import { addRareCases } from './rare_cases';
import { addMarketTalk, addTalk } from './talk';
import { addManyDetails, addTaskDetails, type DetailsSize } from './task_details';
import { addManySchedules, addSchedules, type ScheduleSize } from './schedules';
import { addTasks } from './tasks';

/** How much to add to the demo team, for measurements. */
export interface DemoSize extends HomeSize, ScheduleSize, DetailsSize, LargeProjectSize {
  extraTasks?: number;
  projects?: number;
  members?: number;
  messages?: number;
}

export function addDemo(world: World, size: DemoSize): void {
  const pictures = keepPictures(world);
  const { team, people, labels, market, maraAtMarket } = addPeople(world, pictures);
  const plan = addProjects(team, people, pictures);
  const tasks = addTasks(team, people, labels, plan);
  addFiles(team, people, pictures, plan, tasks);
  addTalk(team, people, pictures, plan, tasks);
  addRichText(team, people, plan, tasks);
  addTemplates(team);
  addMedia(world, team, people, plan);
  addHome(team, size);
  addSchedules(world, team, people);
  addRareCases(world, team);
  addTaskDetails(team, pictures, tasks);

  const days = addProject(market, {
    name: 'Market days',
    owner: market.record.owner,
    members: [maraAtMarket.id],
  });
  addProject(market, { name: 'Winter lights', owner: maraAtMarket.id, subteam: days.subteam });
  addMarketTalk(market, maraAtMarket);
  addMany(world, team, size);
  addManySchedules(world, team, size);
  addManyDetails(team, size);
  addMeetingAccount(team);
  addManyMessages(team, size.messages ?? 0);
  addLargeProject(team, size);
}

function addTemplates(team: Team): void {
  const templates: [string, string, Record<string, unknown>][] = [
    ['task', 'Order from a supplier', { description: 'Amount, price, delivery day.', due_date_offset: 3 }],
    ['subtask', 'Ask for a second opinion', { description: 'Whoever has not seen it yet.' }],
    ['milestone', 'Two weeks of building', { description: 'Start small, show early.', start: 0, end: 14 }],
    ['document', 'Notes of a tasting', { content: '<h2>Tasting</h2><p>Lot:</p><p>First impression:</p>' }],
    ['task_group', 'Waiting for others', {}],
    ['custom_field', 'Delivery day', { type: 'date' }],
    ['custom_field_dropdown_option', 'Not decided yet', { color: '#93a8bb' }],
    [
      'project',
      'Pop-up café',
      {
        task_groups: ['To do', 'Ordered', 'Done'],
        milestones: [
          {
            name: 'Get ready',
            start: 0,
            end: 10,
            tasks: ['Ask the town for a permit', 'Rent a coffee cart'],
          },
          { name: 'Open', start: 11, end: 14, tasks: ['Plan the shifts'] },
        ],
      },
    ],
    [
      'project',
      'New shop, from lease to opening',
      {
        // Large enough that the service goes on building it after the answer.
        takes_seconds: 2,
        milestones: [
          { name: 'Lease', start: 0, end: 30, tasks: ['Visit three places', 'Have the contract read'] },
          { name: 'Building', start: 31, end: 90, tasks: ['Lay the water pipes', 'Paint the walls'] },
          { name: 'Opening', start: 91, end: 100, tasks: ['Invite the neighbours'] },
        ],
      },
    ],
  ];
  for (const [type, name, json] of templates) {
    const row = blank.template({ type, name, json });
    team.templates.set(row.id, row);
  }
  const older = blank.template({ type: 'project', name: 'Seasonal menu', category: 'Food' });
  team.project_templates.set(older.id, older);
}

/** Members, projects and open tasks in large numbers. Every twentieth task is the user's own. */
function addMany(world: World, team: Team, { extraTasks = 0, projects = 0, members = 0 }: DemoSize): void {
  const owner = team.record.owner;
  const people = Array.from({ length: members }, (_, index) => {
    const account = blank.account({ name: `Member ${index + 1}`, email: `member${index + 1}@zidorizu.test` });
    const member = blank.member(account);
    world.accounts.set(account.id, account);
    team.members.set(member.id, member);
    return member.id;
  });
  const added = Array.from({ length: projects }, (_, index) =>
    addProject(team, {
      name: `Project ${index + 1}`,
      nice_id: `P${index + 1}`,
      owner,
      members: people.slice(0, 20),
    }),
  );
  const groups = [...team.task_groups.values()].filter(({ project }) =>
    added.length ? added.some(({ id }) => id === project) : project === 'p_website',
  );
  for (let index = 0; index < extraTasks; index++) {
    const group = groups[index % groups.length]!;
    const assignee = index % 20 === 0 ? owner : (people[index % people.length] ?? null);
    const task = blank.task({
      id: newId(),
      name: `Task ${index + 1}`,
      project: group.project,
      task_group: group.id,
      nice_id: `X-${index + 1}`,
      order: 1000 + index,
      assignees: assignee ? [assignee] : [],
      due_date: index % 3 ? day((index % 60) - 10) : null,
      created_by: owner,
    });
    team.tasks.set(task.id, task);
  }
}
