import type { System } from './bundle';
import type { Screen } from './layout';
import type { Network } from './network';
import type { Places } from './places';

export interface PhoneFile {
  uri: string;
  name: string;
  type: string;
  size: number;
}

/** Some modules name files by their paths, others by their addresses. */
export const toPath = (file: string) =>
  file.startsWith('file:') ? decodeURIComponent(new URL(file).pathname) : file;

export class Files {
  private contents = new Map<string, Buffer>();

  /** A file outside the app, for the system's pickers and for shares. */
  add(name: string, type: string, content: string): PhoneFile {
    const uri = `file:///outside/${crypto.randomUUID()}/${encodeURIComponent(name)}`;
    this.write(uri, Buffer.from(content));
    return { uri, name, type, size: Buffer.byteLength(content) };
  }
  write = (file: string, content: Buffer) => void this.contents.set(toPath(file), content);
  read(file: string): Buffer {
    const content = this.contents.get(toPath(file));
    if (!content) throw new Error(`There is no file ${file}`);
    return content;
  }
  /** also a folder with all that is in it */
  remove(file: string) {
    const gone = toPath(file);
    for (const path of this.contents.keys())
      if (path === gone || path.startsWith(`${gone}/`)) this.contents.delete(path);
  }
}

/** What a phone keeps while the app doesn't run. */
export class Memory {
  readonly secure = new Map<string, string>();
  readonly storage = new Map<string, string>();
  readonly files = new Files();
}

/** What the user answers in the system's own screens. What isn't there is a "Cancel". */
export interface Answers {
  camera?: PhoneFile;
  gallery?: PhoneFile[];
  documents?: PhoneFile[];
  date?: Date;
  appleAccount?: { email?: string; givenName?: string; familyName?: string };
}

/** What another app shares into this one. */
export type Share = { text: string } | { file: PhoneFile };

export interface Push {
  title: string;
  body: string;
  /** the notification's record, as the service sends it */
  record: object;
}

/** What the native modules know and do. */
export interface Native {
  system: System;
  isAndroid: boolean;
  memory: Memory;
  screen: Screen;
  places: Places;
  network: Network;
  answers: Answers;
  /** what other apps were given, newest last: "viewer: Prices.pdf" */
  given: string[];
  giveFile: (app: string, file: string) => void;
  startLink: string | null;
  shares: readonly Share[];
  /** taken by the camera for which Android has ended the app */
  lostPicture?: PhoneFile;
  tappedPush: Push | null;
  badge: number;
  /** sends an event to the app */
  tell: (event: string, data: unknown) => void;
  later: (run: () => void) => void;
  isInFront: boolean;
  /** to another app, or back */
  setInFront: (isInFront: boolean) => void;
}
