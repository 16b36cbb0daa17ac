import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { useEffect, useEffectEvent } from 'react';
import { keepWithin } from './date_limits';
import type { DateTimePickerProps } from './date_time_picker';

/** Android has dialogs of its own: one for the day and one for the hour, which follow each other. */
export function DateTimePicker({
  visible,
  mode = 'datetime',
  value,
  min,
  max,
  onConfirm,
  onCancel,
}: DateTimePickerProps) {
  const open = useEffectEvent(() => {
    const ask = (step: 'date' | 'time', from: Date) =>
      DateTimePickerAndroid.open({
        mode: step,
        value: from,
        minimumDate: min,
        maximumDate: max,
        onChange: (event, date) => {
          if (event.type !== 'set' || !date) onCancel();
          else if (step === 'date' && mode === 'datetime') ask('time', date);
          else onConfirm(keepWithin(date, min, max));
        },
      });
    ask(mode === 'time' ? 'time' : 'date', value ?? new Date());
  });
  useEffect(() => {
    if (!visible) return;
    open();
    return () => {
      DateTimePickerAndroid.dismiss('date');
      DateTimePickerAndroid.dismiss('time');
    };
  }, [visible]);
  return null;
}
