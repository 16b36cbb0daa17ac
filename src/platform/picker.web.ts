import type { PickerDoor } from './types';

/** Call it straight from a tap: a browser opens its chooser for nothing else. */
function choose(attributes: {
  accept?: string;
  multiple?: boolean;
  capture?: string;
}): ReturnType<PickerDoor['pickDocuments']> {
  const input = Object.assign(document.createElement('input'), { type: 'file', hidden: true, ...attributes });
  document.body.append(input); // some browsers forget one that stands nowhere
  return new Promise((resolve) => {
    const end = () => {
      input.remove();
      resolve(
        [...(input.files ?? [])].map((file) => ({
          uri: URL.createObjectURL(file),
          name: file.name,
          type: file.type,
          size: file.size,
          file,
        })),
      );
    };
    input.addEventListener('change', end);
    input.addEventListener('cancel', end);
    input.click();
  });
}

const MEDIA = 'image/*,video/*';

export const picker: PickerDoor = {
  takePicture: () => choose({ accept: MEDIA, capture: 'environment' }),
  pickMedia: () => choose({ accept: MEDIA, multiple: true }),
  pickDocuments: () => choose({ multiple: true }),
};
