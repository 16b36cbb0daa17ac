import { userStorage } from '@/store/user_storage';
import type { Id } from '@/store/records';

import { dispatchWithinTeam, toMessage, watch } from './requests/request_worker';
import { updateStored } from './stored_record';

export const fetchSidebarConfig = () => userStorage.get('sidebar');
export const expandSidebar = () => updateStored('sidebar', () => ({ expanded: true }));
export const collapseSidebar = () => updateStored('sidebar', () => ({ expanded: false }));

export const fetchFlyoutConfig = () => userStorage.get('flyout');
export const openFlyout = (activeId: string, flyoutProps?: object) =>
  updateStored('flyout', () => ({ activeId, flyoutProps }));
export const closeFlyout = () => updateStored('flyout', () => ({ activeId: null, flyoutProps: null }));

const updateTeamChat = (change: Parameters<typeof updateStored>[1]) => updateStored('teamchat', change);

// Only a browser has pages with an address.
const pageAddress = () => globalThis.location?.href ?? null;

// An entry is a chat's id, maybe followed by "/" and more.
const othersThan = (conversationId: Id, conversations: string[] = []) =>
  conversations.filter((entry) => entry && entry.split('/')[0] !== conversationId);

/** Without the widget, a conversation belongs to the page on which it was opened. */
export async function fetchTeamChatConfig() {
  const config = await userStorage.get('teamchat');
  const opened = config?.locationHref && config.widget !== true && config.activeConversations?.length === 1;
  return opened && config.locationHref !== pageAddress() ? { ...config, activeConversations: [] } : config;
}

export const activateConversation = (conversationId: Id) =>
  updateTeamChat(({ widget, activeConversations }) =>
    widget === true
      ? {
          activeConversations: [...othersThan(conversationId, activeConversations), conversationId],
          locationHref: null,
        }
      : { activeConversations: [conversationId], locationHref: pageAddress() },
  );

export const deactivateConversation = (conversationId: Id) =>
  updateTeamChat(({ activeConversations }) => ({
    activeConversations: othersThan(conversationId, activeConversations),
  }));

export const deactivateAllConversations = () => updateTeamChat(() => ({ activeConversations: [] }));

export const showNewConversation = (invitees?: unknown[]) =>
  updateTeamChat(({ widget, activeConversations }) => ({
    newConversationActive: true,
    newConversationInvitees: invitees,
    activeConversations: widget === true ? activeConversations : [],
  }));

export const hideNewConversation = () => updateTeamChat(() => ({ newConversationActive: false }));
export const enableWidget = () => updateTeamChat(() => ({ widget: true, widgetOpen: true }));
export const disableWidget = () => updateTeamChat(() => ({ widget: false, widgetOpen: false }));
export const openWidget = () => updateTeamChat(() => ({ widgetOpen: true }));
export const closeWidget = () => updateTeamChat(() => ({ widgetOpen: false }));

// The store has changed at the request; this only keeps it on the device, so nobody waits for the end.
const keep = (type: string, write: (payload: any) => Promise<void>) =>
  watch(
    type,
    async ({ payload }) => {
      const dispatch = dispatchWithinTeam();
      try {
        await write(payload ?? {});
        dispatch(`${type}_SUCCEEDED`, () => undefined);
      } catch (error) {
        dispatch(`${type}_FAILED`, () => toMessage(error));
      }
    },
    false,
  );

const restore = (type: string, read: () => Promise<any>, answersCaller = false) =>
  watch(
    type,
    async ({ onComplete }) => {
      const dispatch = dispatchWithinTeam();
      try {
        const config = await read();
        dispatch(`${type}_SUCCEEDED`, () => ({ config }));
        if (answersCaller) onComplete?.(config);
      } catch (error) {
        dispatch(`${type}_FAILED`, () => toMessage(error));
      }
    },
    answersCaller,
  );

export const sidebarWorkers = [
  restore('SIDEBAR_CONFIG_FETCH', fetchSidebarConfig),
  keep('SIDEBAR_EXPAND', expandSidebar),
  keep('SIDEBAR_COLLAPSE', collapseSidebar),
];

export const flyoutWorkers = [
  restore('FLYOUT_CONFIG_FETCH', fetchFlyoutConfig),
  keep('FLYOUT_CLOSE', closeFlyout),
  keep('FLYOUT_OPEN', ({ flyoutId, flyoutProps }) => openFlyout(flyoutId, flyoutProps)),
];

export const teamChatWorkers = [
  restore('TEAMCHAT_CONFIG_FETCH', fetchTeamChatConfig, true),
  keep('TEAMCHAT_ACTIVATE_CONVERSATION', ({ conversationId }) => activateConversation(conversationId)),
  keep('TEAMCHAT_DEACTIVATE_CONVERSATION', ({ conversationId }) => deactivateConversation(conversationId)),
  keep('TEAMCHAT_DEACTIVATE_ALL_CONVERSATIONS', deactivateAllConversations),
  keep('TEAMCHAT_SHOW_NEW_CONVERSATION', ({ invitees }) => showNewConversation(invitees)),
  keep('TEAMCHAT_HIDE_NEW_CONVERSATION', hideNewConversation),
  keep('TEAMCHAT_WIDGET_ENABLE', enableWidget),
  keep('TEAMCHAT_WIDGET_DISABLE', disableWidget),
  keep('TEAMCHAT_WIDGET_OPEN', openWidget),
  keep('TEAMCHAT_WIDGET_CLOSE', closeWidget),
];
