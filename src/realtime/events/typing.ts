import type { Listeners } from './hub';

/** Whoever lost the connection while typing doesn't tell that they have stopped. */
const LONGEST_TYPING_MS = 10_000;

/** By conversation and user. */
const ends = new Map<string, ReturnType<typeof setTimeout>>();

export const typingListeners: Listeners = {
  message_typing_start: ({ user_id, id }, { currentUserId, applyStoreAction }) => {
    if (user_id === currentUserId) return;
    const payload = { userId: user_id, discussionId: id };
    const pair = `${id} ${user_id}`;
    clearTimeout(ends.get(pair));
    const end = () => {
      ends.delete(pair);
      applyStoreAction({ type: 'USER_ACTION_TYPING_END', payload });
    };
    ends.set(pair, setTimeout(end, LONGEST_TYPING_MS));
    return { type: 'USER_ACTION_TYPING_START', payload };
  },
  message_typing_end: ({ user_id, id }, { currentUserId }) => {
    if (user_id === currentUserId) return;
    return { type: 'USER_ACTION_TYPING_END', payload: { userId: user_id, discussionId: id } };
  },
};
