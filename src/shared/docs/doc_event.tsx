import { Trans, useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import type { Id } from '@/store/records';
import { DateTimeText } from '@/ui/date_time_text';
import { UserName } from '../people/user_name';
import { useStyled } from '@/ui/use_styled';

interface DocEventProps {
  /** the key of the sentence */
  text: 'You viewed on' | 'Updated on by' | 'Updated now by';
  date: number;
  userId?: Id | null;
}

/** What somebody did with a doc, and when. */
export function DocEvent({ text, date, userId }: DocEventProps) {
  const styles = useStyled(makeStyles);
  const { t } = useTranslation('date');
  return (
    <Text style={styles.text}>
      <Trans
        t={t}
        i18nKey={text}
        values={{ date }}
        components={{
          DateTime: <DateTimeText format="fullDateTime" style={styles.text} />,
          UserName: <UserName id={userId} />,
          Divider: <Text> </Text>,
        }}
      />
    </Text>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    text: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: theme['text-hint-color'] },
  });
