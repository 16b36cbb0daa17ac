import { useCallback, useContext } from 'react';
import { withServiceIds } from '@/api/requests/pending_ids';
import { host } from '@/navigation';
import { ShownIdContext } from '@/navigation/shown_component';
import { isTempId } from '@/core/utils';
import type { Id } from '@/store/records';

/**
 * Opens a record, and one that was just made as soon as the service has named it: a tap on its row must not get lost.
 * By then the user may have gone on, and stays there.
 */
export function useOpenWhenNamed() {
  const place = useContext(ShownIdContext);
  return useCallback(
    (id: Id, open: (id: Id) => void) => {
      const named = withServiceIds(id);
      if (!named) return isTempId(id) ? undefined : open(id); // one that was refused never gets a name
      const openHere = (realId: Id) => (!place || host.isShown(place)) && open(realId);
      named.then(openHere, () => undefined); // a refusal has been told
    },
    [place],
  );
}
