import assert from 'node:assert/strict';
import { actAs } from '../steps';
import { Memory, type Phone } from './phone';
import { enterTeam, openTask, road, type Service } from './road';

/** What the service holds at the task: names, each with its content. */
async function readAttachments(service: Service): Promise<Map<string, string>> {
  const mara = await actAs(service, 'demo');
  const { files } = await mara('GET files?task_id=t_photos_demo');
  const read = async ({ name, url }: { name: string; url: string }) =>
    [name, await (await fetch(url)).text()] as const;
  return new Map(await Promise.all(files.map(read)));
}

async function attach(phone: Phone, from: string, name: RegExp) {
  await phone.press('Add an attachment');
  await phone.press(from);
  await phone.seeGone(from);
  await phone.see(name);
}

road(
  'files of the camera, the gallery and the phone arrive under their names',
  async ({ start, service }) => {
    const phone = await start();
    const { files } = phone.memory;
    phone.answers.camera = files.add('IMG_0007.jpg', 'image/jpeg', 'a cup');
    // The system makes a JPEG of it, but tells the name that it has in the gallery.
    phone.answers.gallery = [files.add('IMG_0008.HEIC', 'image/jpeg', 'a plate')];
    phone.answers.documents = [files.add('Übersicht "Mai".pdf', 'application/pdf', 'twelve sacks')];
    await openTask(phone);
    await attach(phone, 'Use Camera', /IMG_0007/);
    await attach(phone, 'Photo or Video', /IMG_0008/);
    await attach(phone, 'Other files', /Übersicht/);

    const attachments = await readAttachments(service);
    assert.equal(attachments.get('IMG_0007.jpg'), 'a cup');
    assert.equal(attachments.get('IMG_0008.jpg'), 'a plate');
    assert.equal(attachments.get('Übersicht "Mai".pdf'), 'twelve sacks');

    await phone.press(/IMG_0007/);
    await phone.press('File menu');
    await phone.press('Save Image');
    await phone.see('Image saved to your gallery.');
    assert.deepEqual(phone.given, ['gallery: IMG_0007.jpg']);
  },
);

road('a file is looked at, saved and handed to other apps', async ({ start, isAndroid }) => {
  const phone = await start();
  const { files } = phone.memory;
  const name = 'Prices & more 50% #1?.pdf';
  phone.answers.documents = [files.add(name, 'application/pdf', 'beans 12')];
  await openTask(phone);
  await attach(phone, 'Other files', /^Prices/);
  await phone.press(/^Prices/);
  await phone.press('Preview');
  const kept = name.replace('?', '_');
  const expectGiven = (text: string) => phone.waitFor(`Not given: ${text}`, () => phone.given.includes(text));
  await expectGiven(`viewer: ${kept}`);

  await phone.press('File menu');
  if (isAndroid) {
    await phone.press('Save File');
    await phone.see('File saved in the Downloads folder.');
    await expectGiven(`Download: ${kept}`);
    await phone.press('File menu');
  }
  await phone.press(isAndroid ? 'Open in...' : 'Save or Open in...');
  await expectGiven(`share sheet: ${kept}`);
});

road(
  'what the camera took is not lost when Android ends the app behind it',
  async ({ start }) => {
    const memory = new Memory();
    const lostPicture = memory.files.add('IMG_0009.jpg', 'image/jpeg', 'a jug');
    const phone = await start({ memory, lostPicture });
    await enterTeam(phone);
    await phone.see('Share in');
  },
  ['android'],
);
