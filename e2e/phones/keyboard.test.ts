import { road } from './road';

road('the field in use stays above the keyboard, and beneath it one tap is enough', async ({ start }) => {
  const phone = await start({ link: 'zidorizu://p_website/task' });
  await phone.press('Add task');
  await phone.press('More fields');
  await phone.closeKeyboard();
  await phone.type('Contact', 'ana@zidorizu.test');
  await phone.press('Close');

  await phone.press('Search');
  await phone.type('Search tasks…', 'farms');
  await phone.press(/^A map of the farms/);
  await phone.see('Copy WEB-5');
});
