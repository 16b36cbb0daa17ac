/** @jest-environment node */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';

import { io, type Socket } from 'socket.io-client';

import { startService, type ServiceOptions } from './index';

type Service = Awaited<ReturnType<typeof startService>>;
const services: Service[] = [];
const sockets: Socket[] = [];

async function start(options: ServiceOptions = {}) {
  const service = await startService({ port: 0, ...options });
  services.push(service);
  return service;
}

afterEach(async () => {
  sockets.splice(0).forEach((socket) => socket.disconnect());
  await Promise.all(services.splice(0).map((service) => service.close()));
});

async function send(address: string, request: string, body?: unknown, token?: string) {
  const [method, path] = request.split(' ') as [string, string];
  const isForm = body instanceof FormData;
  const response = await fetch(`${address}/${path}`, {
    method,
    headers: {
      ...(token ? { Authorization: `Bearer ${token}` } : {}),
      ...(isForm ? {} : { 'Content-Type': 'application/json' }),
    },
    body: isForm ? body : body === undefined ? undefined : JSON.stringify(body),
  });
  return { status: response.status, body: await response.json() };
}

/** Signs a member of the demo team in and listens to what the team tells them. */
async function signIn({ address }: Service, name: string) {
  const credentials = { email: `${name}@zidorizu.test`, password: 'demo' };
  const { body } = await send(address, 'POST auth/signin', credentials);
  const { token } = body.team_tokens.find((one: any) => one.team.url === 'tidewater');
  const heard: any[] = [];
  const socket = io(address, {
    transports: ['websocket'],
    forceNew: true,
    query: { team_token: token },
    reconnectionDelay: 20,
  });
  sockets.push(socket);
  socket.on('event', (frame) => heard.push(frame));
  socket.on('connect', () => socket.emit('join_team', { token }).emit('ping', {}));

  const hears = async (type: string, test: (payload: any) => boolean = () => true) => {
    for (let tries = 0; tries < 200; tries++) {
      const frame = heard.find((one) => one.type === type && test(one.payload));
      if (frame) return frame;
      await new Promise((resolve) => setTimeout(resolve, 10));
    }
    throw new Error(`${name} has not heard "${type}", only: ${heard.map((one) => one.type)}`);
  };
  await hears('pong');
  return {
    master: body.master_token as string,
    token: token as string,
    socket,
    heard,
    hears,
    call: async (request: string, payload?: unknown) => (await send(address, request, payload, token)).body,
    status: async (request: string, payload?: unknown) =>
      (await send(address, request, payload, token)).status,
  };
}

test('a change reaches those who see the record, and nobody else', async () => {
  const service = await start();
  const [mara, ana, guest] = await Promise.all(['demo', 'ana', 'guest'].map((name) => signIn(service, name)));

  await ana!.call('PUT tasks/t_launch_demo', { name: 'Read it aloud', due_date: null });
  const frame = await mara!.hears('task_edited');
  expect(frame).toEqual({
    type: 'task_edited',
    team_id: 'team_tidewater',
    payload: { id: 't_launch_demo', name: 'Read it aloud', due_date: null },
  });
  await ana!.hears('task_edited');
  await guest!.hears('task_edited');

  await mara!.call('POST tasks/t_launch_demo/hide', { roles: ['client'] });
  await mara!.call('PUT tasks/t_launch_demo', { name: 'Secret' });
  await mara!.call('POST tasks', { project_id: 'p_roastery', name: 'Sweep the hall' });
  await mara!.call('POST tasks/t_launch_demo/reveal', { roles: ['client'] });
  const revealed = await guest!.hears('task_added');
  expect(revealed.payload).toMatchObject({ id: 't_launch_demo', name: 'Secret', project: 'p_website' });
  expect(guest!.heard.some(({ payload }) => payload?.name === 'Sweep the hall')).toBe(false);
  expect(guest!.heard.filter(({ payload }) => payload?.name === 'Secret')).toHaveLength(1);
});

test('a completed subtask names its parent and moves the roadmap', async () => {
  const mara = await signIn(await start(), 'demo');
  const { milestone } = await mara.call('GET tasks/t_photos_demo');
  const { tasks } = await mara.call('GET tasks?task_id=t_photos_demo');
  const open = tasks.find(({ completed }: any) => !completed);

  await mara.call(`POST tasks/${open.id}/complete`, { completed: true });
  const { payload } = await mara.hears('task_edited');
  expect(payload).toMatchObject({ completed: true, completed_by: 'm_mara_demo', task: 't_photos_demo' });
  expect(payload).not.toHaveProperty('task_group');

  const before = (await mara.call(`GET milestones/${milestone}`)).statistic;
  await mara.call('POST tasks/t_photos_demo/complete', { completed: true });
  const { statistic } = (await mara.hears('milestone_edited')).payload;
  expect(statistic).toEqual({ ...before, completed: before.completed + 1, overdue: before.overdue - 1 });
});

test('due dates follow a milestone that moves, not one that gets another name', async () => {
  const mara = await signIn(await start(), 'demo');
  const { milestone } = await mara.call('GET tasks/t_photos_demo');
  const getDueDate = async () => (await mara.call('GET tasks/t_photos_demo')).due_date;
  await mara.call('PUT tasks/t_photos_demo', { due_date: '2001-02-03T04:05:06.000Z' });
  await mara.call(`PUT milestones/${milestone}`, { name: 'Drafts' });
  expect(await getDueDate()).toBe('2001-02-03T04:05:06.000Z');
  await mara.call(`PUT milestones/${milestone}`, { start: '2001-03-01T00:00:00.000Z' });
  expect(await getDueDate()).toBe('2001-03-01T00:00:00.000Z');
});

test.each([
  ['is completed', { type: 'completion' }, { completed: true }],
  ['reaches a status', { type: 'status', trigger: 'g_done' }, { task_group_id: 'g_done' }],
])('a task that repeats comes again when it %s', async (_case, rule, change) => {
  const mara = await signIn(await start(), 'demo');
  const [first, last] = (await mara.call('GET task_groups?project_id=p_website')).items;
  const withIds = (body: object) => JSON.parse(JSON.stringify(body).replaceAll('g_done', last.id));
  const given = { name: 'Water the plants', assignees: ['m_ana_demo'], due_date: new Date().toISOString() };
  const place = { project_id: 'p_website', milestone_id: 'ms_design' };
  const { id } = await mara.call('POST tasks', { ...place, ...given });
  await mara.call(`POST tasks/${id}/hide`, { roles: ['client'] });
  const { id: ruleId } = await mara.call('POST rules', { task_id: id, ...withIds(rule) });

  await mara.call(`PUT tasks/${id}`, { name: 'Water all plants' });
  await mara.call(`PUT tasks/${id}`, withIds(change));
  const next = await mara.hears('task_added', ({ name }) => name === 'Water all plants');
  expect(next.payload).toMatchObject({
    assignees: ['m_ana_demo'],
    hidden: ['client'],
    task_group: first.id,
    milestone: 'ms_design',
    completed: false,
    due_date: null,
    rule: ruleId,
  });
  await mara.hears('task_edited', (task) => task.id === id && task.rule === null);
  expect(await mara.call(`GET tasks/${id}`)).toMatchObject({ rule: null });

  await mara.call(`PUT tasks/${next.payload.id}`, withIds(change));
  await mara.hears('task_added', (task) => task.rule === ruleId && task.id !== next.payload.id);
});

test('nothing names what has been removed', async () => {
  const mara = await signIn(await start(), 'demo');
  const add = async (what: string, body: object) =>
    (await mara.call(`POST ${what}`, { project_id: 'p_website', ...body })).id as string;
  const milestone_id = await add('milestones', { name: 'Opening' });
  const later = await add('milestones', { name: 'Closing', dependency: milestone_id });
  const { task_group } = await mara.call('POST task_groups', {
    project_id: 'p_website',
    name: 'New',
    milestone_id,
  });
  const doc = await add('docs', { name: 'Plan' });
  const task = await add('tasks', { name: 'Sweep', milestone_id, task_group_id: task_group.id });
  await mara.call(`PUT tasks/${task}/documents`, { document_id: doc });

  await mara.call(`DELETE docs/${doc}`);
  await mara.call(`DELETE milestones/${milestone_id}`);
  expect(await mara.call(`GET tasks/${task}`)).toMatchObject({ milestone: null, documents: [] });
  expect(await mara.call(`GET milestones/${later}`)).toMatchObject({ dependency: null });
  expect(await mara.call(`GET task_groups/${task_group.id}`)).toMatchObject({ milestone: null });
});

test('what belongs to a removed record goes with it', async () => {
  const mara = await signIn(await start(), 'demo');
  const add = async (what: string, body: object) => (await mara.call(`POST ${what}`, body)).id as string;
  const find = async (type: string) => {
    const { results } = await mara.call(`GET api/search?type=${type}&query=leftover`);
    return results.length as number;
  };
  const place = { project_id: 'p_website' };
  const folder = await add('folders', { ...place, name: 'Old', type: 'doc' });
  const below = await add('folders', { ...place, name: 'Older', type: 'doc', parent_folder: folder });
  const doc = await add('docs', { ...place, name: 'Leftover', folder_id: below });
  await add('docs', { ...place, name: 'Leftover page', parent_doc_id: doc });
  await add('favorites', { ...place, type: 'doc', resource_id: doc });
  const task = await add('tasks', { ...place, name: 'Sweep' });
  const form = new FormData();
  form.append('file', new Blob(['Ä']), 'leftover.txt');
  const { files } = await mara.call(`POST files?task_id=${task}`, form);
  await mara.call('POST messages', { task_id: task, text: 'A leftover' });
  expect([await find('document'), await find('file'), await find('comment')]).toEqual([2, 1, 1]);

  await mara.call(`DELETE folders/${folder}`);
  await mara.call(`DELETE tasks/${task}`);
  expect([await find('document'), await find('file'), await find('comment')]).toEqual([0, 0, 0]);
  expect((await fetch(files[0].url)).ok).toBe(false);
  const listFavorites = async () => (await mara.call('GET favorites')).items;
  expect(await listFavorites()).not.toContainEqual(expect.objectContaining({ resource_id: doc }));

  const ofProject = expect.objectContaining(place);
  expect(await listFavorites()).toContainEqual(ofProject);
  await mara.call('DELETE projects/p_website');
  expect(await listFavorites()).not.toContainEqual(ofProject);
  const { items } = await mara.call('GET notifications?limit=1000');
  expect(items.map(({ project }: any) => project?.id)).not.toContain('p_website');
});

test('a task that moves to another project leaves its people and its list behind', async () => {
  const mara = await signIn(await start(), 'demo');
  const [list] = (await mara.call('GET task_groups?project_id=p_roastery')).items;
  const subtask = await mara.call('POST tasks', {
    task_id: 't_photos_demo',
    name: 'Crop them',
    assignees: ['m_ana_demo'],
  });
  const rule = await mara.call('POST rules', { task_id: 't_photos_demo', type: 'completion' });
  const to = { type: 'task_group', id: list.id };
  const moved = await mara.call('POST tasks/t_photos_demo/moveOrder/v2', { to });
  const place = { project: 'p_roastery', assignees: [] };
  expect(moved).toMatchObject({ ...place, milestone: null, task_group: list.id });
  const nice_id = expect.stringMatching(/^ROA-/);
  expect(await mara.call(`GET tasks/${subtask.id}`)).toMatchObject({ ...place, nice_id });
  // Who sees the task must see how it repeats.
  expect(await mara.call(`GET rules/${rule.id}`)).toMatchObject({ project: 'p_roastery' });
});

test.each([
  ['is removed from', 'demo', 'DELETE members/m_ana_demo'],
  ['leaves', 'ana', 'POST teams/leave'],
])('whoever %s the workspace hands their projects over and stops tracking time', async (_case, by, leave) => {
  const service = await start();
  const [mara, ana] = await Promise.all([signIn(service, 'demo'), signIn(service, 'ana')]);
  const { id } = await ana.call('POST time/start', { task_id: 't_photos_demo' });
  await (by === 'ana' ? ana : mara).call(leave);
  await mara.hears('time_tracking_stop', (entry) => entry.id === id);
  const { payload } = await mara.hears('project_edited', ({ owner }) => owner === 'm_mara_demo');
  expect(payload.members).not.toContain('m_mara_demo'); // she would be shown twice
});

test('nobody is notified of a task or comment that they may not see', async () => {
  const service = await start();
  const [mara, guest] = await Promise.all([signIn(service, 'demo'), signIn(service, 'guest')]);
  const assignees = [(await guest.call('GET users/me')).id];
  await mara.call('POST tasks/t_launch_demo/hide', { roles: ['client'] });
  const subtask = await mara.call('POST tasks', { task_id: 't_photos_demo', name: 'Pay for them' });
  await mara.call(`POST tasks/${subtask.id}/hide`, { roles: ['client'] });
  for (const id of ['t_launch_demo', subtask.id, 't_photos_demo'])
    await mara.call(`PUT tasks/${id}/assignees`, { assignees });
  const comment = { task_id: 't_photos_demo', text: 'Too dear' };
  await mara.call('POST messages', { ...comment, hidden: ['client'] });
  await mara.call('POST messages', { ...comment, text: 'Lovely' });
  await guest.hears('new_notification', ({ message }) => message === 'Lovely');
  const told = guest.heard.filter(({ type }) => type === 'new_notification');
  const photos = 'Choose photos for the home page';
  expect(told.map(({ payload }) => payload.message)).toEqual([photos, 'Lovely']);
});

test('a chat takes its news along, also from whoever leaves it', async () => {
  const service = await start();
  const [mara, ana] = await Promise.all([signIn(service, 'demo'), signIn(service, 'ana')]);
  const member_ids = 'm_ana_demo,m_jonas_demo';
  const write = async (text: string) => {
    const { id } = await mara.call('POST chats', { type: 'group', name: text, member_ids });
    await mara.call('POST messages', { chat_id: id, text });
    return id;
  };
  const [removed, left] = [await write('Removed'), await write('Left')];
  await write('Kept');
  await mara.call(`DELETE chats/${removed}`);
  await ana.call(`POST chats/${left}/leave`);
  const { items } = await ana.call('GET notifications?unread_only=true');
  expect(items.map(({ message }: any) => message)).toEqual(['Kept']);
});

test('a copy is hidden from whom the task is, and leaves people and milestone when it leaves the project', async () => {
  const service = await start();
  const [mara, guest] = await Promise.all([signIn(service, 'demo'), signIn(service, 'guest')]);
  const { task_group } = await mara.call('GET tasks/t_launch_demo');
  await mara.call('POST tasks/t_launch_demo/hide', { roles: ['client'] });
  await mara.call('POST tasks/t_launch_demo/clone');
  await mara.call(`POST task_groups/${task_group}/clone`);
  const { tasks } = await guest.call('GET tasks?project_id=p_website');
  expect(tasks.map(({ name }: any) => name)).not.toContain('Read the launch text once more');

  const [list] = (await mara.call('GET task_groups?project_id=p_roastery')).items;
  await mara.call('POST tasks/t_photos_demo/complete', { completed: true });
  const copy = await mara.call('POST tasks/t_photos_demo/clone', { task_group_id: list.id });
  const place = { project: 'p_roastery', task_group: list.id };
  expect(copy).toMatchObject({ ...place, assignees: [], milestone: null, completed: false });
});

test.each(['task_groups', 'milestones', 'projects'])(
  'a copy out of %s takes along the open tasks that its maker sees',
  async (kind) => {
    const service = await start();
    const [mara, guest] = await Promise.all([signIn(service, 'demo'), signIn(service, 'guest')]);
    const project_id = 'p_website';
    const { task_group } = await mara.call('POST task_groups', { project_id, name: 'New' });
    const milestone = await mara.call('POST milestones', { project_id, name: 'New' });
    const place = { task_group_id: task_group.id, milestone_id: milestone.id };
    const add = async (name: string) => (await mara.call('POST tasks', { ...place, name })).id as string;
    await add('Open');
    await mara.call(`POST tasks/${await add('Done')}/complete`, { completed: true });
    await mara.call(`POST tasks/${await add('Archived')}/archive`, { archived: true });
    const hidden = await add('Hidden');
    await mara.call(`POST tasks/${hidden}/hide`, { roles: ['client'] });
    await mara.call('POST tasks', { task_id: hidden, milestone_id: milestone.id, name: 'Below it' });

    const id = { task_groups: task_group.id, milestones: milestone.id, projects: project_id }[kind];
    guest.heard.length = 0;
    // Whoever has made a task sees it, also when it is hidden from their role.
    await guest.call(`POST ${kind}/${id}/clone`, {});
    await mara.call(`POST ${kind}/${id}/clone`, {});
    await mara.call('POST tasks', { ...place, name: 'The end' });
    await guest.hears('task_added', ({ name }) => name === 'The end');
    const ours = ['Open', 'Done', 'Archived', 'Hidden', 'Below it'];
    const added = guest.heard.filter(
      ({ type, payload }) => type === 'task_added' && ours.includes(payload.name),
    );
    expect(added.map(({ payload }) => payload.name)).toEqual(['Open', 'Open']);
  },
);

test.each<[string, (id: string) => [string, object]]>([
  ['alone', (id) => [`POST tasks/${id}/archive`, { archived: false }]],
  ['with others', (id) => ['POST tasks/archive', { task_ids: [id], archived: false }]],
  ['by an edit', (id) => [`PUT tasks/${id}`, { archived: false }]],
])('a task whose status is gone leaves the archive for the first one: %s', async (_case, leave) => {
  const mara = await signIn(await start(), 'demo');
  const [first] = (await mara.call('GET task_groups?project_id=p_website')).items;
  const { task_group } = await mara.call('POST task_groups', { project_id: 'p_website', name: 'Short' });
  const { id } = await mara.call('POST tasks', { task_group_id: task_group.id, name: 'Sweep' });
  await mara.call(`DELETE task_groups/${task_group.id}`);
  await mara.call(...leave(id));
  expect(await mara.call(`GET tasks/${id}`)).toMatchObject({ archived: false, task_group: first.id });
  await mara.hears('task_edited', (task) => task.id === id && task.task_group === first.id);
});

test('a task dropped between two others keeps its place, and a taken place is cleared', async () => {
  const mara = await signIn(await start(), 'demo');
  const { task_group } = await mara.call('POST task_groups', { project_id: 'p_website', name: 'Order' });
  const names = async () => {
    const { tasks } = await mara.call(`GET tasks?task_group_id=${task_group.id}`);
    return tasks.map(({ name }: any) => name).join('');
  };
  const ids: Record<string, string> = {};
  for (const name of ['a', 'b', 'c']) {
    ids[name] = (await mara.call('POST tasks', { task_group_id: task_group.id, name })).id;
  }
  const to = { type: 'task_group', id: task_group.id };
  await mara.call(`POST tasks/${ids.c}/moveOrder/v2`, { to, order: 1.5 });
  expect(await names()).toBe('acb');
  await mara.call(`POST tasks/${ids.b}/moveOrder/v2`, { to, order: 1 });
  expect(await names()).toBe('bac');
  const { payload } = await mara.hears('tasks_reorder', ({ tasks }) => tasks.length === 3);
  expect(new Set(payload.tasks.map(({ order }: any) => order)).size).toBe(3);
});

test('a guest is refused what a guest may not see', async () => {
  const service = await start();
  const guest = await signIn(service, 'guest');
  expect((await guest.call('GET projects')).projects.map(({ id }: any) => id)).toEqual(['p_website']);
  expect((await guest.call('GET tasks?project_id=p_roastery')).tasks).toEqual([]);
  expect((await guest.call('GET api/search?type=task&query=chimney')).results).toEqual([]);

  const mara = await signIn(service, 'demo');
  const { tasks } = await mara.call('GET tasks?project_id=p_website');
  const hidden = tasks.find((task: any) => task.hidden.includes('client'));
  expect(await guest.status(`GET tasks/${hidden.id}`)).toBe(404);
  const subtask = await mara.call('POST tasks', { name: 'Below it', task_id: hidden.id });
  expect(await guest.status(`GET tasks/${subtask.id}`)).toBe(404);
  expect((await guest.call(`GET tasks?task_id=${hidden.id}`)).tasks).toEqual([]);
  expect(await guest.status('PUT projects/p_roastery', { name: 'Mine' })).toBe(404);
  const form = new FormData();
  form.append('file', new Blob(['Ten percent']), 'Discounts.txt');
  const [file] = (await mara.call(`POST files?task_id=${hidden.id}`, form)).files;
  await mara.hears('file_added', ({ id }) => id === file.id);
  expect(await guest.status(`GET files/${file.id}`)).toBe(404);
  expect((await guest.call('GET api/search?type=file&query=discounts')).results).toEqual([]);
  expect(guest.heard.some(({ type }) => type === 'file_added')).toBe(false);
  const chat = (await mara.call('GET projects/p_website')).general_discussion;
  const { messages } = await guest.call(`GET messages?chat_id=${chat}&limit=100`);
  expect(messages.length).toBeGreaterThan(40);
  expect(messages.some((message: any) => message.hidden.includes('client'))).toBe(false);
});

test('whoever has left a project reads none of its docs and notifications', async () => {
  const service = await start();
  const [mara, ana] = await Promise.all([signIn(service, 'demo'), signIn(service, 'ana')]);
  const own = await ana.call('POST docs', { project_id: 'p_website', name: 'Prices' });
  const chat = (await mara.call('GET projects/p_website')).general_discussion;
  await mara.call('POST messages', { chat_id: chat, text: '<@m_ana_demo> ready?' });
  const getNews = async () =>
    (await ana.call('GET notifications')).items.filter(({ project }: any) => project?.id === 'p_website');
  expect(await getNews()).not.toEqual([]);
  await mara.call('DELETE members/m_ana_demo?project_id=p_website');
  expect(await getNews()).toEqual([]);
  for (const id of [own.doc_id, 'd_handbook']) expect(await ana.status(`GET docs/${id}`)).toBe(404);
});

test.each([
  ['guest', 'PUT members/m_guest_demo', { role: 'manager' }],
  ['guest', 'POST milestones', { project_id: 'p_website', name: 'Party' }],
  ['guest', 'DELETE tasks/t_photos_demo', undefined],
  ['ana', 'PUT projects/p_website', { name: 'Mine' }],
  ['ana', 'DELETE members/m_guest_demo', undefined],
  ['guest', 'DELETE tasks', { task_ids: ['t_photos_demo'] }],
  ['ana', 'PUT projects/p_website/transfer', { member_id: 'm_ana_demo' }],
  ['ana', 'POST teams/transfer', { member_id: 'm_ana_demo' }],
  ['lea', 'POST projects', { name: 'Books' }],
])("%s's role does not allow %s", async (name, request, body) => {
  const member = await signIn(await start(), name);
  expect(await member.status(request, body)).toBe(403);
});

test('a record may be changed by those to whom it belongs, and by roles that allow it', async () => {
  const service = await start();
  const [ana, guest, lea, mara] = await Promise.all(
    ['ana', 'guest', 'lea', 'demo'].map((name) => signIn(service, name)),
  );
  expect(await ana!.status('PUT projects/p_autumn', { name: 'Winter menu' })).toBe(200);
  const task = await guest!.call('POST tasks', { project_id: 'p_website', name: 'Frames' });
  expect(await guest!.status(`DELETE tasks/${task.id}`)).toBe(200);
  const role = (await mara!.call('GET roles')).find((one: any) => one.name === 'Bookkeeper');
  await mara!.call(`PUT roles/permission/${role.id}`, { permission: 'createProject' });
  expect(await lea!.status('POST projects', { name: 'Books' })).toBe(200);
});

test('each call wants the token that it is made for', async () => {
  const service = await start();
  const mara = await signIn(service, 'demo');
  const status = async (token?: string) =>
    (await send(service.address, 'GET tasks', undefined, token)).status;
  expect(await status(mara.token)).toBe(200);
  expect(await status(mara.master)).toBe(403);
  expect(await status()).toBe(401);
  // One that an earlier run gave out: the app signs the user out and asks for the password again.
  expect(await status(mara.token.slice(0, -1))).toBe(441);
  await send(service.address, 'POST auth/logout', { expire_tokens: [mara.token] });
  expect(await status(mara.token)).toBe(441);
});

test.each([
  ['tfa', 'demo', { has_access: false, reason: 'TFA' }],
  ['google', 'demo', { has_access: false, reason: 'SSO', additional_info: 'google' }],
  [null, 'demo', { has_access: true, token: expect.any(String) }],
  [null, 'stranger', { has_access: false, reason: 'NotJoined' }],
])('a team that asks for %s lets %s in or says why not', async (login_policy, name, answer) => {
  const service = await start();
  const mara = await signIn(service, 'demo');
  await mara.call('PUT teams', { login_policy });
  const apple = { idToken: 'token', email: `${name}@zidorizu.test` };
  const { token } = (await send(service.address, 'POST auth/apple', apple)).body;
  expect((await send(service.address, 'GET teams/access/tidewater', undefined, token)).body).toEqual(answer);
});

test('who was away reads what happened, page by page', async () => {
  const service = await start();
  const mara = await signIn(service, 'demo');
  const from = new Date().toISOString();
  await send(service.address, 'POST test/drop-sockets');
  mara.heard.length = 0;
  for (const name of ['one', 'two', 'three']) await mara.call('POST labels', { name, color: '#112233' });

  const first = await mara.call(`GET users/me/events?from=${from}&limit=3`);
  const labels = (events: any[]) =>
    events.filter(({ type }) => type === 'label_created').map(({ payload }) => payload.name);
  expect(first.hasMore).toBe(true);
  const second = await mara.call(`GET users/me/events?from=${from}&limit=150&offset=3`);
  expect(second.hasMore).toBe(false);
  expect(labels([...first.events, ...second.events])).toEqual(['one', 'two', 'three']);
  // The broken connection comes back by itself.
  await mara.hears('user_online');
});

test('the entries of a batch run as if each were sent alone', async () => {
  const service = await start();
  const [mara, ana] = await Promise.all([signIn(service, 'demo'), signIn(service, 'ana')]);
  const requests = [
    { method: 'put', url: 'tasks/t_photos_demo/assignees', body: { assignees: ['m_jonas_demo'] } },
    { method: 'put', url: 'tasks/nowhere1', body: { name: 'x' } },
    { method: 'post', url: 'tasks/t_launch_demo/complete', body: { completed: true } },
  ];
  await mara!.call('POST batch', { requests });
  const assigned = await ana!.hears('task_edited', ({ id }) => id === 't_photos_demo');
  expect(assigned.payload.assignees).toEqual(['m_mara_demo', 'm_ana_demo', 'm_jonas_demo']);
  await ana!.hears('task_edited', ({ completed }) => completed === true);
});

test('a message with a file and a mention reaches the chat and the person', async () => {
  const service = await start();
  const [mara, ana] = await Promise.all([signIn(service, 'demo'), signIn(service, 'ana')]);
  const { items } = await ana!.call('GET chats');
  const chat = items.find(({ name }: any) => name === 'Saturday shift');

  ana!.socket.emit('message_typing_start', {
    association: 'Chat',
    association_id: chat.id,
    user_id: 'm_ana_demo',
  });
  expect((await mara!.hears('message_typing_start')).payload).toEqual({ user_id: 'm_ana_demo', id: chat.id });

  const form = new FormData();
  form.set('chat_id', chat.id);
  form.set('text', 'true');
  form.set('hidden', '[]');
  form.append('file', new Blob(['Ä'], { type: 'text/plain' }), 'list.txt');
  await ana!.call('POST messages', form);
  const { payload } = await mara!.hears('message_added');
  expect(payload).toMatchObject({
    text: 'true',
    hidden: [],
    chat: chat.id,
    attachments: [{ name: 'list.txt' }],
  });
  expect(payload).not.toHaveProperty('files');
  const download = await fetch(payload.attachments[0].download);
  expect(await download.text()).toBe('Ä');
  // It has the web app's address: as a page it could read the session of whoever opens it.
  expect(download.headers.get('Content-Security-Policy')).toBe('sandbox');
  expect(download.headers.get('X-Content-Type-Options')).toBe('nosniff');

  await ana!.call('POST messages', { chat_id: chat.id, text: 'Ask <@m_mara_demo>' });
  const notified = await mara!.hears('new_notification', ({ action }) => action === 'tag');
  expect(notified).not.toHaveProperty('team_id');
  expect(ana!.heard.some(({ type }) => type === 'message_typing_start')).toBe(false);
});

test('a doc counts as viewed by whoever opens it, not by who only asks for it', async () => {
  const mara = await signIn(await start(), 'demo');
  const getVisit = async () => {
    const { members } = await mara.call('GET docs/d_handbook');
    return members.find(({ id }: any) => id === 'm_mara_demo').last_seen;
  };
  await getVisit();
  expect(await getVisit()).toBeUndefined();
  mara.socket.emit('join_document', { id: 'd_handbook' });
  mara.heard.length = 0;
  mara.socket.emit('ping');
  await mara.hears('pong');
  expect(await getVisit()).toEqual(expect.any(Number));
});

test('a removed message can no longer be read in the notifications about it', async () => {
  const service = await start();
  const [mara, ana] = await Promise.all([signIn(service, 'demo'), signIn(service, 'ana')]);
  const text = 'A secret, <@m_ana_demo>';
  const { data } = await mara.call('POST messages', { task_id: 't_photos_demo', text });
  await ana.hears('new_notification', ({ message }) => message === text);
  await mara.call(`PUT messages/${data.id}`, { text: 'Nothing' }); // she was notified of the first text
  await mara.call(`DELETE messages/${data.id}`);
  await ana.hears('notification_update', ({ message }) => !message.includes('secret'));
  expect(JSON.stringify(await ana.call('GET notifications'))).not.toContain('A secret');
});

test('a removed message is no longer pinned', async () => {
  const service = await start();
  const [mara, ana] = await Promise.all([signIn(service, 'demo'), signIn(service, 'ana')]);
  const { general_discussion, pinned_message } = await ana!.call('GET projects/p_website');
  await mara!.call(`DELETE messages/${pinned_message}`);
  await ana!.hears('chat_edited', (chat) => chat.id === general_discussion && !chat.pinned_message);
  expect(await ana!.call('GET projects/p_website')).toMatchObject({ pinned_message: null, pinned_by: null });
});

test('a removed file is given out only while a copy needs it', async () => {
  const service = await start();
  const [mara, ana] = await Promise.all([signIn(service, 'demo'), signIn(service, 'ana')]);
  const chat = await ana!.call('POST chats', { type: 'direct', member_ids: 'm_mara_demo' });
  const form = new FormData();
  form.set('chat_id', chat.id);
  form.append('file', new Blob(['Ä'], { type: 'text/plain' }), 'list.txt');
  const message = (await ana!.call('POST messages', form)).data;
  const [{ id, url }] = message.attachments;
  const isGivenOut = async () => (await fetch(url)).ok;
  expect(await mara!.call(`GET files/${id}`)).toMatchObject({ name: 'list.txt' });

  const copy = await ana!.call(`POST files/${id}/copy`, { project_id: 'p_website' });
  expect(copy).toEqual({});
  await ana!.call(`DELETE files/${id}`);
  await mara!.hears('file_removed', ({ file_id }) => file_id === id);
  const gone = { id, name: 'list.txt', url: '', uri: '', download: '', thumbnail: '' };
  expect((await mara!.call(`GET messages/${message.id}`)).attachments).toEqual([gone]);
  expect(await isGivenOut()).toBe(true);

  const { files } = await ana!.call('GET files?project_id=p_website&limit=100');
  await ana!.call(`DELETE files/${files.find(({ name }: any) => name === 'list.txt').id}`);
  expect(await isGivenOut()).toBe(false);
});

test('troubles on demand: late, refused, and then right again', async () => {
  const service = await start();
  const mara = await signIn(service, 'demo');
  await send(service.address, 'POST test/disturb', { method: 'put', path: 'labels/{id}', status: 500 });
  const { id } = await mara.call('POST labels', { name: 'New', color: '#112233' });
  expect(await mara.call(`PUT labels/${id}`, { name: 'Newer' })).toMatchObject({ status: 500 });
  expect(await mara.status(`PUT labels/${id}`, { name: 'Newer' })).toBe(200);
});

test('two services side by side know nothing of each other', async () => {
  const [one, two] = await Promise.all([start(), start()]);
  const mara = await signIn(one!, 'demo');
  expect((await send(two!.address, 'GET tasks', undefined, mara.token)).status).toBe(441);
});

test('the links of mails lead whoever was invited, or has forgotten the password, into the app', async () => {
  const service = await start({ appAddress: 'http://the.app' });
  const { address } = service;
  const mara = await signIn(service, 'demo');
  const getLink = async () => (await send(address, 'GET test/mails')).body.mails.at(-1).link as string;
  const fillIn = async (values: Record<string, string>) => {
    const link = new URL(await getLink());
    const body = new URLSearchParams({ ...Object.fromEntries(link.searchParams), ...values });
    return (await fetch(link, { method: 'POST', body })).text();
  };

  await mara.call('POST teams/invite', { invitees: [{ email: 'kim@zidorizu.test', role: 'regular' }] });
  expect(await (await fetch(await getLink())).text()).toContain('Join Tidewater Coffee');
  expect(await fillIn({ name: 'Kim', password: 'Secret#12' })).toContain('http://the.app/#login-token/');
  expect(await fillIn({ name: 'Kim', password: 'Stolen#12' })).toContain('This invitation has expired');
  const logIn = async (password: string) =>
    (await send(address, 'POST auth/signin', { email: 'kim@zidorizu.test', password })).body.team_tokens
      ?.length;
  expect(await logIn('Secret#12')).toBe(1);

  await send(address, 'POST auth/password/forgot', { email: 'kim@zidorizu.test' });
  await fillIn({ password: 'Better#12' });
  expect(await logIn('Better#12')).toBe(1);
});

test('the web app answers to every address that a browser opens', async () => {
  const webRoot = mkdtempSync(path.join(tmpdir(), 'web-'));
  writeFileSync(path.join(webRoot, 'index.html'), 'the app');
  writeFileSync(path.join(webRoot, 'app.js'), 'code');
  const { address } = await start({ webRoot });
  const get = async (place: string, accept: string) => {
    const response = await fetch(`${address}/${place}`, { headers: { accept } });
    return [response.status, response.headers.get('content-type')?.split(';')[0], await response.text()];
  };
  expect(await get('', '*/*')).toEqual([200, 'text/html', 'the app']);
  expect(await get('app.js', '*/*')).toEqual([200, 'text/javascript', 'code']);
  expect(await get('tasks', 'text/html')).toEqual([200, 'text/html', 'the app']);
  expect((await get('tasks', 'application/json'))[0]).toBe(401);
  expect((await get('auth/google', 'text/html'))[2]).toContain('Continue as Mara Lindholm');
  expect((await get('%2e%2e%2fpackage.json', '*/*'))[2]).toBe('the app');
  rmSync(webRoot, { recursive: true });
});
