import assert from 'node:assert/strict';
import { actAs } from '../steps';
import { openTask, road } from './road';

road("a due date comes from the system's own picker", async ({ start, service, isAndroid }) => {
  const phone = await start();
  const date = new Date('2026-03-20T15:00:00Z');
  phone.answers.date = date;
  await openTask(phone);
  await phone.press('Due Date');
  if (!isAndroid) {
    await phone.turnWheels(date);
    await phone.press('Confirm');
  }
  const mara = await actAs(service, 'demo');
  await phone.waitFor('The date has not arrived', async () => {
    const task = await mara('GET tasks/t_photos_demo');
    return task.due_date === date.toISOString();
  });
});

road('a voice message is recorded, sent and played', async ({ start, service }) => {
  const phone = await start();
  await openTask(phone);
  await phone.press('Comments');
  await phone.press('Record a voice message');
  await phone.see('Stop recording');
  await phone.press('Send');
  await phone.press('Play');
  await phone.see('Pause');

  const mara = await actAs(service, 'demo');
  const { messages } = await mara('GET messages?task_id=t_photos_demo');
  const voice = messages.find(({ type }: any) => type === 'audio');
  assert.equal(await (await fetch(voice.attachments[0].url)).text(), 'a voice');
});
