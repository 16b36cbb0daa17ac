import { format, parse } from 'date-fns';
import { useThemeName, useTheme } from '@/core/theme';
import type { DateTimeFieldProps } from './date_time_field';

const kinds = {
  date: { type: 'date', pattern: 'yyyy-MM-dd' },
  time: { type: 'time', pattern: 'HH:mm' },
  datetime: { type: 'datetime-local', pattern: "yyyy-MM-dd'T'HH:mm" },
} as const;

/** React Native's own for browsers, which an element of the browser doesn't get by itself. */
const FONT = '-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif';

const names = { date: 'Date', time: 'Time', datetime: 'Date and time' };

/** The browser's own date and time control. It reads and writes local time. */
export function DateTimeField({ mode, value, min, max, onChange }: DateTimeFieldProps) {
  const theme = useTheme();
  const dark = useThemeName() === 'dark';
  const { type, pattern } = kinds[mode];
  return (
    <input
      type={type}
      aria-label={names[mode]}
      defaultValue={format(value, pattern)}
      min={min && format(min, pattern)}
      max={max && format(max, pattern)}
      onChange={(event) => {
        const date = parse(event.target.value, pattern, value);
        if (Number.isNaN(date.getTime())) return;
        // A mere day keeps the hour, as on phones.
        if (mode === 'date') date.setHours(value.getHours(), value.getMinutes(), value.getSeconds());
        onChange(date);
      }}
      style={{
        boxSizing: 'border-box',
        width: '100%',
        height: 48,
        padding: '0 12px',
        fontFamily: FONT,
        fontSize: 16,
        color: theme['text-basic-color'],
        background: theme['background-basic-color-1'],
        border: `1px solid ${theme['border-control-color']}`,
        borderRadius: 8,
        colorScheme: dark ? 'dark' : 'light',
      }}
    />
  );
}
