import { formatDistanceToNow } from 'date-fns';
import { useContext } from 'react';
import { Text, type TextProps } from 'react-native';
import { formatDate, type DateFormatSet, type DateValue } from '@/core/dates';
import { useTheme } from '@/core/theme';
import { LocaleContext, type LocaleSettings } from '@/core/locale';
import { useUpdatingMemo } from '@/core/utils/use_updating_memo';

type Child = DateValue | null | undefined | false;

export interface DateTimeTextProps extends Omit<TextProps, 'children'> {
  /** the date: milliseconds as text will do; nothing, 0 and an empty text stand for now */
  children?: Child | readonly Child[];
  /** the name of one of the user's formats, or a pattern */
  format?: keyof DateFormatSet | (string & {});
  /** in place of the date, how long ago or ahead it is */
  fromNow?: boolean;
}

function readDate(value: Child): Date {
  if (!value) return new Date();
  const text = typeof value === 'string' ? value.trim() : value;
  return new Date(Number(text) || text);
}

function write(value: Child, format: string | undefined, fromNow: boolean, locale?: LocaleSettings): string {
  const date = readDate(value);
  if (Number.isNaN(date.getTime())) return '';
  if (fromNow) return formatDistanceToNow(date, { addSuffix: true, locale: locale?.getLocale() });
  if (!format) return '';
  return locale ? locale.formatDate(date, format) : formatDate(date, format);
}

/** A date or time as the user likes to read it. What can't be read as one shows as an empty text. */
export function DateTimeText({ children, format, fromNow = false, style, ...text }: DateTimeTextProps) {
  const color = useTheme()['text-basic-color'];
  const locale = useContext(LocaleContext);
  const value = (Array.isArray(children) ? children[0] : children) as Child;
  const written = useUpdatingMemo(
    () => write(value, format, fromNow, locale),
    [value, format, fromNow, locale],
  );
  return (
    <Text {...text} style={[{ color }, style]}>
      {written}
    </Text>
  );
}
