import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { createChecklistItems } from '@/domain/checklists/actions';
import { createDoc } from '@/domain/docs/actions';
import { uploadFiles } from '@/domain/files/actions';
import { createFolder } from '@/domain/folders/actions';
import { createMilestone } from '@/domain/milestones/actions';
import { createProject } from '@/domain/projects/actions';
import { createSubteam } from '@/domain/subteams/actions';
import { createTaskGroup } from '@/domain/task_groups/actions';
import { createTask } from '@/domain/tasks/actions';
import { breakConnection, openAs } from '@/frame/test_app';
import { taskSingle } from '@/navigation/layouts';
import type { Id } from '@/store/records';
import type { Row } from '../../service/world';

it('makes nothing twice of which only the answer was lost, even before the app has heard of it', async () => {
  const { world, team } = await openAs('m_mara_demo', () => taskSingle({ taskId: 't_photos_demo' }));
  world.send = () => {}; // what the service tells is late
  const checklist = [...team.checklists.values()].find(({ task_id }) => task_id === 't_photos_demo')!;
  const name = 'Cake';
  const project = 'p_website';
  const cases: [string, create: (order: number) => Promise<unknown>, getAll: () => Row[]][] = [
    ['tasks', () => createTask({ name, task: 't_photos_demo' }), () => [...team.tasks.values()]],
    ['tasks/personal', () => createTask({ name, type: 'personal' }), () => [...team.tasks.values()]],
    ['milestones', () => createMilestone({ name, project }), () => [...team.milestones.values()]],
    ['docs', () => createDoc({ name, project }), () => [...team.docs.values()]],
    ['task_groups', () => createTaskGroup({ name, project }), () => [...team.task_groups.values()]],
    [
      'folders',
      () => createFolder({ name, project_id: project, type: 'doc' }),
      () => [...team.folders.values()],
    ],
    ['subteams', () => createSubteam({ name }), () => [...team.subteams.values()]],
    ['projects', () => createProject({ name }), () => [...team.projects.values()]],
    [
      `checklists/${checklist.id}`,
      (order) => createChecklistItems(checklist.id as Id, [{ name, order }]),
      () => team.checklists.get(checklist.id)!.items,
    ],
  ];
  for (const [path, create, getAll] of cases) {
    const count = () => getAll().filter((one) => one.name === name).length;
    const before = count();
    const expectNew = (amount: number) => expect([path, count() - before]).toEqual([path, amount]);
    breakConnection(`POST /${path}`, false);
    await expect(create(1)).rejects.toThrow();
    expectNew(0);
    breakConnection(`POST /${path}`, true);
    await expect(create(2)).rejects.toThrow();
    expectNew(1);
    await create(3);
    expectNew(1);
    await create(4); // whoever wants another one gets it
    expectNew(2);
  }
});

it('makes nothing while nobody can tell what has been made', async () => {
  const { world, team } = await openAs('m_mara_demo', () => taskSingle({ taskId: 't_photos_demo' }));
  world.send = () => {};
  const create = () => createTask({ name: 'Lights', task: 't_photos_demo' });
  const count = () => [...team.tasks.values()].filter(({ name }) => name === 'Lights').length;
  breakConnection('POST /tasks', true);
  await expect(create()).rejects.toThrow();
  breakConnection('GET /users/me/events', true);
  await expect(create()).rejects.toThrow();
  const tooMany = { method: 'GET', path: 'users/me/events', status: 429 };
  await AjaxService({ method: 'post', url: 'test/disturb', data: tooMany });
  await expect(create()).rejects.toThrow();
  expect(count()).toBe(1);
  await create();
  expect(count()).toBe(1);
});

it('doesn’t take for it what has the same name in another place', async () => {
  const { world, team } = await openAs('m_mara_demo', () => taskSingle({ taskId: 't_photos_demo' }));
  world.send = () => {};
  const create = (task: Id) => createTask({ name: 'Untitled', task });
  const getParents = () =>
    [...team.tasks.values()].filter(({ name }) => name === 'Untitled').map(({ task }) => task);
  breakConnection('POST /tasks', true);
  await expect(create('t_photos_demo')).rejects.toThrow();
  breakConnection('POST /tasks', false);
  await expect(create('t_invoice_demo')).rejects.toThrow();
  await create('t_invoice_demo');
  await create('t_photos_demo');
  expect(getParents()).toEqual(['t_photos_demo', 't_invoice_demo']);
});

it('tells of a failed upload only when the service doesn’t have the file', async () => {
  const { world, team } = await openAs('m_mara_demo', () => taskSingle({ taskId: 't_photos_demo' }));
  world.send = () => {};
  const alerts: string[] = [];
  const unsubscribe = subscribeToAlerts(({ text }) => alerts.push(text));
  // jsdom tells what has gone out only when the answer comes.
  const { send } = XMLHttpRequest.prototype;
  const sending = jest.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(function (
    this: XMLHttpRequest,
    body,
  ) {
    send.call(this, body);
    this.upload.onprogress?.call(this, new ProgressEvent('progress', { loaded: 1, total: 1 }));
  });
  const file = new File(['Flour, salt'], 'recipe.txt', { type: 'text/plain' });
  const upload = () =>
    uploadFiles([{ name: file.name, type: file.type, uri: '', file }], { task: 't_photos_demo' });
  const count = () => [...team.files.values()].filter(({ name }) => name === file.name).length;

  breakConnection('POST /files', true);
  breakConnection('GET /users/me/events', true);
  expect(await upload()).toMatchObject([{ name: 'recipe.txt', task: 't_photos_demo' }]);
  expect([count(), alerts.length]).toEqual([1, 0]);
  breakConnection('POST /files', false);
  expect(await upload()).toBeUndefined();
  expect([count(), alerts.length]).toEqual([1, 1]);
  sending.mockRestore();
  unsubscribe();
});
