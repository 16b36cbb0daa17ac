import { isToday } from 'date-fns';
import { useContext } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { LocaleContext } from '@/core/locale';
import { useActiveUserStatus } from '@/domain/users/statuses';
import { Emoji } from '@/ui/emoji';
import { useStyled } from '@/ui/use_styled';

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    name: { flexShrink: 1, fontSize: 16, fontWeight: '500', color: theme['text-basic-color'] },
    until: { flexShrink: 1, fontSize: 14, color: theme['text-hint-color'] },
  });

/** The emoji of a member's status, by the id of the account; with `details` its name and end too. */
export function UserStatusMarker({
  userId,
  size = 16,
  details,
}: {
  userId?: string;
  size?: number;
  details?: boolean;
}) {
  const { t } = useTranslation('date');
  const styles = useStyled(makeStyles);
  const locale = useContext(LocaleContext);
  const status = useActiveUserStatus(userId);
  if (!status) return null;
  const emoji = status.emoji || 'balloon';
  if (!details) return <Emoji name={emoji} size={size} />;
  const end = status.end_date ? new Date(status.end_date) : undefined;
  return (
    <View style={styles.row}>
      <Emoji name={emoji} />
      <Text style={styles.name}>{status.name}</Text>
      {end && locale && (
        <Text style={styles.until}>
          {t('until', { date: locale.formatDate(end, isToday(end) ? 'time' : 'dateTime') })}
        </Text>
      )}
    </View>
  );
}
