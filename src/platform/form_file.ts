import type { LocalFile } from './types';

/** Adds a file to a form; the phone reads it from its address while sending. */
export function appendFile(form: FormData, field: string, { uri, name, type }: LocalFile): void {
  form.append(field, { uri, name, type } as unknown as Blob);
}
