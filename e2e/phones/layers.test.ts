import assert from 'node:assert/strict';
import { actAs } from '../steps';
import { openTask, road, seeMyWork, seeTask } from './road';

road(
  'Back takes away what lies on top, and on the first screen leaves the app',
  async ({ start }) => {
    const phone = await start();
    await openTask(phone);

    await phone.press('Add an attachment');
    await phone.see('Use Camera');
    await phone.goBack();
    await phone.seeGone('Use Camera');
    await seeTask(phone);

    await phone.press('Link a task');
    await phone.seeGone('Copy WEB-1');
    await phone.goBack();
    await seeTask(phone);

    await phone.goBack();
    await seeMyWork(phone);
    await phone.press(/^Menu(, |$)/);
    await phone.see(/switch workspace$/);
    await phone.goBack();
    await phone.seeGone(/switch workspace$/);
    assert.ok(phone.isInFront());
    await phone.goBack();
    assert.ok(!phone.isInFront());
  },
  ['android'],
);

road(
  'a swipe from the edge leaves a screen',
  async ({ start }) => {
    const phone = await start();
    await openTask(phone);
    await phone.goBack();
    await seeMyWork(phone);
  },
  ['ios'],
);

road(
  'what others do while the app is in the back shows when it comes to the front',
  async ({ start, service }) => {
    const phone = await start();
    await phone.see(/^Read the launch text once more/);
    const ana = await actAs(service, 'ana');
    await ana('PUT tasks/t_launch_demo', { name: 'Read it aloud' });
    await phone.see(/^Read it aloud/);
    phone.leave();
    await ana('PUT tasks/t_launch_demo', { name: 'Sing it' });
    phone.comeBack();
    await phone.see(/^Sing it/);
  },
);

road('without a network the app says so, and goes on once there is one', async ({ start, service }) => {
  const phone = await start();
  await phone.see(/^Read the launch text once more/);
  phone.setNetwork(false);
  await phone.see('Network error.');
  const ana = await actAs(service, 'ana');
  await ana('PUT tasks/t_launch_demo', { name: 'Read it aloud' });
  phone.setNetwork(true);
  await phone.see(/^Read it aloud/);
  assert.ok(!phone.shows('Network error.'));
});
