import type { Id, UserStatusRecord } from '@/store/records';

// TODO: The statuses aren't fetched yet, so nobody has one.

const NO_STATUSES: readonly UserStatusRecord[] = Object.freeze([]);

/** What the user has set for now, by the id of the account. */
export const useActiveUserStatus = (_userId?: Id): UserStatusRecord | null => null;

export const useActiveUserStatuses = (_userIds: readonly Id[]): readonly UserStatusRecord[] => NO_STATUSES;
