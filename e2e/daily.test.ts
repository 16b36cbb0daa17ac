import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, openMenu, openProject, openTask, reload, seeMyWork } from './steps';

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
  await page.getByRole('checkbox', { name: 'Jonas Weber' }).click();
  await ana(`PUT tasks/${id}/assignees`, { assignees: ['m_ana_demo'] });
  await page.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: /^Assignees.*Ana Ferreira.*Jonas Weber/ }).waitFor();

  await page.getByRole('button', { name: 'Status To do' }).click();
  await page.getByRole('button', { name: /^Select a status/ }).click();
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

test('Back leads up step by step, and a reload to the start', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await openProject(page, 'Wholesale');
  await openTask(page, 'Call the café at the old pier');
  await page.goBack();
  await openTask(page, 'Price list for next year');
  await page.goBack();
  await page.getByRole('button', { name: 'Price list for next year' }).waitFor();
  await page.goBack();
  await page.getByRole('button', { name: /^Overview, / }).waitFor();

  await openProject(page, 'Wholesale');
  await openTask(page, 'Price list for next year');
  await page.reload();
  await seeMyWork(page);
  await page.getByRole('button', { name: 'Book the train to Gothenburg' }).waitFor();
});

test('lose the connection for a while, and nothing else', async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  await enterTeam(page);
  await openProject(page, 'Website relaunch');
  await openTask(page, 'Sketch the checkout in three steps');
  const description = page.getByRole('textbox', { name: 'Description' });
  await description.fill('Start with the address.');

  await page.context().setOffline(true);
  await page.getByText('Network error.').waitFor();
  await ana('PUT tasks/WEB-3', { name: 'Sketch the checkout on paper' });
  await page.context().setOffline(false);
  await page.getByRole('heading', { name: 'Sketch the checkout on paper' }).waitFor();
  assert.equal(await description.inputValue(), 'Start with the address.');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByText('Start with the address.').waitFor();
  await reload(page);
  await openProject(page, 'Website relaunch');
  await openTask(page, 'Sketch the checkout on paper');
  await page.getByText('Start with the address.').waitFor();
});

test('see what the service refuses, and try again', async () => {
  const page = await app.newPage();
  const refusal = { method: 'PUT', path: 'tasks/{id}', status: 500, message: 'The counter is closed' };
  await enterTeam(page);
  await openProject(page, 'Autumn menu');
  await openTask(page, 'Cost of each drink');

  await disturb(app.service, refusal);
  await page.getByRole('button', { name: 'Remove due date' }).click();
  await page.getByText('The counter is closed').click();
  await page.getByRole('button', { name: 'Remove due date' }).waitFor();

  await disturb(app.service, refusal);
  await page.getByRole('button', { name: 'Task menu' }).click();
  await page.getByRole('button', { name: 'Edit Task Name' }).click();
  await page.getByPlaceholder('Give it a name...').fill('Price of each drink');
  await page.getByRole('button', { name: 'Update' }).click();
  await page.getByText('The counter is closed').click();
  await page.getByRole('button', { name: 'Update' }).click();
  await page.getByRole('heading', { name: 'Price of each drink' }).waitFor();
});

test('a guest sees and does only what a guest may', async () => {
  const page = await app.newPage();
  const isThere = async (name: string) => (await page.getByRole('button', { name }).count()) > 0;
  await enterTeam(page, 'guest');
  await openMenu(page);
  const project = page.getByRole('button', { name: 'Website relaunch' });
  await project.waitFor();
  assert.equal(await isThere('New roastery'), false);

  await project.click();
  await page.getByRole('button', { name: 'Set up the shop for the first hundred orders' }).waitFor();
  assert.equal(await isThere('Payment by invoice for cafés'), false); // hidden from guests
  await openTask(page, 'Subscriptions with a pause button');
  assert.equal(await isThere('Visibility'), false);
  await page.getByRole('button', { name: 'Task menu' }).click();
  await page.getByRole('button', { name: 'Copy URL' }).waitFor();
  assert.equal(await isThere('Remove'), false);
});
