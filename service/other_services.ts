import { Page } from './call';
import type { World } from './world';

// Services beside the team's own that the app leads to. They know nothing of accounts and tokens.

const GIFS = /\.(gif|svg)$/;

/** The demo's pictures in the shape in which the GIF service answers; it writes sizes as text. */
function findGifs(world: World, address: string, words = '') {
  return [...world.uploads.keys()]
    .filter((path) => GIFS.test(path) && decodeURIComponent(path).toLowerCase().includes(words.toLowerCase()))
    .map((path, index) => ({
      id: path,
      images: {
        downsized: {
          url: `${address}/uploads/${path}?cid=demo&ct=g`,
          width: '480',
          height: String([360, 270, 480][index % 3]),
        },
      },
    }));
}

const MEETING = `<!doctype html><meta name="viewport" content="width=device-width"><title>Meeting</title>
<style>body{font:16px/1.5 system-ui;display:grid;place-items:center;height:90vh;color:#27444f}</style>
<h1>The meeting is open</h1>`;

/** What another service would answer, or nothing for a path of the team's own. */
export function answerAsOther(world: World, url: string, address: string): unknown {
  const { pathname, searchParams } = new URL(url, address);
  if (pathname.startsWith('/meeting/')) return new Page(MEETING);
  if (pathname === '/v1/gifs/trending') return { data: findGifs(world, address) };
  if (pathname === '/v1/gifs/search') return { data: findGifs(world, address, searchParams.get('q') ?? '') };
  return undefined;
}
