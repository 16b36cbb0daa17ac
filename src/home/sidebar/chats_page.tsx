// TODO: the user's direct and group chats, and the members whom they have no chat with yet.
export const SidebarChats = () => null;
