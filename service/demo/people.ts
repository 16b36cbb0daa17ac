import { blank } from '../blank';
import { addMember, addTeam } from '../new_team';
import type { Row, World } from '../world';
import { day, daysAgo, minutesAgo } from './dates';
import type { Pictures } from './pictures';

const password = 'demo';

/** Two teams: a coffee roaster's, where everything happens, and the market that the user also belongs to. */
export function addPeople(world: World, pictures: Pictures) {
  const account = (given: Record<string, unknown>) => {
    const row = blank.account({ password, ...given });
    world.accounts.set(row.id, row);
    return row;
  };
  const mara = account({
    id: 'a_mara_demo',
    email: 'demo@zidorizu.test',
    name: 'Mara Lindholm',
    avatar: pictures.mara.url,
  });
  const ana = account({ email: 'ana@zidorizu.test', name: 'Ana Ferreira', avatar: pictures.ana.url });
  const jonas = account({
    email: 'jonas@zidorizu.test',
    name: 'Jonas Weber',
    avatar: pictures.jonas.url,
    code: '123456',
  });
  const guest = account({ email: 'guest@zidorizu.test', name: 'Priya Nair' });
  const invited = account({ email: 'tom@zidorizu.test', name: 'Tom Okafor', password: '' });

  const team = addTeam(
    world,
    mara,
    {
      id: 'team_tidewater',
      url: 'tidewater',
      name: 'Tidewater Coffee',
      logo: pictures.logo.url,
      start_passed: true,
      saml_relay_state: 'tidewater',
    },
    { id: 'm_mara_demo' },
  );
  const people = {
    mara: team.members.get('m_mara_demo')!,
    ana: addMember(team, ana, { id: 'm_ana_demo', online: true }),
    jonas: addMember(team, jonas, { id: 'm_jonas_demo', role: 'manager' }),
    guest: addMember(team, guest, { id: 'm_guest_demo', role: 'client' }),
    invited: addMember(team, invited, { id: 'm_tom_demo', pending: true, invite_token: 'welcometom' }),
  };

  const market = addTeam(world, ana, { id: 'team_market', url: 'harbour-market', name: 'Harbour Market' });
  const maraAtMarket = addMember(market, mara, {});

  const label = (name: string, color: string, type = 'others') => {
    const row = blank.label({ name, color, type, created_by: people.mara.id, created_at: daysAgo(200) });
    team.labels.set(row.id, row);
    return row.id;
  };
  const builtIn = (name: string) => [...team.labels.values()].find((one) => one.name === name)!.id;
  const labels = {
    high: builtIn('High Priority'),
    medium: builtIn('Medium Priority'),
    low: builtIn('Low Priority'),
    blocked: builtIn('Blocked'),
    design: label('Design', '#7b4bb7'),
    copy: label('Texts', '#0f8b8d'),
    customer: label('Customer wish', '#b83b6f'),
    supplier: label('Supplier', '#b8860b'),
  };
  people.ana.labels = [label('Design team', '#7b4bb7', 'member')];
  people.jonas.labels = [label('Roasters', '#8b5e43', 'member')];

  const status = blank.status({
    user_id: jonas.id,
    name: 'On the train to Hamburg',
    emoji: 'steam_locomotive',
    online: false,
    start_date: minutesAgo(50),
    end_date: day(0, 23, 59),
    created_by: people.jonas.id,
  });
  team.statuses.set(status.id, status);

  const custom = blank.role({
    name: 'Bookkeeper',
    permissions: ['viewTimeReports', 'viewAllTasks', 'fullChat'],
  });
  team.roles.set(custom.id, custom);

  const outside = blank.external_account({ provider: 'google' });
  mara.outside = [outside];
  const events: [string, number, number, number][] = [
    ['Tasting with the café owners', 0, 11, 12],
    ['Dentist', 1, 8, 9],
    ['Call with the mill in Huehuetenango', 2, 15, 16],
    ['Market stall', 4, 7, 13],
  ];
  world.calendars.set('google/primary', {
    id: 'google/primary',
    calendarId: 'primary',
    provider: 'google',
    summary: 'Mara’s calendar',
    events: events.map(([summary, days, from, to], index) => ({
      id: `event${index}`,
      summary,
      start: { dateTime: day(days, from) },
      end: { dateTime: day(days, to) },
    })),
  });
  const view = { provider: 'google', calendarId: 'primary', type: 'view' };
  team.calendars.set(people.mara.id, { id: people.mara.id, calendars: [view] });

  return { team, people, labels, market, maraAtMarket };
}

export type People = Record<'mara' | 'ana' | 'jonas' | 'guest' | 'invited', Row>;
export type Labels = ReturnType<typeof addPeople>['labels'];
