export { Discussion, type DiscussionProps } from './discussion';
export { Message, type MessageProps } from './message';
