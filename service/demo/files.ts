import { projectPeople } from '../access';
import { blank } from '../blank';
import type { Row, Team } from '../world';
import { daysAgo } from './dates';
import type { People } from './people';
import type { Pictures } from './pictures';
import type { Plan } from './projects';
import type { DemoTasks } from './tasks';

type Kept = Pictures['cup'];

export function addFiles(
  team: Team,
  people: People,
  pictures: Pictures,
  { projects }: Plan,
  tasks: DemoTasks,
) {
  const { mara, ana, jonas, guest } = people;
  const { website, roastery, wholesale } = projects;

  const folder = (project: Row, type: 'doc' | 'file', name: string, parent?: Row) => {
    const stack = parent ? [...parent.folder_stack, parent.id] : [];
    const parentId = parent?.id ?? project[`${type}_root_folder`];
    const place = { project_id: project.id, parent_folder: parentId, folder_stack: stack };
    const row = blank.folder({ name, type, ...place, created_by: mara.id, created_at: daysAgo(50) });
    team.folders.set(row.id, row);
    return row;
  };
  const file = (
    { name, size, url }: Kept,
    project: Row,
    by: Row,
    days: number,
    given: { folder?: Row; task?: string } = {},
  ) => {
    const addresses = {
      url,
      download: url,
      original_download: url,
      thumbnail: name.endsWith('.svg') ? url : '',
    };
    const row = blank.file({
      name,
      size,
      ...addresses,
      project: project.id,
      uploader: by.id,
      created_at: daysAgo(days),
      folder: given.folder?.id ?? (given.task ? null : project.file_root_folder),
      folder_stack: given.folder ? [...given.folder.folder_stack, given.folder.id] : [],
      ...(given.task ? { task: given.task } : {}),
    });
    team.files.set(row.id, row);
    return row;
  };

  const photos = folder(website, 'file', 'Photos');
  const shoot = folder(website, 'file', 'Shoot in October', photos);
  file(pictures.layout, website, ana, 6);
  file(pictures.notes, website, mara, 12);
  file(pictures.cup, website, guest, 4, { folder: shoot });
  file(pictures.pumpkin, website, guest, 4, { folder: shoot });
  file(pictures.hall, roastery, jonas, 17);
  file(pictures.offer, roastery, jonas, 9);
  file(pictures.prices, wholesale, jonas, 3);
  file(pictures.cup, website, mara, 3, { task: tasks.photos.id });
  file(pictures.layout, website, ana, 2, { task: tasks.photos.id });
  tasks.photos.banner = pictures.cup.url;

  const doc = (name: string, content: string, given: Record<string, any>) => {
    const project = team.projects.get(given.project);
    const members = project ? projectPeople(team, project) : [mara.id];
    const row = blank.doc({
      name,
      content,
      author: mara.id,
      members: members.map((id) => ({ id, permission: id === guest.id ? 'view' : 'edit' })),
      created_at: daysAgo(20),
      folder: given.parent_doc_id ? null : (project?.doc_root_folder ?? null),
      ...given,
    });
    team.docs.set(row.id, row);
    return row;
  };
  const handbook = doc(
    'How we sound',
    '<h2>How we sound</h2><p>Like the person behind the counter: warm, short, never clever at the guest’s cost.</p>' +
      '<ul><li>We say <b>beans</b>, not product.</li><li>We say what a thing costs.</li></ul>',
    { id: 'd_handbook', project: website.id, multipage: true },
  );
  doc('Words for the shop', '<p>Basket, not cart. Send, not submit.</p>', {
    project: website.id,
    parent_doc_id: handbook.id,
    order: 0,
  });
  doc('Words for the café', '<p>Small, middle, large.</p>', {
    project: website.id,
    parent_doc_id: handbook.id,
    order: 1,
  });
  doc('Launch day, hour by hour', '<p>08:00 Switch over</p><p>09:00 Coffee</p><p>10:00 Newsletter</p>', {
    project: website.id,
    folder: folder(website, 'doc', 'Launch').id,
  });
  doc('Questions for the landlord', '<p>Who pays for the chimney?</p><p>May we roast on Sundays?</p>', {
    project: roastery.id,
    author: jonas.id,
  });
  doc(
    'Ideas from the night bus',
    '<p>A stamp card that never expires.</p><p>Sunday concert in the hall?</p>',
    {
      access_type: 'personal',
    },
  );
  doc('Packing list Gothenburg', '<p>Samples, grinder, good shoes.</p>', { access_type: 'personal' });
  tasks.launchText.documents = [handbook.id];

  const own = { created_by: mara.id };
  const relaunch = blank.favorite_folder({ name: 'Relaunch', order: 2, ...own });
  team.favorite_folders.set(relaunch.id, relaunch);
  for (const favorite of [
    { type: 'personalTasks', order: 0 },
    { type: 'module', project_id: roastery.id, resource_id: 'tasks', order: 1 },
    { type: 'module', project_id: website.id, resource_id: 'milestones', order: 0, folder_id: relaunch.id },
    { type: 'doc', project_id: website.id, resource_id: handbook.id, order: 1, folder_id: relaunch.id },
  ]) {
    const row = blank.favorite({ ...favorite, ...own });
    team.favorites.set(row.id, row);
  }

  return { handbook };
}
