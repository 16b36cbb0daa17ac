import type { LocalFile } from './types';

interface PhoneForm {
  getParts(): { uri?: string; headers: Record<string, string> }[];
}

// React Native writes names percent-encoded, and servers keep them so. Browsers encode only what would end the name.
const quote = (name: string) =>
  name.replace(/["\r\n]/g, (char) => encodeURIComponent(char)).replace(/\//g, '_');

/** Adds a file to a form; the phone reads it from its address while sending. */
export function appendFile(form: FormData, field: string, { uri, name, type }: LocalFile): void {
  form.append(field, { uri, name, type } as unknown as Blob);
  const phoneForm = form as unknown as PhoneForm;
  const { getParts } = phoneForm;
  const disposition = `form-data; name="${field}"; filename="${quote(name)}"`;
  phoneForm.getParts = () =>
    getParts
      .call(form)
      .map((part) =>
        part.uri === uri
          ? { ...part, headers: { ...part.headers, 'content-disposition': disposition } }
          : part,
      );
}
