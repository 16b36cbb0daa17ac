import { useContext, useMemo, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { ThemeConstants, type Theme } from '@/core/theme';
import { LocaleContext } from '@/core/locale';
import type { ScreenProps } from '@/navigation/layouts';
import type { DATE_RANGE_PICKER } from '@/navigation/screens';
import { BusyButton } from '@/ui/busy_button';
import { DateTimeText } from '@/ui/date_time_text';
import { Month } from '@/ui/month';
import { ModalDefaultV2Screen, type SheetHandle } from '@/ui/screen';
import { useStyled } from '@/ui/use_styled';
import { beginChoice, chooseDay, getMarks } from './date_range';

/** The brand's colour is light in every theme, and so needs dark figures. */
const MARK = { color: ThemeConstants.colors.colorBrand, textColor: ThemeConstants.colors.colorBlack };

/** Asks for a period of days. */
export function DateRangePickerScreen({
  componentId,
  value,
  onSubmit,
  onRemove,
}: ScreenProps<typeof DATE_RANGE_PICKER>) {
  const styles = useStyled(makeStyles);
  const firstDay = useContext(LocaleContext)?.weekStart;
  const sheet = useRef<SheetHandle>(null);
  const [choice, setChoice] = useState(() => beginChoice(value, new Date()));
  const { start, end } = choice;
  const marks = useMemo(() => getMarks({ start, end }, MARK), [start, end]);
  const closeAfter = (act?: () => void) => () => {
    act?.();
    sheet.current?.close();
  };
  return (
    <ModalDefaultV2Screen
      ref={sheet}
      componentId={componentId}
      title="Select dates"
      level="1"
      autoOpen
      footer={
        <View style={styles.buttons}>
          {value && (
            <BusyButton
              status="danger"
              appearance="ghost"
              onPress={closeAfter(onRemove)}
              style={styles.button}
            >
              Clear
            </BusyButton>
          )}
          <BusyButton status="basic" onPress={closeAfter()} style={styles.button}>
            Cancel
          </BusyButton>
          <BusyButton onPress={closeAfter(() => onSubmit({ start, end }))} style={styles.button}>
            Select
          </BusyButton>
        </View>
      }
    >
      <Text aria-live="polite" style={styles.range}>
        <DateTimeText format="fullDate">{start}</DateTimeText>
        {' – '}
        <DateTimeText format="fullDate">{end}</DateTimeText>
      </Text>
      <Month
        markedDates={marks}
        firstDay={firstDay}
        showSixWeeks
        onDayPress={({ year, month, day }) => setChoice(chooseDay(choice, new Date(year, month - 1, day)))}
      />
    </ModalDefaultV2Screen>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    range: {
      paddingHorizontal: 16,
      paddingBottom: 8,
      fontSize: 16,
      fontWeight: '500',
      color: theme['text-basic-color'],
    },
    buttons: { flexDirection: 'row', justifyContent: 'center', gap: 8, padding: 16 },
    button: { flex: 1 },
  });
