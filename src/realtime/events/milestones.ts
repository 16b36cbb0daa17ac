import type { Listeners, SocketEvent } from './hub';

/** Null takes a date away, and a missing one stays as it is. */
const toTime = (date?: string | null) => date && new Date(date).getTime();

const withTimes = (milestone: SocketEvent) => ({
  ...milestone,
  start: toTime(milestone.start),
  end: toTime(milestone.end),
});

export const milestoneListeners: Listeners = {
  milestone_added: (milestone) => ({
    type: 'MILESTONE_ADD_SOCKET',
    payload: { milestone: withTimes(milestone) },
  }),
  milestone_edited: (milestone) => ({
    type: 'MILESTONE_UPDATE_SOCKET',
    payload: { milestoneId: milestone.id, milestone: withTimes(milestone) },
  }),
  milestone_removed: ({ id }) => ({ type: 'MILESTONE_REMOVE_SOCKET', payload: { milestoneId: id } }),
  milestone_archived: ({ id }) => ({ type: 'MILESTONE_ARCHIVE_SOCKET', payload: { milestoneId: id } }),
  milestone_unarchived: ({ id }) => ({ type: 'MILESTONE_UNARCHIVE_SOCKET', payload: { milestoneId: id } }),
};
