import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Theme } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import { removeNotificationSetting, setNotificationSetting } from '@/domain/users/actions';
import { useCurrentUser } from '@/domain/users/hooks';
import { dismissModal } from '@/navigation/openers';
import { narrow } from '@/ui/narrow';
import { Toggle } from '@/ui/toggle';
import { useStyled } from '@/ui/use_styled';
import { useSubmit } from '@/ui/use_submit';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { SETTINGS, SETTINGS_GROUPS, type SettingsRow } from './notification_options';

/** What the user's phone tells them. */
export function NotificationSettingsScreen({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  const { bottom } = useSafeAreaInsets();
  const enabled = useCurrentUser()?.notificationSettings?.mobile ?? NO_ITEMS;
  useTopBarButton(componentId, 'dismiss', () => void dismissModal(componentId));

  const isEnabled = ({ type, action }: SettingsRow['props']) =>
    enabled.some((setting) => setting.type === type && setting.action === action);
  return (
    <ScrollView style={styles.screen} contentContainerStyle={[narrow, { paddingBottom: bottom + 24 }]}>
      <Text role="heading" aria-level={2} style={styles.heading}>
        On mobile, notify me about…
      </Text>
      {SETTINGS_GROUPS.map(({ id, title }) => (
        <NotificationSettingsGroup key={id} title={title}>
          {SETTINGS.filter(({ group }) => group === id).map((settings) => (
            <NotificationSettingsItem
              key={settings.title}
              settings={settings}
              value={isEnabled(settings.props)}
              onChange={(isOn) => {
                const setting = { ...settings.props, transport: 'mobile' };
                return isOn ? setNotificationSetting(setting) : removeNotificationSetting(setting);
              }}
            />
          ))}
        </NotificationSettingsGroup>
      ))}
    </ScrollView>
  );
}

function NotificationSettingsGroup({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.group}>
      <Text role="heading" aria-level={3} style={styles.groupTitle}>
        {title}
      </Text>
      {children}
    </View>
  );
}

interface NotificationSettingsItemProps {
  settings: SettingsRow;
  value?: boolean;
  onChange: (isOn: boolean) => Promise<unknown>;
}

/** It follows the service alone, which tells every device of a change. */
function NotificationSettingsItem({ settings, value = false, onChange }: NotificationSettingsItemProps) {
  const styles = useStyled(makeStyles);
  const { loading, submit } = useSubmit();
  return (
    <Pressable
      role="switch"
      aria-checked={value}
      aria-label={settings.title}
      disabled={loading}
      onPress={() => void submit(() => onChange(!value))}
      style={[styles.item, loading && styles.resting]}
    >
      <Text style={styles.text}>{settings.title}</Text>
      <Toggle isOn={value} />
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    heading: { padding: 16, fontSize: 18, fontWeight: '600', color: theme['text-basic-color'] },
    group: { marginBottom: 16 },
    groupTitle: {
      paddingHorizontal: 16,
      paddingVertical: 8,
      fontSize: 13,
      fontWeight: '600',
      color: theme['text-hint-color'],
    },
    item: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      paddingHorizontal: 16,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    resting: { opacity: 0.5 },
    text: {
      flex: 1,
      paddingVertical: 14,
      fontSize: 16,
      lineHeight: 20,
      color: theme['text-basic-color'],
    },
  });
