import type { LocalFile } from './types';

export function appendFile(form: FormData, field: string, file: LocalFile): void {
  form.append(field, file.file ?? readDataUrl(file), file.name);
}

function readDataUrl({ uri, name, type }: LocalFile): Blob {
  const [, content] = /^data:[^,]*;base64,(.*)$/s.exec(uri) ?? [];
  // Any other address would arrive as a few characters of text in place of the file.
  if (content === undefined) throw new Error(`"${name}" can't be sent: its record lacks the file itself`);
  return new Blob([Uint8Array.from(atob(content), (char) => char.charCodeAt(0))], { type });
}
