import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CURRENT } from '@/ui/current';
import { ThemeConstants, type Theme } from '@/core/theme';
import { NotificationsBubble } from '@/shared/bubble';
import { DownIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { getSidebarColors } from './colors';

interface SidebarNavItemProps {
  text?: ReactNode;
  icon?: ReactNode;
  /** fills the icon's holder while the row is active */
  solidIcon?: boolean;
  secondaryIcon?: ReactNode;
  /** stands after the text */
  actionIcon?: ReactNode;
  /** marks the row with a dot */
  hasNotifications?: boolean;
  /** takes the place of the count */
  notificationsBubble?: ReactNode;
  notificationsCount?: number;
  /** highlights the row */
  active?: boolean;
  /** highlights the text alone */
  activeText?: boolean;
  smallGutter?: boolean;
  largeGutter?: boolean;
  /** whether the rows that it holds are shown */
  expanded?: boolean;
  onPress?: () => void;
}

/** Every row of the side menu that can be tapped. */
export function SidebarNavItem({
  text,
  icon,
  solidIcon,
  secondaryIcon,
  actionIcon,
  hasNotifications,
  notificationsBubble,
  notificationsCount = 0,
  active,
  activeText,
  smallGutter,
  largeGutter,
  expanded,
  onPress,
}: SidebarNavItemProps) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="button"
      aria-expanded={expanded}
      {...(active && !expanded && CURRENT)}
      onPress={onPress}
      style={[styles.row, smallGutter && styles.small, largeGutter && styles.large]}
    >
      {active && <View style={styles.highlight} />}
      <View style={styles.inner}>
        {icon && (
          <View aria-hidden style={[styles.icon, solidIcon && active && styles.solidIcon]}>
            {icon}
          </View>
        )}
        {secondaryIcon}
        {text && (
          <Text numberOfLines={3} style={[styles.text, (active || activeText) && styles.activeText]}>
            {text}
          </Text>
        )}
        {actionIcon}
      </View>
      {hasNotifications && <NotificationsDot />}
      {(notificationsBubble || notificationsCount !== 0) && (
        <View>{notificationsBubble ?? <NotificationsBubble count={notificationsCount} />}</View>
      )}
    </Pressable>
  );
}

export function NotificationsDot() {
  const styles = useStyled(makeStyles);
  return <View role="img" aria-label="Unread" style={styles.dot} />;
}

interface SidebarNavGroupHeadProps {
  title: string;
  collapsed?: boolean;
  onPress?: () => void;
  /** stands at the right end */
  children?: ReactNode;
}

/** The head of a group that can be folded. */
export function SidebarNavGroupHead({ title, collapsed, onPress, children }: SidebarNavGroupHeadProps) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.head}>
      <Pressable role="button" aria-expanded={!collapsed} onPress={onPress} style={styles.headTitle}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <FoldArrow collapsed={collapsed} />
      </Pressable>
      {children}
    </View>
  );
}

/** Points down at what is open, and to the right where something is folded. */
export function FoldArrow({ collapsed }: { collapsed?: boolean }) {
  const styles = useStyled(makeStyles);
  return <DownIcon size={14} color={styles.title.color} style={collapsed ? styles.folded : undefined} />;
}

const GUTTER = ThemeConstants.base().sidebarHorizontalPadding;

const makeStyles = (theme: Theme) => {
  const colors = getSidebarColors(theme);
  return StyleSheet.create({
    row: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: GUTTER,
      paddingVertical: 6,
    },
    small: { minHeight: 44 },
    large: { minHeight: 46 },
    highlight: {
      position: 'absolute',
      top: 2,
      bottom: 2,
      left: GUTTER - 10,
      right: GUTTER - 10,
      borderRadius: 8,
      backgroundColor: colors.highlight,
    },
    inner: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 12 },
    icon: { minWidth: 24, alignItems: 'center', justifyContent: 'center', borderRadius: 6 },
    solidIcon: { backgroundColor: 'rgba(255, 255, 255, 0.2)' },
    text: { flexShrink: 1, fontSize: 15, color: colors.text },
    activeText: { color: colors.activeText },
    dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.flag },
    head: { minHeight: 44, flexDirection: 'row', alignItems: 'center', paddingHorizontal: GUTTER },
    headTitle: { flex: 1, minWidth: 0, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6 },
    title: { flexShrink: 1, fontSize: 12, fontWeight: '600', letterSpacing: 0.5, color: colors.text },
    folded: { transform: [{ rotate: '-90deg' }] },
  });
};
