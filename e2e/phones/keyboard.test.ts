import { Memory } from './phone';
import { openTask, road } from './road';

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

road('what makes a new task stands above the keyboard', async ({ start }) => {
  const phone = await start({ link: 'zidorizu://p_website/task' });
  await phone.press('Add task');
  await phone.type('Name', 'Ask Jonas');
  await phone.press('Create Task');
  await phone.see(/^Ask Jonas/);
});

road('people can be looked for and chosen above the keyboard', async ({ start }) => {
  const phone = await start();
  await openTask(phone);
  await phone.press(/^Assignees/);
  await phone.type('Search by name…', 'Ana');
  await phone.press('Ana Ferreira');
  await phone.press('Done');
  await phone.seeGone('Done');

  const onSide = await start({ isOnSide: true });
  for (const entry of [/^Menu(, |$)/, 'Chat', 'Start a group chat']) await onSide.press(entry);
  await onSide.type('Search by name…', 'Ana');
  await onSide.press('Ana Ferreira');
  await onSide.closeKeyboard();
  await onSide.press('Start Chat');
  await onSide.seeGone('Start Chat');
});

road('on a phone that lies on its side messages and tasks can be written', async ({ start }) => {
  const phone = await start({ isOnSide: true });
  await openTask(phone);
  for (const entry of ['Task menu', 'Edit Task Name']) await phone.press(entry);
  await phone.type('Give it a name...', 'Choose five photos');
  await phone.press('Update');
  await phone.see('Choose five photos');
  await phone.type('Page', 'zidorizu.test/farms');
  await phone.closeKeyboard();
  await phone.press(/^Subtasks/);
  await phone.type('Add a new subtask…', 'Ask Jonas');
  await phone.closeKeyboard();
  await phone.press(/^Comments/);
  await phone.type('Post a comment…', 'From the train');
  await phone.press('Send');
  await phone.see('From the train');
  await phone.closeKeyboard();

  phone.followLink('zidorizu://p_website/discussion');
  await phone.press(/repl(y|ies)/);
  await phone.type('Post a reply…', 'From the bus');
  await phone.press('Send');
  await phone.see('From the bus');
  await phone.press('Close');

  phone.followLink('zidorizu://p_website/task');
  await phone.press('Add task');
  await phone.press('More fields');
  await phone.type('Contact', 'ana@zidorizu.test');
});

road('on a phone that lies on its side the field that has just opened can be seen', async ({ start }) => {
  const phone = await start({ isOnSide: true });
  await phone.press(/^Menu(, |$)/);
  await phone.press('Create a project or a portfolio');
  await phone.press('Create a Project');
  await phone.see('Template');
  await phone.seeAtOnce('Give it a name');

  phone.followLink('zidorizu://p_website/task/t_photos_demo');
  await phone.press('Edit Cost');
  await phone.seeAtOnce('Cost');
});

road('on a phone that lies on its side one can sign in and sign up', async ({ start }) => {
  const phone = await start({ isOnSide: true, memory: new Memory() });
  await phone.type('Work email', 'guest@zidorizu.test');
  await phone.type('Password', 'demo');
  await phone.closeKeyboard();
  await phone.press('Create an account');
  await phone.type('Enter email address', 'zoe@zidorizu.test');
  await phone.press('Get Started');
  await phone.see('Check your email');
});
