import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { DateTimePicker } from '@/ui/date_time_picker';
import { DateTimeText } from '@/ui/date_time_text';
import { useStyled } from '@/ui/use_styled';

interface DateColumnProps {
  label: string;
  /** milliseconds; null: there is none yet */
  value: number | null;
  min?: number | null;
  max?: number | null;
  onChange: (value: number) => void;
}

const toDate = (time?: number | null) => (time ? new Date(time) : undefined);

/** One of two dates that stand side by side in a form. A press lets the user choose it. */
export function DateColumn({ label, value, min, max, onChange }: DateColumnProps) {
  const styles = useStyled(makeStyles);
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={styles.column}>
      <Pressable
        role="button"
        onPress={() => setOpen(true)}
        style={({ pressed }) => [styles.box, pressed && styles.pressed]}
      >
        <Text style={styles.label}>{label}</Text>
        {value ? (
          <DateTimeText format="fullDate" style={styles.date}>
            {value}
          </DateTimeText>
        ) : (
          <Text style={[styles.date, styles.none]}>Not set</Text>
        )}
      </Pressable>
      <DateTimePicker
        visible={isOpen}
        mode="date"
        value={toDate(value)}
        min={toDate(min)}
        max={toDate(max)}
        onConfirm={(date) => {
          setOpen(false);
          onChange(date.getTime());
        }}
        onCancel={() => setOpen(false)}
      />
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    column: { flex: 1 },
    box: {
      minHeight: 60,
      justifyContent: 'center',
      gap: 2,
      paddingHorizontal: 12,
      paddingVertical: 8,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-control-color'],
    },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    label: { fontSize: 13, color: theme['text-hint-color'] },
    date: { fontSize: 16, color: theme['text-basic-color'] },
    none: { color: theme['text-hint-color'] },
  });
