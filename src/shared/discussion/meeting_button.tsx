import { useRef } from 'react';
import { useSelector } from 'react-redux';
import { webex, zoom } from '@/api/meetings';
import { useTheme } from '@/core/theme';
import { makeGetExternalAccountByProvider } from '@/domain/external_accounts/selectors';
import { openUrl } from '@/domain/path_navigator';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { VideoIcon } from '@/ui/icon';
import { Menu, type MenuController } from '@/ui/menu';
import { TopBarButton, TopBarButtons } from '@/ui/top_bar_buttons';
import { useSubmit } from '@/ui/use_submit';

export interface MeetingButtonProps {
  /** the chat or discussion that the meeting belongs to */
  chatId?: Id;
  topic?: string;
  /** of a meeting that runs already */
  zoomJoinUrl?: string | null;
  webexJoinUrl?: string | null;
}

const findAccount = makeGetExternalAccountByProvider();

/** Everybody can join, and nobody waits for the host. */
const OPEN_TO_ALL = { join_before_host: true, waiting_room: false };

const SERVICES = {
  webex: {
    text: 'Start Webex meeting',
    start: async (chatId: Id, topic: string) => (await webex.create(chatId, { topic })).meeting.webLink,
  },
  zoom: {
    text: 'Start Zoom meeting',
    start: async (chatId: Id, topic: string) =>
      (await zoom.create(chatId, { topic, type: 1, settings: OPEN_TO_ALL })).meeting.start_url,
  },
};
type Service = keyof typeof SERVICES;

/** Begins or joins a video meeting, for those who have an account at a meeting service. */
export function MeetingButton({
  chatId,
  topic = 'Plenor Discussion',
  zoomJoinUrl,
  webexJoinUrl,
}: MeetingButtonProps) {
  const theme = useTheme();
  const menu = useRef<MenuController>(null);
  const { submit } = useSubmit();
  const has = (service: Service) => (state: RootState) =>
    [true, false].some((ofTeam) => findAccount(state.externalAccounts.items, service, ofTeam));
  const hasWebex = useSelector(has('webex'));
  const hasZoom = useSelector(has('zoom'));
  if (!hasWebex && !hasZoom) return null;

  const joinUrl = webexJoinUrl || zoomJoinUrl;
  if (joinUrl)
    return (
      <TopBarButton
        accessoryLeft={<VideoIcon size={16} color={theme['text-control-color']} />}
        onPress={() => void openUrl(joinUrl)}
      >
        Join
      </TopBarButton>
    );

  const start = (service: Service) => {
    if (chatId) void submit(async () => openUrl(await SERVICES[service].start(chatId, topic)));
  };
  const both = hasWebex && hasZoom;
  return (
    <TopBarButtons>
      <TopBarButton
        transparent
        label="Start a meeting"
        onPress={() => (both ? menu.current?.show() : start(hasWebex ? 'webex' : 'zoom'))}
      >
        <VideoIcon size={22} color={theme['text-primary-color']} />
      </TopBarButton>
      {both && (
        <Menu
          title="Start a meeting"
          provideController={menu}
          entries={(['webex', 'zoom'] as const).map((id) => ({
            id,
            text: SERVICES[id].text,
            onPress: () => start(id),
          }))}
        />
      )}
    </TopBarButtons>
  );
}
