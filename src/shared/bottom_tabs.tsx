import { useMemo, type ComponentType } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isAndroid } from '@/core/config';
import { customViewsList } from '@/navigation/layouts';
import { showOverlay } from '@/navigation/openers';
import { getTextColorOn, useTheme, type Theme } from '@/core/theme';
import { useProjectModuleDefaultName } from '@/domain/projects/hooks';
import { useUnreadProjectNotificationsByType } from '@/domain/notifications';
import type { Id, NotificationRecord } from '@/store/records';
import {
  CommentsIcon,
  DocIcon,
  FileIcon,
  ImageIcon,
  MoreIcon,
  RoadmapIcon,
  TaskIcon,
  type IconProps,
} from '@/ui/icon';
import { useKeyboardShown } from '@/ui/use_keyboard_shown';
import { useStyled } from '@/ui/use_styled';

type Icon = ComponentType<IconProps>;
type NotificationType = NotificationRecord['type'];

export interface BottomTabItem {
  id: string;
  module_id: string;
  /** empty: the module's own name */
  name?: string | null;
  /** the embedded page that the tab shows; several tabs may have the module "embed" */
  embed_id?: Id | null;
  icon?: Icon;
}

const ICONS: Record<string, Icon> = {
  task: TaskIcon,
  roadmap: RoadmapIcon,
  discussions: CommentsIcon,
  docs: DocIcon,
  files: FileIcon,
  embed: ImageIcon,
};

export const getIconFromModuleId = (moduleId: string): Icon => ICONS[moduleId] ?? MoreIcon;

interface NotificationTypes {
  notificationsType?: NotificationType;
  otherNotificationsType?: NotificationType;
}

const TASKS: NotificationTypes = { notificationsType: 'task', otherNotificationsType: 'subtask' };
const NOTIFICATION_TYPES: Record<string, NotificationTypes> = {
  roadmap: { notificationsType: 'milestone' },
  task: TASKS,
  calendar: TASKS,
  discussions: { notificationsType: 'message', otherNotificationsType: 'thread' },
  docs: { notificationsType: 'document' },
  files: { notificationsType: 'file' },
};

/** What a module's tab counts. */
export const getNotificationTypes = (moduleId: string): NotificationTypes =>
  NOTIFICATION_TYPES[moduleId] ?? {};

const MOST_TABS = 5;
const MORE = 'more';

interface BottomTabsProps<Item extends BottomTabItem> {
  /** whose notifications are counted; without one those that belong to no project */
  projectId?: Id;
  items: readonly Item[];
  /** the module that is shown */
  activeId?: string | null;
  activeEmbedId?: Id | null;
  onTabPress: (moduleId: string, embedId?: Id | null) => void;
}

/** The modules of a screen. The bar only reports what is pressed; its screen says what is active. */
export function BottomTabs<Item extends BottomTabItem>({
  projectId,
  items,
  activeId,
  activeEmbedId,
  onTabPress,
}: BottomTabsProps<Item>) {
  const styles = useStyled(makeStyles);
  const { bottom } = useSafeAreaInsets();
  const isTyping = useKeyboardShown();
  const [shown, others] = useMemo(
    () => (items.length > MOST_TABS ? [items.slice(0, MOST_TABS), items.slice(MOST_TABS)] : [items, []]),
    [items],
  );
  // Android would lift the bar above the keyboard.
  if (isAndroid && isTyping) return null;

  const showOthers = () => {
    const projectModules = others.map((item) => ({
      icon: getIconFromModuleId(item.module_id),
      notificationTypes: getNotificationTypes(item.module_id),
      ...item,
    }));
    showOverlay(customViewsList({ projectId: projectId as Id, projectModules, onItemPress: onTabPress }));
  };

  return (
    <View role="tablist" style={[styles.bar, { paddingBottom: bottom }]}>
      {shown.map(({ id, module_id, embed_id, name, icon }) => (
        <Tab
          key={id}
          projectId={projectId}
          moduleId={module_id}
          embedId={embed_id}
          label={name}
          icon={icon ?? getIconFromModuleId(module_id)}
          active={activeId === module_id && (!embed_id || activeEmbedId === embed_id)}
          onTabPress={onTabPress}
          {...getNotificationTypes(module_id)}
        />
      ))}
      {others.length > 0 && <Tab moduleId={MORE} icon={MoreIcon} label="More" onTabPress={showOthers} />}
    </View>
  );
}

interface TabProps extends NotificationTypes {
  projectId?: Id;
  moduleId: string;
  embedId?: Id | null;
  icon: Icon;
  label?: string | null;
  active?: boolean;
  onTabPress: BottomTabsProps<BottomTabItem>['onTabPress'];
}

export function Tab({
  projectId,
  moduleId,
  embedId,
  icon: TabIcon,
  label,
  active = false,
  notificationsType,
  otherNotificationsType,
  onTabPress,
}: TabProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const defaultName = useProjectModuleDefaultName(moduleId);
  const unread = useUnreadProjectNotificationsByType(projectId, notificationsType).data?.length ?? 0;
  const otherUnread =
    useUnreadProjectNotificationsByType(projectId, otherNotificationsType).data?.length ?? 0;
  const count = unread + otherUnread;
  const name = label || defaultName;
  return (
    <Pressable
      role="tab"
      aria-selected={active}
      aria-label={count ? `${name}, ${count} unread` : name}
      onPress={() => onTabPress(moduleId, embedId)}
      style={({ pressed }) => [styles.tab, pressed && styles.pressed]}
    >
      {active && <View style={styles.mark} />}
      <View>
        <TabIcon size={20} color={theme[active ? 'text-primary-color' : 'text-hint-color']} />
        {count > 0 && (
          <View style={styles.bubble}>
            <Text allowFontScaling={false} style={styles.count}>
              {count}
            </Text>
          </View>
        )}
      </View>
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={1.3}
        style={[styles.label, active && styles.activeLabel]}
      >
        {name}
      </Text>
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    bar: {
      flexDirection: 'row',
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    // A longer name takes more of the width, so that those of six modules fit.
    tab: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 'auto',
      minWidth: 44,
      minHeight: 52,
      paddingVertical: 6,
      paddingHorizontal: 2,
      gap: 4,
      alignItems: 'center',
      justifyContent: 'center',
    },
    pressed: { opacity: 0.5 },
    mark: {
      position: 'absolute',
      top: 0,
      left: 8,
      right: 8,
      height: 2,
      backgroundColor: theme['text-primary-color'],
    },
    label: {
      maxWidth: '100%',
      fontSize: 10,
      fontWeight: '600',
      textTransform: 'uppercase',
      color: theme['text-hint-color'],
    },
    activeLabel: { color: theme['text-primary-color'] },
    bubble: {
      position: 'absolute',
      top: -6,
      left: 12,
      height: 16,
      minWidth: 16,
      paddingHorizontal: 3,
      borderRadius: 8,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: theme['color-warning-500'],
    },
    count: { fontSize: 11, fontWeight: '700', color: getTextColorOn(theme['color-warning-500']) },
  });
