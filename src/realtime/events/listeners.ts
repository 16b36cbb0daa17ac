import { cachedResourceListeners } from './cached_resources';
import { discussionListeners } from './discussions';
import { docListeners } from './docs';
import { fileListeners } from './files';
import type { Listeners } from './hub';
import { messageListeners } from './messages';
import { milestoneListeners } from './milestones';
import { notificationListeners } from './notifications';
import { projectListeners } from './projects';
import { recordListeners } from './records';
import { taskGroupListeners, taskListeners } from './tasks';
import { teamListeners } from './teams';
import { typingListeners } from './typing';
import { subscribeListeners, userListeners } from './users';

/** All that the app answers of what the service tells. Each type of event has one listener. */
export const socketListeners: readonly Listeners[] = [
  discussionListeners,
  docListeners,
  fileListeners,
  messageListeners,
  milestoneListeners,
  projectListeners,
  taskListeners,
  taskGroupListeners,
  teamListeners,
  userListeners,
  typingListeners,
  subscribeListeners,
  recordListeners,
  notificationListeners,
  cachedResourceListeners,
];
