const IMAGES = ['jpg', 'jpeg', 'png', 'gif', 'webp'];
const VIDEOS = ['ogg', 'h264', 'webm', 'vp9', 'hls', 'avi', 'mpeg', 'ogv', 'mp4', '3gp', '3gp2'];
const SOUNDS = ['mp3', 'wav', 'm4a', 'aac', 'mid', 'midi', 'oga', 'weba'];

/** In lower case, also of an address with a query. A name without a point counts as a whole. */
export function getFileExtension(nameOrAddress: string | null | undefined): string {
  const [ending = ''] = /[^./\\]*$/.exec(nameOrAddress ?? '') ?? [];
  return ending.toLowerCase().replace(/[#?].*$/s, '');
}

export const isFileImage = (nameOrAddress: string | null | undefined): boolean =>
  IMAGES.includes(getFileExtension(nameOrAddress));

export function getFileMediaType(nameOrAddress: string | null | undefined): 'image' | 'video' | undefined {
  if (isFileImage(nameOrAddress)) return 'image';
  return VIDEOS.includes(getFileExtension(nameOrAddress)) ? 'video' : undefined;
}

export const isAudio = (extension: string): boolean => SOUNDS.includes(extension);

/** Something to play. */
export const isMedia = (extension: string): boolean => VIDEOS.includes(extension) || isAudio(extension);

const UNITS = ['B', 'kB', 'MB', 'GB', 'TB'];

/** "1.5 kB" */
export function convertBytesToHumanReadable(bytes: number): string {
  const power = Math.floor(Math.log(Math.max(bytes, 1)) / Math.log(1024));
  const unit = Math.min(power, UNITS.length - 1);
  return `${Number((bytes / 1024 ** unit).toFixed(2))} ${UNITS[unit]}`;
}
