import { addDays, isSameDay, isToday } from 'date-fns';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useUpdatingMemo } from '@/core/utils/use_updating_memo';
import { DateTimeText } from '@/ui/date_time_text';
import { useStyled } from '@/ui/use_styled';
import type { MessageProps } from './message';

type Dated = { created_at?: string } | undefined;

/** Whether the message is the first of its day; the first of all has no older one. */
export const isNewDay = (message: Dated, older: Dated): boolean =>
  !!message?.created_at &&
  !(older?.created_at && isSameDay(new Date(message.created_at), new Date(older.created_at)));

/** The divider before a message that begins a day. */
export function DiscussionDay({
  currentMessage,
  previousMessage,
  nextMessage,
  inverted,
}: MessageProps & { inverted?: boolean }) {
  const older = inverted ? previousMessage : nextMessage;
  return isNewDay(currentMessage, older) ? <Divider day={currentMessage!.created_at} /> : null;
}

export function Divider({ day }: { day?: string }) {
  const styles = useStyled(makeStyles);
  const { t } = useTranslation('date');
  const period = useUpdatingMemo(() => {
    const date = new Date(day ?? NaN);
    if (isToday(date)) return 'Today';
    return isToday(addDays(date, 1)) ? 'Yesterday' : '';
  }, [day]);
  return (
    <View style={styles.row}>
      <View style={styles.line} />
      {period ? (
        <Text style={styles.label}>{t(`periods.${period}`)}</Text>
      ) : (
        <DateTimeText format="longDate" style={styles.label}>
          {day || 'none'}
        </DateTimeText>
      )}
      <View style={styles.line} />
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingTop: 7, paddingBottom: 12 },
    line: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: theme['border-basic-color-5'] },
    label: { fontSize: 12, color: theme['text-hint-color'] },
  });
