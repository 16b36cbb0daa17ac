import { Trans, useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import type { MessageRecord } from '@/store/records';
import { DateTimeText } from '@/ui/date_time_text';
import { useStyled } from '@/ui/use_styled';

const SENTENCES: { [Subtype in NonNullable<MessageRecord['subtype']>]?: 'dueDate' | 'startDate' } = {
  due_date: 'dueDate',
  addTaskDeadline: 'dueDate',
  changeTaskDeadline: 'dueDate',
  addTaskStartDate: 'startDate',
  changeTaskStartDate: 'startDate',
};

/** Nothing stands for the present moment elsewhere, so a missing date is one that can't be read. */
const NO_DATE = 'none';

const SLASHED = /(\d{2})\/(\d{2})\/(\d{4})/;
const ISO = /\d{4}-[01]\d-[0-3]\dT[0-2]\d:[0-5]\d:[0-5]\d\.\d+([+-][0-2]\d:[0-5]\d|Z)/;

/** The first date that the service has written into its text. */
function findDate(text: string): string {
  const [, month, day, year] = SLASHED.exec(text) ?? [];
  if (year) return new Date(Number(year), Number(month) - 1, Number(day)).toISOString();
  return ISO.exec(text)?.[0] ?? NO_DATE;
}

/** The text tells the day alone, and which one it is depends on the time zone. */
function getDate(message: MessageRecord): string {
  const { system_message_data: data = (message as any).system_comment_data } = message;
  const date = data?.date;
  return (typeof date === 'object' ? date?.iso : date) || findDate(message.text ?? '');
}

/** The sentence for what the service notes by itself, and its date; nothing for what it has put into words. */
export function getSystemMessageBody(message: MessageRecord) {
  const sentence = message.subtype && SENTENCES[message.subtype];
  return sentence && { key: `systemMessagesMobile.${sentence}`, date: getDate(message) };
}

export function SystemSentence({ i18nKey, date, small }: { i18nKey: string; date: string; small?: boolean }) {
  const styles = useStyled(makeStyles);
  const { t } = useTranslation('chat');
  const style = [styles.text, small && styles.small];
  return (
    <Text style={style}>
      <Trans
        t={t}
        i18nKey={i18nKey}
        values={{ date }}
        components={{ DateTime: <DateTimeText format="dateTime" style={style} /> }}
      />
    </Text>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    text: { marginBottom: 5, fontSize: 16, lineHeight: 22, color: theme['text-basic-color'] },
    small: { fontSize: 14, lineHeight: 20 },
  });
