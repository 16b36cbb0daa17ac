import { useRef } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { useProjectModuleDefaultName } from '@/domain/projects/hooks';
import type { BottomTabItem, getNotificationTypes } from '@/shared/bottom_tabs';
import { useUnreadProjectNotificationsByType } from '@/domain/notifications';
import type { ScreenProps } from '@/navigation/layouts';
import type { CUSTOM_VIEWS_LIST } from '@/navigation/screens';
import type { Id } from '@/store/records';
import { NotificationsBubble } from '@/shared/bubble';
import { ModalDefaultV2Screen, type SheetHandle } from '@/ui/screen';
import { useStyled } from '@/ui/use_styled';

interface ModuleEntry extends BottomTabItem {
  notificationTypes: ReturnType<typeof getNotificationTypes>;
}

type Props = ScreenProps<typeof CUSTOM_VIEWS_LIST> & { projectModules?: readonly ModuleEntry[] };

/** The modules for which a project's tab bar has no room. */
export function CustomViewsListScreen({ projectId, projectModules = [], componentId, onItemPress }: Props) {
  const sheet = useRef<SheetHandle>(null);
  return (
    <ModalDefaultV2Screen ref={sheet} title="More" componentId={componentId} autoOpen>
      {projectModules.map((entry) => (
        <ModuleItem
          key={entry.id}
          projectId={projectId}
          entry={entry}
          onPress={() => {
            onItemPress(entry.module_id, entry.embed_id);
            sheet.current?.close();
          }}
        />
      ))}
    </ModalDefaultV2Screen>
  );
}

interface ModuleItemProps {
  projectId: Id;
  entry: ModuleEntry;
  onPress: () => void;
}

function ModuleItem({ projectId, entry, onPress }: ModuleItemProps) {
  const { module_id, name, icon: ModuleIcon, notificationTypes } = entry;
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const defaultName = useProjectModuleDefaultName(module_id);
  const unread = useUnreadProjectNotificationsByType(projectId, notificationTypes.notificationsType).data;
  const others = useUnreadProjectNotificationsByType(
    projectId,
    notificationTypes.otherNotificationsType,
  ).data;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {ModuleIcon && <ModuleIcon size={20} color={theme['text-hint-color']} />}
      <Text numberOfLines={1} style={styles.name}>
        {name || defaultName}
      </Text>
      <NotificationsBubble count={(unread?.length ?? 0) + (others?.length ?? 0)} />
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      minHeight: 48,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      marginHorizontal: 16,
    },
    pressed: { opacity: 0.5 },
    name: { flex: 1, fontSize: 16, color: theme['text-basic-color'] },
  });
