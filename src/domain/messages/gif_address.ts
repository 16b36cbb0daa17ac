import type { FoundGif } from '@/api/gifs';

// A GIF message is an address with the sizes to draw it in as its query.

export interface GifChoice extends FoundGif {
  smallwidth: number;
  smallheight: number;
}

const MAX_WIDTH = 325;
const MAX_HEIGHT = 250;

/** Fits the GIF into a message, and into a column of the picker. */
export function sizeGif({ url, width: fullWidth, height: fullHeight }: FoundGif, smallMaxWidth: number) {
  const ratio = fullWidth / fullHeight;
  let width = Math.min(fullWidth, MAX_WIDTH);
  let height = width / ratio;
  if (height > MAX_HEIGHT) {
    height = MAX_HEIGHT;
    width = MAX_HEIGHT * ratio;
  }
  const smallwidth = Math.min(width, smallMaxWidth);
  return { url, width, height, smallwidth, smallheight: smallwidth / ratio };
}

const SIZES = ['width', 'height', 'smallwidth', 'smallheight'] as const;

/** The GIF's own query only counts who looks at it. */
export const writeGifAddress = (gif: GifChoice): string =>
  `${gif.url.split('?')[0]}?${SIZES.map((name) => `${name}=${gif[name]}`).join('&')}`;

/** Older messages have a query of the GIF's own before that with the sizes. */
export function readGifAddress(address: string, size: '' | 'small' = 'small') {
  const read = (name: string) => Number(new RegExp(`[?&]${size}${name}=([^?&]*)`).exec(address)?.[1] ?? NaN);
  return { url: address.split('?')[0]!, width: read('width'), height: read('height') };
}
