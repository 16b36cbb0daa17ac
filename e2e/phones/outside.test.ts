import { actAs } from '../steps';
import { Memory, type Push } from './phone';
import { enterTeam, road, seeMyWork, seeTask } from './road';

// What comes to the app from outside: links, push messages and what other apps share.

const TASK_LINK = 'zidorizu://p_website/task/t_photos_demo';

road('a link leads to what it names, whether or not the app runs', async ({ start }) => {
  const phone = await start({ link: TASK_LINK });
  await seeTask(phone);
  phone.followLink('zidorizu://p_website/task/t_launch_demo');
  await phone.see('Copy WEB-2');
});

const push: Push = {
  title: 'New task',
  body: 'Ana has assigned a task to you',
  record: {
    id: 'n1',
    type: 'task',
    action: 'assign',
    project: 'p_website',
    association: { id: 't_photos_demo', project: 'p_website' },
  },
};

road('a push message whose tap starts the app leads to what it is about', async ({ start }) => {
  await seeTask(await start({ push }));
});

road('a push message that is tapped while the app runs leads there too', async ({ start }) => {
  const phone = await start();
  await seeMyWork(phone);
  phone.tapPush(push);
  await seeTask(phone);
});

road(
  'the icon of an iPhone counts what is unread',
  async ({ start }) => {
    const phone = await start();
    await phone.waitFor('It counts nothing', () => phone.readBadge() > 0);
  },
  ['ios'],
);

road('shared files go to a task under their own names', async ({ start, service }) => {
  const phone = await start();
  await seeMyWork(phone);
  const { files } = phone.memory;
  const picture = files.add('Cherries [ripe] 50%.jpg', 'image/jpeg', 'red');
  phone.share({ file: picture }, { file: files.add('Prices.txt', 'text/plain', 'beans 12') });
  await phone.press('Into a project');
  await phone.press('Website relaunch');
  await phone.press('Project Tasks');
  await phone.press(/Choose photos/);

  const mara = await actAs(service, 'demo');
  const read = async (wanted: string) => {
    const { files: all } = await mara('GET files?task_id=t_photos_demo');
    const file = all.find(({ name }: any) => name === wanted);
    return file && (await fetch(file.url)).text();
  };
  const expect = (name: string, content: string) =>
    phone.waitFor(`${name} has not arrived`, async () => (await read(name)) === content);
  await expect('Cherries [ripe] 50%.jpg', 'red');
  await expect('Prices.txt', 'beans 12');
});

road('a shared text waits until somebody has signed in, and goes to a chat', async ({ start, service }) => {
  const text = 'Look at https://example.com/beans.jpg'; // no picture, though it ends like one
  const phone = await start({ memory: new Memory(), shares: [{ text }] });
  await enterTeam(phone);
  await phone.see('Share in');
  await phone.press(/^Ana Ferreira/);
  const ana = await actAs(service, 'ana');
  const { items } = await ana('GET chats');
  const ids = items.map(({ id }: any) => id).join();
  await phone.waitFor('The text has not arrived', async () =>
    JSON.stringify(await ana(`GET messages/last?chat_ids=${ids}`)).includes(text),
  );
});
