import { endSession } from '@/domain/session/leave';
import { keepTeamUrl } from '@/domain/session/session';
import { createAlert } from '@/core/alerts';
import { logError } from '@/core/log';
import { isRemovedHere } from '@/domain/teams/actions';
import type { Listeners } from './hub';

const NOTICE_MS = 3000;

export const teamListeners: Listeners = {
  team_edited: (team, { teamId, currentTeamUrl }) => {
    const { url } = team;
    // An event that names no team may be about another one of the account.
    const isMoved = teamId && url && url !== currentTeamUrl;
    if (isMoved) keepTeamUrl(url).catch((error) => logError('socket', error));
    return { type: 'TEAM_UPDATE_SOCKET', payload: { teamUrl: isMoved ? currentTeamUrl : url, team } };
  },
  team_deleted: ({ url }, { currentTeamUrl }) => {
    if (isRemovedHere(url)) return;
    createAlert('error', `You have been removed from the team ${url}`, { duration: NOTICE_MS });
    if (url !== currentTeamUrl) return { type: 'TEAM_REMOVE_SOCKET', payload: { teamUrl: url } };
    endSession();
  },
};
