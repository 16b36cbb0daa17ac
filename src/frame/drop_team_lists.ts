import { queryClient } from '@/cache/client';
import { noteDrop } from '@/cache/lists';
import { QUERY_KEY as TEAM_COUNTS } from '@/domain/notifications/team_counts';

/**
 * For a switch to another team: drops the lists of the former one, with answers still under way, and fetches afresh
 * what is on screen. The counts stay, since they are about all teams. Call it once the new team's token is in use.
 */
export function dropTeamLists(): Promise<void> {
  noteDrop();
  return queryClient.resetQueries({ predicate: ({ queryKey }) => queryKey[1] !== TEAM_COUNTS });
}
