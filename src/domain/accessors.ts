// What needs a selector, read from the store as of the moment of the call. The rest stands in `@/store/accessors`.

import { makeGetDirectChatByMembers } from '@/domain/discussions/selectors';
import { makeGetTask, makeGetTaskGroupOpenTasks } from '@/domain/tasks/selectors';
import { makeGetVisibleChats } from '@/domain/user_state/selectors';
import { store } from '@/store';
import type { Id } from '@/store/records';

const findTask = makeGetTask();
const findOpenTasks = makeGetTaskGroupOpenTasks();
const findDirectChat = makeGetDirectChatByMembers();
const findVisibleChats = makeGetVisibleChats();

const state = () => store.getState();

/** The chat of exactly these people. */
export const getDirectChatByMembers = (userIds: Id[]) => findDirectChat(state().discussions.items, userIds);

export const getVisibleChats = () => findVisibleChats(state().userState.state);

/** Also by the task's short reference. */
export const getTask = (id: Id) => findTask(state().tasks.items, id);

/** In the order of the board. */
export const getTaskGroupOpenTasks = (taskGroupId: Id) => findOpenTasks(state().tasks.items, taskGroupId);
