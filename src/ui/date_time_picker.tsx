import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyButton } from './busy_button';
import { keepWithin } from './date_limits';
import { DateTimeField, type DateTimeMode } from './date_time_field';
import type { SheetHandle } from './sheet';
import { SheetOverlay } from './sheet_overlay';

export interface DateTimePickerProps {
  visible: boolean;
  /** what is being chosen, such as "Due Date" */
  title?: string;
  mode?: DateTimeMode;
  /** where it opens; now without it */
  value?: Date | null;
  min?: Date;
  max?: Date;
  /** called once the picker has gone, so that a question can follow at once */
  onConfirm: (date: Date) => void;
  onCancel: () => void;
}

/** The modal date and time picker. Its owner clears `visible` in both handlers. */
export function DateTimePicker({ visible, ...picker }: DateTimePickerProps) {
  return visible ? <OpenPicker {...picker} /> : null;
}

function OpenPicker({
  mode = 'datetime',
  title = mode === 'date' ? 'Choose a day' : 'Choose a day and time',
  value,
  min,
  max,
  onConfirm,
  onCancel,
}: Omit<DateTimePickerProps, 'visible'>) {
  const sheet = useRef<SheetHandle>(null);
  const confirmed = useRef(false);
  const [date, setDate] = useState(() => value ?? new Date());
  const close = () => sheet.current?.close();
  return (
    <SheetOverlay
      ref={sheet}
      title={title}
      onClosed={() => (confirmed.current ? onConfirm(keepWithin(date, min, max)) : onCancel())}
      footer={
        <View style={styles.buttons}>
          <BusyButton status="basic" style={styles.button} onPress={close}>
            Cancel
          </BusyButton>
          <BusyButton
            style={styles.button}
            onPress={() => {
              confirmed.current = true;
              close();
            }}
          >
            Confirm
          </BusyButton>
        </View>
      }
    >
      <View style={styles.field}>
        <DateTimeField mode={mode} value={date} min={min} max={max} onChange={setDate} />
      </View>
    </SheetOverlay>
  );
}

const styles = StyleSheet.create({
  field: { padding: 16, paddingBottom: 0 },
  buttons: { flexDirection: 'row', gap: 8, padding: 16 },
  button: { flex: 1 },
});
