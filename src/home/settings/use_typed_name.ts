import { useState } from 'react';

/** The text of a name's field: the stored name, which may change meanwhile, until the user types another. */
export function useTypedName(stored: string | null | undefined) {
  const [typed, setTyped] = useState<string>();
  const name = typed ?? stored ?? '';
  return { name, setName: setTyped, isChanged: name !== (stored ?? '') };
}
