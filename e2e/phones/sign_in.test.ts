import assert from 'node:assert/strict';
import { Memory } from './phone';
import { logIn, road, seeMyWork } from './road';

road('whoever signs in stays signed in', async ({ start }) => {
  const memory = new Memory();
  const phone = await start({ memory });
  await logIn(phone, 'guest@zidorizu.test');
  await seeMyWork(phone);
  phone.end();
  await seeMyWork(await start({ memory }));
});

const APPLE = 'Sign in with Apple';

road('an iPhone signs in with its Apple account', async ({ start, isAndroid }) => {
  const phone = await start({ memory: new Memory() });
  await phone.see('Login');
  assert.equal(phone.shows(APPLE), !isAndroid);
  if (isAndroid) return;

  await phone.press(APPLE); // and "Cancel"
  phone.answers.appleAccount = { email: 'guest@zidorizu.test' };
  await phone.press(APPLE);
  await seeMyWork(phone);
});

road(
  'a new Apple account goes on to its first workspace',
  async ({ start }) => {
    const phone = await start({ memory: new Memory() });
    phone.answers.appleAccount = { email: 'nora@zidorizu.test', givenName: 'Nora', familyName: 'Berg' };
    await phone.press(APPLE);
    await phone.type('Workspace name', 'Berg & Co');
    await phone.press('Create workspace');
    await phone.see('Create Project');
  },
  ['ios'],
);
