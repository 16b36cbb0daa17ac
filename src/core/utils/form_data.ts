import { appendFile } from '@/platform/form_file';
import type { LocalFile } from '@/platform/types';

/**
 * A multipart body with one part for each set field. Lists and records travel as JSON text, null as "null";
 * several files under one field become several parts of that name.
 */
export function convertToFormData(fields: object): FormData {
  const form = new FormData();
  for (const [field, value] of Object.entries(fields)) {
    if (value === undefined) continue;
    const files = Array.isArray(value) ? value : [value];
    if (files.length > 0 && files.every(isLocalFile)) files.forEach((file) => appendFile(form, field, file));
    else form.append(field, toText(value));
  }
  return form;
}

function toText(value: unknown): string {
  return typeof value === 'string' ? value : JSON.stringify(value);
}

function isLocalFile(value: Partial<LocalFile> | null): value is LocalFile {
  return [value?.uri, value?.name, value?.type].every((text) => typeof text === 'string');
}
