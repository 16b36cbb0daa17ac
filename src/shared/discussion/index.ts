export { Discussion, type DiscussionProps } from './discussion';
export { DiscussionDay } from './discussion_day';
export { Message, type MessageProps } from './message';
