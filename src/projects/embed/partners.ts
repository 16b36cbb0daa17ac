import { config } from '@/core/config';

// Some services don't let their usual pages stand inside others: what a user copies there leads to a page that may.

/** A service whose links are turned into addresses to embed. */
export interface EmbedPartnerRule {
  id: string;
  title: string;
  /** what its links look like; what it catches goes to `rewrite` */
  pattern: RegExp;
  rewrite: (caught: string[], link: string) => string;
}

const { miro, drive, figma, box, airtable, twitch, twitchPlayer, dropbox } = config.EMBED_HOSTS;

/** The link of a service starts with its host, dots included. */
const onHost = (host: string, path: string) => new RegExp(`^https://${host.replaceAll('.', '\\.')}${path}`);

/** In their order: the first that fits a link counts. */
export const EMBED_PARTNER_RULES: readonly EmbedPartnerRule[] = [
  {
    id: 'miro',
    title: 'Miro Board',
    pattern: onHost(miro, '/app/board/(.+)'),
    rewrite: ([board]) => `https://${miro}/app/live-embed/${board}`,
  },
  {
    id: 'gdriveFolder',
    title: 'GDrive Folder',
    pattern: onHost(drive, '/drive(?:/.+)?/folders/([^?]+)(?:\\?.*)?$'),
    rewrite: ([folder]) => `https://${drive}/embeddedfolderview?id=${folder}#grid`,
  },
  {
    id: 'figma',
    title: 'Figma Prototype',
    pattern: onHost(figma, '/file/.+'),
    rewrite: (_caught, link) => `https://${figma}/embed?embed_host=share&url=${decodeURIComponent(link)}`,
  },
  {
    id: 'boxFolder',
    title: 'Box Folder',
    pattern: onHost(box, '/folder/.+?\\?s=(.+)'),
    rewrite: ([share]) => `https://${box}/embed/s/${share}`,
  },
  {
    id: 'boxFile',
    title: 'Box File',
    pattern: onHost(box, '/file/.+?\\?s=(.+)'),
    rewrite: ([share]) => `https://${box}/embed/s/${share}`,
  },
  {
    id: 'airtable',
    title: 'Airtable',
    pattern: onHost(airtable, '/(.+)'),
    rewrite: ([view]) => `https://${airtable}/embed/${view}?backgroundColor=green&viewControls=on`,
  },
  {
    id: 'twitch',
    title: 'Twitch Channel',
    pattern: onHost(twitch, '/(.+)'),
    // The web app puts its own host in.
    rewrite: ([channel]) => `https://${twitchPlayer}/?channel=${channel}&parent=$HOSTNAME$`,
  },
  {
    id: 'dropbox',
    title: 'Dropbox File',
    pattern: onHost(dropbox, '/(.+?)\\?.*$'),
    rewrite: ([file]) => `https://${dropbox}/${file}?raw=1`,
  },
];

export const matchPartner = (text?: string | null): EmbedPartnerRule | undefined =>
  text ? EMBED_PARTNER_RULES.find(({ pattern }) => pattern.test(text)) : undefined;

const WEB = '^(?:https?://)?';

/** Videos and sounds: their links, which name the clip, and the address of its player. */
const PLAYERS: readonly [links: RegExp, getPlayer: (...clip: string[]) => string][] = [
  [
    new RegExp(
      `${WEB}(?:(?:www|m)\\.)?(?:youtu\\.be/|youtube\\.com/(?:watch\\?(?:.*&)?v=|shorts/|live/))([\\w-]+)`,
    ),
    (id) => `https://www.youtube.com/embed/${id}`,
  ],
  [
    new RegExp(`${WEB}(?:(?:www|player)\\.)?vimeo\\.com/(?:[\\w-]+/)*?(\\d+)`),
    (id) => `https://player.vimeo.com/video/${id}`,
  ],
  [
    new RegExp(`${WEB}(?:dai\\.ly/|(?:www\\.)?dailymotion\\.com/(?:embed/)?video/)([a-zA-Z0-9]+)`),
    (id) => `https://www.dailymotion.com/embed/video/${id}`,
  ],
  [
    /^(?:(?:https?:\/\/)?open\.spotify\.com\/|spotify:)(album|artist|episode|playlist|show|track)[/:](\w+)/,
    (kind, id) => `https://open.spotify.com/embed/${kind}/${id}`,
  ],
  [new RegExp(`${WEB}(?:www\\.)?loom\\.com/share/([0-9a-f]+)`), (id) => `https://www.loom.com/embed/${id}`],
  [
    new RegExp(`${WEB}[\\w-]+\\.(?:wistia\\.com|wi\\.st)/(?:medias|embed)/(\\w+)`),
    (id) => `https://fast.wistia.net/embed/iframe/${id}`,
  ],
  [
    new RegExp(`${WEB}(?:www\\.)?edpuzzle\\.com/media/(\\w+)`),
    (id) => `https://edpuzzle.com/embed/media/${id}`,
  ],
];

/** The address of the player for a link to a video or a sound. */
export function getPlayerAddress(link: string): string | undefined {
  for (const [links, getPlayer] of PLAYERS) {
    const found = links.exec(link);
    if (found) return getPlayer(...found.slice(1));
  }
  return undefined;
}
