import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInput as TextInputHandle } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { store } from '@/store';
import type { Id } from '@/store/records';
import { PlusIcon } from '@/ui/icon';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { keepUnsent, hasArrived, takeUnsent, toSent, type UnsentEntry } from './unsent_entries';

export interface InlineAddInputProps {
  /** the record that gets the entries: what is still unsent comes back with its field */
  ownerId: Id;
  /** the text to begin with, such as the name that is being changed; the field follows it when it changes */
  value?: string;
  /** takes the keyboard when it turns true */
  focus?: boolean;
  placeholder?: string;
  /** when a promise that it returns fails, the text comes back into the field as soon as that is free */
  onSubmit: (text: string) => unknown;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    field: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: theme['border-basic-color-5'] },
  });

/** The one-line field under a list: return hands over the text and leaves the field ready for the next one. */
export function InlineAddInput({
  ownerId,
  value = '',
  focus = false,
  placeholder,
  onSubmit,
}: InlineAddInputProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const input = useRef<TextInputHandle>(null);
  const [text, setText] = useState(value);
  const [given, setGiven] = useState(value);
  // What was being typed comes back when the name has been changed.
  const [draft, setDraft] = useState('');
  if (given !== value) {
    setGiven(value);
    if (!given) setDraft(text);
    setText(value || draft);
  }
  useEffect(() => {
    if (focus) input.current?.focus();
  }, [focus]);

  const typed = useRef(text);
  /** What was being renamed has been deleted: its new name can still be added. */
  const keepNewName = useEffectEvent((name: string) => {
    const left = typed.current.trim();
    if (!value && left && left !== name) keepUnsent(ownerId, { text: left });
  });
  useEffect(() => (value ? () => keepNewName(value) : undefined), [value]);
  useEffect(() => {
    typed.current = text;
  }, [text]);
  const type = (next: string) => {
    typed.current = next;
    setText(next);
  };
  const sending = useRef(0);
  const isThere = useRef(false);
  /** what has come back into the field */
  const offered = useRef<UnsentEntry>(undefined);
  /** Whoever types one entry after another isn't disturbed: it waits until all have their answer. */
  const offerUnsent = () => {
    if (typed.current || sending.current || !isThere.current) return;
    offered.current = takeUnsent(ownerId);
    if (offered.current) type(offered.current.text);
  };
  const offerWhenFree = useEffectEvent(offerUnsent);
  const dropArrived = useEffectEvent(() => {
    const entry = offered.current;
    if (!entry || typed.current !== entry.text || !hasArrived(ownerId, entry)) return;
    type('');
    offerUnsent();
  });
  const keepTyped = useEffectEvent(() => {
    const entry = (value ? draft : typed.current).trim();
    if (!entry) return;
    keepUnsent(ownerId, entry === offered.current?.text ? offered.current : { text: entry }, true);
  });
  useEffect(() => {
    isThere.current = true;
    const stop = store.subscribe(() => dropArrived());
    return () => {
      stop();
      isThere.current = false;
      keepTyped();
    };
  }, []);
  useEffect(() => {
    if (!value) offerWhenFree();
  }, [value]);

  const submit = async () => {
    const entry = text.trim();
    if (!entry) return;
    const sent = toSent(ownerId, entry);
    type('');
    sending.current += 1;
    try {
      await onSubmit(entry);
    } catch {
      keepUnsent(ownerId, sent);
    }
    sending.current -= 1;
    offerUnsent();
  };
  return (
    <TextField
      ref={input}
      plain
      value={text}
      onChangeText={type}
      placeholder={placeholder}
      accessoryLeft={<PlusIcon size={18} color={theme['text-hint-color']} />}
      blurOnSubmit={false}
      returnKeyType="done"
      onSubmitEditing={() => void submit()}
      style={styles.field}
    />
  );
}
