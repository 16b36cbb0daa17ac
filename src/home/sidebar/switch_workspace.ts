import { getTeamTokens } from '@/domain/session/calls';
import { switchTeam } from '@/domain/session/leave';
import { createAlert } from '@/core/alerts';
import { handleServerError } from '@/core/errors';
import { queryClient } from '@/cache/client';
import { getListKey } from '@/cache/lists';
import { QUERY_KEY as TEAM_COUNTS } from '@/domain/notifications/team_counts';

/**
 * Opens a workspace. One of a linked account (`masterToken`) is entered as that account, whose tokens are asked for
 * first: with a token that no longer counts the user would end up at the sign-in screen.
 */
export async function switchWorkspace(teamUrl: string, masterToken?: string): Promise<void> {
  if (!masterToken) return switchTeam(teamUrl);
  const answer = await getTeamTokens(masterToken).catch((error) => {
    handleServerError(error, {}, false);
  });
  if (!answer) return;
  const entry = answer.team_tokens.find(({ team }) => team.url === teamUrl);
  if (!entry) return createAlert('info', "The linked account isn't a member of this workspace any more.");
  await switchTeam(teamUrl, undefined, { masterToken, teamToken: entry.token });
  // The unread counts are those of the former account's workspaces.
  await queryClient.resetQueries({ queryKey: getListKey([TEAM_COUNTS]) });
}
