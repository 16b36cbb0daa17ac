import { readFileSync } from 'node:fs';
import path from 'node:path';
import { projectPeople } from '../access';
import { blank } from '../blank';
import { keepFileAt } from '../call';
import type { Team, World } from '../world';
import { daysAgo } from './dates';
import type { People } from './people';
import type { Plan } from './projects';

/** What a file's own screen has to show: a photo, a clip, and a document of another provider. */
export function addMedia(world: World, team: Team, { ana, jonas }: People, { projects }: Plan): void {
  const { wholesale } = projects;
  const keep = (id: string, name: string, type: string, source: string) => {
    const bytes = readFileSync(path.join(__dirname, source));
    const url = keepFileAt(world, name, type, bytes);
    const file = blank.file({
      id,
      name,
      size: bytes.length,
      url,
      download: url,
      original_download: url,
      thumbnail: type.startsWith('image/') ? url : '',
      project: wholesale.id,
      folder: wholesale.file_root_folder,
      uploader: jonas.id,
      created_at: daysAgo(5),
    });
    team.files.set(file.id, file);
  };
  keep('f_cherries_demo', 'Cherries from lot 15.jpg', 'image/jpeg', 'cherries.jpg');
  keep('f_clip_demo', 'Espresso.webm', 'video/webm', 'espresso.webm');

  const doc = blank.doc({
    id: 'd_outside_demo',
    name: 'Orders of the winter',
    type: 'google',
    subtype: 'spreadsheet',
    external_id: 'demo-orders',
    project: wholesale.id,
    folder: wholesale.doc_root_folder,
    author: ana.id,
    members: projectPeople(team, wholesale).map((id) => ({ id, permission: 'edit' })),
    created_at: daysAgo(8),
  });
  team.docs.set(doc.id, doc);
}
