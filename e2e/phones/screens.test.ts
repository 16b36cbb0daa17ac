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
  ['p_website/documents/d_handbook', 'Doc menu'],
  ['p_website/discussion', 'Record a voice message'],
  ['p_website/home', 'Project Outline'],
] as const;

road('phones take what the screens draw', async ({ start }) => {
  const phone = await start();
  for (const [entries, text] of BY_MENU) {
    await phone.press(/^Menu(, |$)/);
    for (const entry of entries) await phone.press(entry);
    await phone.see(text);
    if (phone.shows('Close')) await phone.press('Close');
  }
  for (const [link, text] of BY_LINK) {
    phone.followLink(`zidorizu://${link}`);
    await phone.see(text);
  }
});
