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

/** What is typed as the next entry of a list. What could not be added comes back into the field once that is free. */
function useNextEntry(ownerId: Id) {
  const [text, setText] = useState('');
  // What comes back must not take the place of a letter that isn't drawn yet.
  const typed = useRef('');
  const type = (next: string) => {
    typed.current = next;
    setText(next);
  };
  const sending = useRef(0);
  const isThere = useRef(false);
  /** what has come back */
  const offered = useRef<UnsentEntry>(undefined);
  /** Whoever types one entry after another isn't disturbed: it waits until all have their answer. */
  const offerUnsent = () => {
    if (typed.current || sending.current || !isThere.current) return;
    offered.current = takeUnsent(ownerId);
    if (offered.current) type(offered.current.text);
  };
  const begin = useEffectEvent(() => offerUnsent());
  const dropArrived = useEffectEvent(() => {
    const entry = offered.current;
    if (!entry || typed.current !== entry.text || !hasArrived(ownerId, entry)) return;
    type('');
    offerUnsent();
  });
  const keepTyped = useEffectEvent(() => {
    const entry = typed.current.trim();
    if (!entry) return;
    keepUnsent(ownerId, entry === offered.current?.text ? offered.current : { text: entry }, true);
  });
  useEffect(() => {
    isThere.current = true;
    begin();
    const stop = store.subscribe(() => dropArrived());
    return () => {
      stop();
      isThere.current = false;
      keepTyped();
    };
  }, []);

  return {
    text,
    type,
    /** for what is an entry though it wasn't typed as one */
    offer(entry: string) {
      keepUnsent(ownerId, { text: entry });
      offerUnsent();
    },
    async send(entry: string, submit: (text: string) => unknown) {
      const sent = toSent(ownerId, entry);
      sending.current += 1;
      try {
        await submit(entry);
      } catch {
        keepUnsent(ownerId, sent);
      }
      sending.current -= 1;
      offerUnsent();
    },
  };
}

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
  useEffect(() => {
    if (focus) input.current?.focus();
  }, [focus]);

  const entry = useNextEntry(ownerId);
  /** the name that is or was being changed, and what it is to become */
  const [change, setChange] = useState({ name: value, text: value });
  const [given, setGiven] = useState(value);
  if (given !== value) {
    setGiven(value);
    if (value) setChange({ name: value, text: value });
  }
  /** What had the name has been deleted: the new one can still be added. */
  const offerNewName = useEffectEvent(() => {
    const left = change.text.trim();
    if (left && left !== change.name) entry.offer(left);
  });
  useEffect(() => {
    if (!value) offerNewName();
  }, [value]);

  const text = value ? change.text : entry.text;
  const type = value ? (next: string) => setChange({ name: value, text: next }) : entry.type;
  const submit = () => {
    const given = text.trim();
    if (!given) return;
    type('');
    void entry.send(given, onSubmit);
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
      onSubmitEditing={submit}
      style={styles.field}
    />
  );
}
