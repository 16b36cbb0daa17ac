import type { Phone } from './phone';
import { road } from './road';

const BY_MENU: [entries: (string | RegExp)[], text: string | RegExp][] = [
  [['Overview'], 'Overview, choose a portfolio'],
  [['All Tasks'], /^Answer the supplier about the grinder/],
  [['Calendar'], 'Next week'],
  [['Search'], 'Search anything...'],
  [[/^Notifications/], 'Mark as read'],
  [[/switch workspace$/, 'Profile Settings'], 'Change your picture'],
  [['Workspace Settings'], 'Change the logo'], // the menu has stayed at its other side
  [['Notification Settings'], /^Daily Digest Emails/],
];

const BY_LINK = [
  ['p_website/task', 'Status menu of In progress'],
  ['p_website/roadmap', 'Create a milestone'],
  ['p_website/files', 'Add files or a folder'],
  ['p_website/documents', 'Create a doc or a folder'],
  ['p_website/documents/d_handbook', /3 Pages$/],
  ['p_website/discussion', 'Record a voice message'],
  ['p_website/home', 'Project Outline'],
] as const;

async function followLinks(phone: Phone) {
  for (const [link, text] of BY_LINK) {
    phone.followLink(`zidorizu://${link}`);
    await phone.see(text);
    await phone.checkRoom();
  }
}

road('phones take what the screens draw', async ({ start }) => {
  const phone = await start();
  for (const [entries, text] of BY_MENU) {
    await phone.press(/^Menu(, |$)/);
    for (const entry of entries) await phone.press(entry);
    await phone.see(text);
    await phone.checkRoom();
    if (phone.shows('Close')) await phone.press('Close');
  }
  await followLinks(phone);
});

road('on a phone that lies on its side no button is covered', async ({ start }) => {
  const phone = await start({ isOnSide: true });
  await phone.press(/^Menu(, |$)/);
  await phone.checkRoom();
  await followLinks(phone);
});

road('what stands at the lower edge of a screen can be tapped', async ({ start }) => {
  const phone = await start();
  for (const entry of [/^Menu(, |$)/, 'Create a project or a portfolio', 'Create a Project'])
    await phone.press(entry);
  for (const entry of [/^Invite Team Members/, 'Ana Ferreira', 'Send Invites']) await phone.press(entry);
  await phone.see('Create Project');
  phone.followLink('zidorizu://p_website/roadmap');
  await phone.press(/^Design/);
  await phone.press('Add a new task…');
});
