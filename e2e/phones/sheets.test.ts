import { road } from './road';

road(
  'on a phone that lies on its side a sheet shows what ends it, and the field in use',
  async ({ start }) => {
    const phone = await start({ isOnSide: true, link: 'zidorizu://p_website/task' });
    await phone.see('Status menu of In progress');
    await phone.press('Filter');
    await phone.press('Due Date');
    await phone.seeAtOnce('Select');
    await phone.press('Cancel');

    phone.followLink('zidorizu://p_website/home');
    await phone.type('Budget, hours', '40');
  },
);
