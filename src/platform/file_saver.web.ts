import type { FileSaverDoor } from './types';

const TELL_EVERY_MS = 250;

const load = (url: string, tell: (loaded: number, total?: number) => void) =>
  new Promise<XMLHttpRequest>((resolve, reject) => {
    let told = 0;
    const request = new XMLHttpRequest();
    request.open('GET', url);
    request.responseType = 'blob';
    request.onprogress = ({ loaded, total }) => {
      if (Date.now() - told < TELL_EVERY_MS) return;
      told = Date.now();
      tell(loaded, total || undefined);
    };
    request.onload = () => resolve(request);
    request.onerror = () => reject(new Error('Network Error'));
    request.send();
  });

export const fileSaver: FileSaverDoor = {
  async download(url, name, tell) {
    const { status, response } = await load(url, tell);
    return { status, file: { uri: URL.createObjectURL(response), name, type: response.type } };
  },
  remove: async ({ uri }) => URL.revokeObjectURL(uri),
  async share({ uri, name }) {
    const link = Object.assign(document.createElement('a'), { href: uri, download: name });
    link.click();
    return 'saved';
  },
};
