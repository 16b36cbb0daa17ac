import { queryClient } from '@/cache/client';
import { countDrops, getListKey } from '@/cache/lists';
import type { PageRequest } from '@/cache/queries';
import type { NotificationRecord } from '@/store/records';
import { fetchNotifications, type NotificationsQuery } from './calls';
import { QUERY_KEY } from './record';

/** The last page that was fetched: where it began, and how far the service's list is known by it. */
interface Reach {
  offset: number;
  end: number;
}

const NOTHING: Reach = { offset: 0, end: 0 };

let reach: Reach = NOTHING;
let drops = countDrops();

/** It holds as long as the team stays open, since its lists do. */
export const getReach = (): Reach => (drops === countDrops() ? reach : NOTHING);

/**
 * Older notifications begin after the read ones. But that number also counts what was held without any page, all that
 * was unread; then it may lie far behind the last page, or before it.
 */
export const getNextOffset = (readCount: number, { offset, end }: Reach): number =>
  readCount > offset && readCount <= end ? readCount : end;

const MOST_PAGES = 10;

/** One page, or after the first one as many as it takes until one brings something wanted that isn't held yet. */
export async function fetchNewPage(
  query: NotificationsQuery,
  { offset, limit }: PageRequest,
  isWanted: (notification: NotificationRecord) => boolean = () => true,
) {
  const begun = countDrops();
  const held = queryClient.getQueryData<readonly NotificationRecord[]>(getListKey([QUERY_KEY])) ?? [];
  const ids = new Set(held.map(({ id }) => id));
  const items: NotificationRecord[] = [];
  for (let start = offset; ; start += limit) {
    const page = await fetchNotifications(query, { offset: start, limit });
    if (begun !== countDrops()) return page;
    const found = page.items ?? [];
    items.push(...found);
    const isLast = !page.hasMore || !found.length || start >= offset + (MOST_PAGES - 1) * limit;
    if (isLast || offset === 0 || found.some((item) => !ids.has(item.id) && isWanted(item))) {
      reach = { offset, end: start + limit };
      drops = begun;
      return { ...page, items };
    }
  }
}
