import { removeDupes } from '@/core/utils/records';
import type { Id, NotificationSetting, UserRecord } from '@/store/records';
import {
  createSlice,
  onItems,
  type Reaction,
  singleFetch,
  toFailed,
  toRemoved,
  update,
  withNewPicture,
} from '@/store/entity_slice';
import { changeRecord, putFirst, storedFirst, withFields } from '@/store/record_list';
import { labelAddition, labelRemoval, labelUpkeep, onLeavingTeam } from '@/store/upkeep';

export interface UsersState {
  items: UserRecord[];
  currentUserId: Id | null;
  currentUserFetched: boolean;
  currentUserLoading: boolean;
  teamUsersFetched: boolean;
}

const initialState: UsersState = {
  items: [],
  currentUserId: null,
  currentUserFetched: false,
  currentUserLoading: true,
  teamUsersFetched: false,
};

/** Only the mark of a fetch stands for the user; who was taken out of the team keeps the name. */
const isUnknown = ({ loading, error, shouldRefetch, removed, name }: UserRecord) =>
  loading || error || shouldRefetch || (removed && !name);

const updateUser = (state: UsersState, userId: Id | null, fields: Partial<UserRecord>): UsersState =>
  update('user', { clearsUnset: true, addsUnknown: true })(state, {
    userId,
    userProps: withNewPicture(fields, 'avatar'),
  });

const updateNotifications: Reaction<UsersState> = (state, { type, action, enabled, transport }) =>
  onItems<UserRecord>((items) =>
    changeRecord(items, transport && state.currentUserId, (user) => {
      const settings: Record<string, NotificationSetting[]> = user.notificationSettings ?? {};
      const others = (settings[transport] ?? []).filter((one) => one.type !== type || one.action !== action);
      const changed = enabled ? [...others, { type, action, transport }] : others;
      return { ...user, notificationSettings: { ...settings, [transport]: changed } } as UserRecord;
    }),
  )(state, {});

const fetchOne = singleFetch(
  'USER_FETCH',
  'user',
  // Only then the user has left the team.
  (failure) => (failure.status === 404 ? { removed: true } : toFailed(failure)),
  putFirst,
);

export const users = createSlice(initialState, {
  CURRENT_USER_FETCH_SUCCEEDED: (state, { user }) =>
    user
      ? {
          ...state,
          items: putFirst(state.items, user),
          currentUserId: user.id,
          currentUserFetched: true,
          currentUserLoading: false,
        }
      : state,
  USERS_FETCH_SUCCEEDED: (state, { users: fetched }) =>
    fetched
      ? { ...state, items: storedFirst(state.items, fetched, isUnknown), teamUsersFetched: true }
      : state,

  ...fetchOne,
  // What the user has written goes on naming them, for as long as the app knows how.
  USER_FETCH_FAILED: (state, failure) => {
    const known = state.items.find(({ id }) => id === failure.userId);
    if (failure.status !== 404 || !known?.name) return fetchOne.USER_FETCH_FAILED!(state, failure);
    const { loading: _loading, ...user } = known;
    return { ...state, items: changeRecord(state.items, user.id, () => toRemoved(user)) };
  },
  // Asked for by the account's id, a user comes with the member's.
  USER_FETCH_SUCCEEDED: onItems<UserRecord>((items, { user, userId }) => {
    const changed = user?.id ? changeRecord(items, userId, () => user) : items;
    return changed === items ? items : removeDupes(changed);
  }),

  CURRENT_USER_UPDATE_REQUESTED: (state, { userProps = {} }) =>
    updateUser(state, state.currentUserId, userProps),
  USER_UPDATE_SOCKET: (state, { userId, user = {} }) =>
    // Whoever comes as a whole record belongs to the team, also after having been removed.
    updateUser(state, userId, user.id ? { removed: undefined, ...user } : user),
  USER_UPDATE_ONLINE_STATUS_SOCKET: onItems<UserRecord>((items, { userId, online }) =>
    changeRecord(items, userId, (user) => withFields(user, { online })),
  ),
  USER_NOTIFICATION_UPDATE_SOCKET: updateNotifications,
  USER_INVITE_ACCEPT_SOCKET: onItems<UserRecord>((items, { userId, user }) =>
    items.some(({ id }) => id === userId)
      ? changeRecord(items, userId, (stored) => withFields(stored, { pending: false, removed: undefined }))
      : user?.id
        ? putFirst(items, user)
        : items,
  ),

  USER_LABELS_ADD_SOCKET: labelAddition('user'),
  USER_LABELS_REMOVE_SOCKET: labelRemoval('user'),
  ...labelUpkeep,

  ...onLeavingTeam(onItems<UserRecord>((items, { userId }) => changeRecord(items, userId, toRemoved))),
});
