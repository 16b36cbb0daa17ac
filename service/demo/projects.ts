/*
 * Fills a demo team with its subteams, projects, milestones and custom fields, and hands back rows
 * and ids for the steps that come later. The order follows the references: projects hold subteam
 * ids, milestones hold project ids, and field values hold field ids. Local helpers lay defaults
 * under whatever a caller gives, and the team is changed in place. Milestone dates are offsets
 * from today, which keeps the demo current.
 */
import { blank } from '../blank';
import { addProject } from '../calls/projects';
import type { Row, Team } from '../world';
import { day, daysAgo } from './dates';
import type { People } from './people';
import type { Pictures } from './pictures';

export function addProjects(team: Team, people: People, pictures: Pictures) {
  const { mara, ana, jonas, guest } = people;
  // Returns the row it has just stored, so that a row can be built, registered and used in one
  // expression. A row with an id that the table already holds would replace the older one.
  const keep = (table: Map<string, Row>, row: Row) => {
    table.set(row.id, row);
    return row;
  };

  const members = [ana.id, jonas.id];
  const subteam = (name: string) => keep(team.subteams, blank.subteam({ name, owner: mara.id, members })).id;
  const shop = subteam('Shop and brand');
  const growth = subteam('Growing up');

  // Since given is spread last, it wins over the defaults: the autumn menu belongs to Ana with
  // Mara and Jonas as members, while the roastery keeps Mara as owner and the shared members.
  const project = (id: string, name: string, given: Record<string, unknown>, lists?: string[]) =>
    addProject(team, { id, name, owner: mara.id, members, ...given }, lists);
  const website = project(
    'p_website',
    'Website relaunch',
    {
      nice_id: 'WEB',
      description: 'A shop that is as quick as our counter, online before the first frost.',
      subteam: shop,
      members: [...members, guest.id],
    },
    ['Ideas', 'To do', 'In progress', 'Review', 'Done'],
  );
  const menu = project('p_autumn', 'Autumn menu', {
    nice_id: 'AUT',
    description: 'Five drinks and two cakes, tested by people who do not work here.',
    subteam: shop,
    owner: ana.id,
    members: [mara.id, jonas.id],
  });
  const roastery = project('p_roastery', 'New roastery', {
    nice_id: 'ROA',
    description: 'From the empty hall at the quay to the first batch.',
    subteam: growth,
  });
  const wholesale = project('p_wholesale', 'Wholesale', {
    nice_id: 'WHO',
    subteam: growth,
    members: [jonas.id],
  });
  const everyday = project('p_everyday', 'Everyday work', {
    nice_id: 'DAY',
    disabled_modules: ['milestones'],
  });
  const festival = project('p_festival', 'Summer festival', { nice_id: 'FES', archived: true });

  const embed = keep(
    team.embeds,
    blank.embed({ project_id: website.id, title: 'Shop figures', url: pictures.figures.url }),
  );
  website.project_modules.push(
    blank.module({ project_id: website.id, embed_id: embed.id, name: 'Shop figures', order: 6 }),
  );

  // Days count from today, from 9 o'clock on the first to 18 on the last; null stays null, for a
  // milestone without dates. The order is read from the size of the map before the new row goes
  // in, so with 3 milestones there the next gets 3.
  const milestone = (at: Row, name: string, start: number | null, end: number | null, given = {}) =>
    keep(
      team.milestones,
      blank.milestone({
        name,
        project: at.id,
        start: start === null ? null : day(start, 9),
        end: end === null ? null : day(end, 18),
        order: team.milestones.size,
        created_by: mara.id,
        created_at: daysAgo(60),
        ...given,
      }),
    );
  const concept = milestone(website, 'Concept', -45, -12, { color: '#2e8b57' });
  const design = milestone(website, 'Design', -11, 9, {
    id: 'ms_design',
    color: '#7b4bb7',
    assignees: [ana.id],
  });
  // Dependencies point to the milestone before by id, which is why design and build are constants
  // of their own and not written straight into the object below.
  const build = milestone(website, 'Building', 10, 38, { color: '#3f6ad8', dependency: design.id });
  const milestones = {
    concept,
    design,
    build,
    launch: milestone(website, 'Launch', 39, 46, { color: '#c8553d', dependency: build.id }),
    ideas: milestone(website, 'After the launch', null, null, { is_list: true }),
    tasting: milestone(menu, 'Tasting rounds', -6, 6, { color: '#b8860b' }),
    opening: milestone(roastery, 'Hall ready', -20, 24, { color: '#0f8b8d' }),
    firstBatch: milestone(roastery, 'First batch', 25, 60, { color: '#c8553d' }),
  };

  // Returns the id, not the row, as values and expressions refer to fields by id. Without an
  // association the field belongs to tasks, and without projects to the website: the remark gets
  // ['milestone'], the place gets the roastery.
  const field = (type: string, name: string, given: Record<string, unknown> = {}) => {
    const associations = [given.association ?? 'task'];
    return keep(team.fields, blank.field({ type, name, associations, projects: [website.id], ...given })).id;
  };
  const option = (id: string, value: string, color: string) => ({ id, value, color });
  // Made before the object because the calculated field inside it needs this id.
  const cost = field('currency', 'Cost', { currency: 'eur' });
  const fields = {
    cost,
    channel: field('dropdown', 'Channel', {
      options: [
        option('o_shop_1', 'Online shop', '#3f6ad8'),
        option('o_cafe_1', 'Café', '#c8553d'),
        option('o_trade1', 'Wholesale', '#2e8b57'),
      ],
    }),
    approved: field('checkbox', 'Approved'),
    contact: field('email', 'Contact'),
    page: field('url', 'Page'),
    effort: field('number', 'Effort in days'),
    reviewer: field('user', 'Reviewer'),
    proof: field('date', 'Proof until'),
    place: field('location', 'Place', { projects: [roastery.id] }),
    phone: field('phone', 'Phone', { projects: [roastery.id] }),
    remark: field('text', 'Remark', { association: 'milestone' }),
    budget: field('budget', 'Budget', { association: 'project', tracking_type: 'manual', cost_per_hour: 60 }),
    withTax: field('calc', 'Cost and effort', {
      expression: [
        { fieldId: cost, operator: 'add' },
        { fieldId: cost, operator: 'add' },
      ],
    }),
    length: field('datesdiff', 'Length', { dates: ['start_date', 'due_date'] }),
  };
  // Values sit on the kind of row that the field is associated with: the budget on a project, the
  // remark on a milestone.
  website.fields = [{ id: fields.budget, value: 12000 }];
  design.fields = [{ id: fields.remark, value: 'Ana decides' }];

  const projects = { website, menu, roastery, wholesale, everyday, festival };
  return { projects, milestones, fields };
}

export type Plan = ReturnType<typeof addProjects>;
