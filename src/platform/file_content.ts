import { File } from 'expo-file-system';
import type { LocalFile } from './types';

/** The whole file as base64 text. */
export const readBase64 = ({ uri }: Pick<LocalFile, 'uri' | 'file'>): Promise<string> =>
  new File(uri).base64();
