import NativePicker from '@react-native-community/datetimepicker';
import { useThemeName, useTheme } from '@/core/theme';

export type DateTimeMode = 'date' | 'time' | 'datetime';

export interface DateTimeFieldProps {
  mode: DateTimeMode;
  value: Date;
  min?: Date;
  max?: Date;
  onChange: (date: Date) => void;
}

/** The system's own date and time control, in its place on the page. */
export function DateTimeField({ mode, value, min, max, onChange }: DateTimeFieldProps) {
  const theme = useTheme();
  return (
    <NativePicker
      mode={mode}
      display={mode === 'time' ? 'spinner' : 'inline'}
      value={value}
      minimumDate={min}
      maximumDate={max}
      accentColor={theme['background-primary-color']}
      themeVariant={useThemeName() === 'dark' ? 'dark' : 'light'}
      onChange={(_event, date) => date && onChange(date)}
    />
  );
}
