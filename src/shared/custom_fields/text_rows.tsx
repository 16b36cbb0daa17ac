import { useState } from 'react';
import { Platform, StyleSheet, type TextStyle } from 'react-native';
import { showFailure } from '@/core/errors';
import { useTheme, type Theme } from '@/core/theme';
import { validateEmail } from '@/core/utils/validators';
import type { CustomFieldType } from '@/core/enums';
import { links } from '@/platform/links';
import { RowText } from '@/ui/action_item';
import { EditIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { splitLinks } from '@/ui/linkified_text';
import { TextField, type TextFieldProps } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { keepAmount, keepPhoneNumber, writeAmount } from './amounts';
import { FieldFrame, type FieldRowProps } from './field_row';
import { toText, useTypedValue } from '@/ui/use_typed_value';

export interface TextKind {
  inputMode?: TextFieldProps['inputMode'];
  clean?: (text: string) => string;
  isValid?: (text: string) => boolean;
  /** what a tap on the value opens */
  getAddress?: (text: string) => string;
}

/** iPhones have a link of their own for places, and Android looks a text up only as a question. */
const getMapAddress = (place: string) =>
  `${Platform.OS === 'ios' ? 'maps:' : 'geo:0,0'}?q=${encodeURIComponent(place)}`;

const hasLink = (text: string) => splitLinks(text).some(({ url }) => url);

export const TEXT_KINDS: Partial<Record<CustomFieldType, TextKind>> = {
  text: {},
  number: { inputMode: 'decimal', clean: keepAmount },
  currency: { inputMode: 'decimal', clean: keepAmount },
  phone: { inputMode: 'tel', clean: keepPhoneNumber, getAddress: (text) => `tel:${text}` },
  email: { inputMode: 'email', isValid: validateEmail, getAddress: (text) => `mailto:${text}` },
  url: {
    inputMode: 'url',
    isValid: hasLink,
    getAddress: (text) => (/^((https?|ftps?):)?\/\//i.test(text) ? text : `http://${text}`),
  },
  location: { getAddress: getMapAddress },
};

/** A value that is typed: it is read until the pencil makes it a text box. */
export function TextRow({ field, value, onChange }: FieldRowProps) {
  const styles = useStyled(makeStyles);
  const { inputMode, clean, isValid, getAddress } = TEXT_KINDS[field.type!] ?? {};
  const { text, isEditing, edit, type, save } = useTypedValue(value, { clean, isValid, onSave: onChange });
  const [isAsked, setAsked] = useState(false); // for the box, rather than there from the start
  const leave = () => {
    setAsked(false); // unsent, it comes back while the user writes elsewhere
    save();
  };
  if (onChange && isEditing)
    return (
      <FieldFrame field={field}>
        <ValueBox
          autoFocus={isAsked}
          aria-label={field.name}
          inputMode={inputMode}
          multiline={field.type === 'text'}
          value={text}
          onChangeText={type}
          onBlur={leave}
        />
      </FieldFrame>
    );

  const open = () => void links.open(getAddress!(text)).catch(showFailure);
  const startEdit = () => {
    setAsked(true);
    edit();
  };
  return (
    <FieldFrame
      field={field}
      copiedValue={text}
      onPress={!!getAddress && !!text && open}
      accessory={onChange && <EditButton name={field.name} onPress={startEdit} />}
    >
      <RowText style={getAddress && styles.link}>
        {field.type === 'currency' && field.currency ? writeAmount(text, field.currency) : toText(text)}
      </RowText>
    </FieldFrame>
  );
}

export function EditButton({ name, onPress }: { name?: string; onPress: () => void }) {
  const hint = useTheme()['text-hint-color'];
  return (
    <IconButton label={`Edit ${name}`} onPress={onPress}>
      <EditIcon size={16} color={hint} />
    </IconButton>
  );
}

/** The text box of a row, as high as the row without its margins. */
export function ValueBox({ style, ...field }: TextFieldProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  return (
    <TextField
      plain
      placeholder="Set value..."
      placeholderTextColor={theme['text-primary-color']}
      {...field}
      style={[styles.box, style]}
      textStyle={[styles.text, field.multiline && styles.lines]}
    />
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    link: { textDecorationLine: 'underline' },
    box: { flex: 1, marginVertical: -4 },
    text: { fontSize: 16, color: theme['text-basic-color'] },
    // Browsers let a field grow with its text only on demand, phones always.
    lines: { minHeight: 44, paddingVertical: 12, fieldSizing: 'content' } as TextStyle,
  });
