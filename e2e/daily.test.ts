import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { openApp } from './browser';
import { actAs, enterTeam, openProject, openTask } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

test('change a task while a colleague changes it too', async () => {
  const { page, service } = app;
  const ana = await actAs(service, 'ana');
  const { id } = await ana('GET tasks/ROA-1');
  await enterTeam(page);
  await page.getByRole('button', { name: 'Answer the supplier about the grinder' }).waitFor();
  await openProject(page, 'New roastery');
  await openTask(page, 'Answer the supplier about the grinder');

  await page.getByRole('button', { name: 'Task menu' }).click();
  await page.getByRole('button', { name: 'Edit Task Name' }).click();
  await page.getByPlaceholder('Give it a name...').fill('Order the grinder');
  await ana(`PUT tasks/${id}`, { description: 'They want an answer by Friday.' });
  await page.getByRole('button', { name: 'Update' }).click();
  await page.getByRole('heading', { name: 'Order the grinder' }).waitFor();
  await page.getByText('They want an answer by Friday.').waitFor();

  await page.getByRole('button', { name: /^Due Date/ }).click();
  await page.getByLabel('Date and time').fill('2031-05-09T12:00');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('button', { name: 'Due Date 9 May, 2031 at 12:00' }).waitFor();

  // Ana assigns herself while the list of people is open.
  await page.getByRole('button', { name: 'Assignees' }).click();
  await page.getByRole('option', { name: 'Jonas Weber' }).click();
  await ana(`PUT tasks/${id}/assignees`, { assignees: ['m_ana_demo'] });
  await page.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: /^Assignees.*Ana Ferreira.*Jonas Weber/ }).waitFor();

  await page.getByRole('button', { name: 'Status To do' }).click();
  await page.getByRole('button', { name: 'To do', exact: true }).click();
  await page.getByRole('button', { name: 'In progress' }).click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('button', { name: 'Status In progress' }).waitFor();

  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Order the grinder' }).waitFor();
  const { name, due_date, assignees, description } = await ana(`GET tasks/${id}`);
  assert.deepEqual(
    { name, due_date, description, assignees: assignees.sort() },
    {
      name: 'Order the grinder',
      due_date: '2031-05-09T12:00:00.000Z',
      description: 'They want an answer by Friday.',
      assignees: ['m_ana_demo', 'm_jonas_demo', 'm_mara_demo'],
    },
  );
});
