import type { LocalFile } from './types';

export async function readBase64({ uri, file }: Pick<LocalFile, 'uri' | 'file'>): Promise<string> {
  const content = file ?? (await (await fetch(uri)).blob());
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}
