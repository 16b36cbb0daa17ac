import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { notifications, userCard } from '@/navigation/layouts';
import { showModal, showOverlay, toggleSidebar } from '@/navigation/openers';
import type { Theme } from '@/core/theme';
import { generateFilters, VALID_ACTIVITIES_FOR_PANEL } from '@/domain/notifications/rules';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUser } from '@/domain/users/hooks';
import {
  useUnreadChatMessageNotifications,
  useUnreadFilteredNotifications,
  useUnreadProjectsFlagNotifications,
} from '@/domain/notifications';
import { AvatarBase, getFace, UserAvatar } from '@/shared/people/avatars';
import { NotificationsBubble } from '@/shared/bubble';
import { DownIcon, NotificationIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useStyled } from '@/ui/use_styled';
import { getSidebarColors } from './colors';

/** Where the user is, what is new, and who the user is. */
export const SidebarHeader = memo(function SidebarHeader({ onPress }: { onPress: () => void }) {
  const styles = useStyled(makeStyles);
  const { top, left } = useSafeAreaInsets();
  const team = useCurrentTeam();
  const user = useCurrentUser();
  return (
    <View style={[styles.bar, { paddingTop: top, paddingLeft: left, marginLeft: -left }]}>
      <Pressable
        role="button"
        aria-label={team ? `${team.name}, switch workspace` : undefined}
        onPress={onPress}
        style={styles.team}
      >
        {team ? (
          <>
            <AvatarBase size={32} {...getFace(team)} />
            <Text numberOfLines={2} style={styles.name}>
              {team.name}
            </Text>
            <DownIcon size={16} color={styles.arrow.color} />
          </>
        ) : (
          <Text style={[styles.name, styles.noTeam]}>Select team</Text>
        )}
      </Pressable>
      <AppActivityButton />
      {user && (
        <View style={styles.user}>
          <UserAvatar
            id={user.id}
            size={28}
            showStatus
            onPress={() => void showOverlay(userCard({ userId: user.id }))}
          />
        </View>
      )}
    </View>
  );
});

const PANEL_ACTIVITIES = generateFilters(VALID_ACTIVITIES_FOR_PANEL);

export function AppActivityButton() {
  const styles = useStyled(makeStyles);
  const count = useUnreadFilteredNotifications(PANEL_ACTIVITIES).data?.length;
  const open = () => {
    toggleSidebar(false);
    showModal(notifications({}));
  };
  return (
    <IconButton label={count ? `Notifications, ${count} unread` : 'Notifications'} onPress={open}>
      <NotificationIcon size={20} color={styles.name.color} />
      <View style={styles.bubble}>
        <NotificationsBubble count={count} size="small" />
      </View>
    </IconButton>
  );
}

interface SidebarSwiperNavProps {
  /** 0: projects, 1: chats */
  currentPage: number;
  swipeToPage: (page: number) => void;
}

/** Switches between the pages below it. They can be swiped as well, so it only follows. */
export const SidebarSwiperNav = memo(function SidebarSwiperNav({
  currentPage,
  swipeToPage,
}: SidebarSwiperNavProps) {
  const styles = useStyled(makeStyles);
  const projects = useUnreadProjectsFlagNotifications().data?.length;
  const chats = useUnreadChatMessageNotifications().data?.length;
  return (
    <View role="tablist" style={styles.pages}>
      {[
        { title: 'Projects', count: projects },
        { title: 'Chat', count: chats },
      ].map(({ title, count }, page) => (
        <Pressable
          key={title}
          role="tab"
          aria-selected={page === currentPage}
          aria-label={count ? `${title}, ${count} unread` : title}
          onPress={() => swipeToPage(page)}
          style={[styles.page, page === currentPage && styles.currentPage]}
        >
          <Text
            maxFontSizeMultiplier={1.5}
            style={[styles.pageTitle, page === currentPage && styles.currentPageTitle]}
          >
            {title.toUpperCase()}
          </Text>
          {count ? <NotificationsBubble count={count} /> : null}
        </Pressable>
      ))}
    </View>
  );
});

const makeStyles = (theme: Theme) => {
  const colors = getSidebarColors(theme);
  return StyleSheet.create({
    bar: { flexDirection: 'row', alignItems: 'center', backgroundColor: colors.header },
    team: {
      flex: 1,
      minWidth: 0,
      minHeight: 56,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      paddingLeft: 20,
    },
    name: { flexShrink: 1, fontSize: 16, fontWeight: '600', color: colors.activeText },
    noTeam: { flex: 1, textAlign: 'center' },
    arrow: { color: colors.text },
    user: { paddingHorizontal: 12 },
    bubble: { position: 'absolute', top: 6, left: 24 },
    pages: {
      flexDirection: 'row',
      marginHorizontal: 16,
      marginVertical: 8,
      padding: 3,
      borderRadius: 10,
      borderWidth: 1,
      borderColor: colors.line,
    },
    page: {
      flex: 1,
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      borderRadius: 7,
    },
    currentPage: { backgroundColor: colors.highlight },
    pageTitle: { fontSize: 12, fontWeight: '600', letterSpacing: 0.5, color: colors.text },
    currentPageTitle: { color: colors.activeText },
  });
};
