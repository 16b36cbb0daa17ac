import { useEffect, useImperativeHandle, useMemo, useRef, useState, type Ref } from 'react';
import {
  Platform,
  StyleSheet,
  useWindowDimensions,
  View,
  type BlurEvent,
  type TextInput as TextInputHandle,
  type TextStyle,
} from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { Id, LabelRecord, UserRecord } from '@/store/records';
import { insertTextAtPosition, removeTextAfter } from '../mentions';
import { keepFocus } from '@/ui/keep_focus';
import { useIsLowWindow } from '@/ui/keyboard_room';
import { TextInput } from '@/ui/text_input';
import { useStyled } from '@/ui/use_styled';
import { openDraft } from './draft';
import { followChosen, getMentionTerm, type Chosen } from './mention_term';
import type { MentionWords } from './mention_texts';
import { getSuggestedName, SUGGESTION_HEIGHT, Suggestions, type Suggestion } from './suggestions';
import { useTyping } from './use_typing';

export interface EditorHandle {
  getText: () => string;
  /** gives what was written, and begins anew */
  take: () => string;
  focus: () => void;
}

interface PlenorEditorProps {
  ref?: Ref<EditorHandle>;
  /** under it the device keeps what hasn't been sent */
  id?: Id;
  /** where the others see that somebody is typing */
  discussionId?: Id;
  type?: string;
  /** to begin with */
  text?: string;
  placeholder?: string;
  users: readonly UserRecord[];
  userLabels: readonly LabelRecord[];
  words: MentionWords;
  allowedSpecialSuggestions?: readonly string[];
  /** the height above the field that suggestions may take */
  room: number;
  /** hears how much of it they take: the bar around the field has to reach as far */
  onSuggestionsHeight: (height: number) => void;
  onTextChanged?: (text: string) => void;
  /** a touch begins on the field, or a press of the mouse */
  onPress?: () => void;
  onFocus?: () => void;
  onBlur?: () => void;
}

const LEAST_ROWS = 3;
/** Of the window's height: what the keyboard, the top bar and some messages need. */
const KEPT_FREE = 600;

/** The field in which messages are written. It keeps its text to itself, so that a letter draws nothing else. */
export function PlenorEditor({
  ref,
  id,
  discussionId,
  type,
  text: firstText = '',
  placeholder = 'Type a message...',
  users,
  userLabels,
  words,
  allowedSpecialSuggestions,
  room,
  onSuggestionsHeight,
  onTextChanged,
  onPress,
  onFocus,
  onBlur,
}: PlenorEditorProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const { height } = useWindowDimensions();
  const isLow = useIsLowWindow();
  const field = useRef<TextInputHandle>(null);
  const panel = useRef<View>(null);
  const typing = useTyping({ type, id: discussionId, userId: useCurrentUserId() });

  const [text, setText] = useState(firstText);
  const [selection, setSelection] = useState({ start: firstText.length, end: firstText.length });
  const [focused, setFocused] = useState(false);
  const [chosen, setChosen] = useState<Chosen | null>(null);
  // Fields put the caret at the end of a text that is set by code, and tell nobody.
  const [placed, setPlaced] = useState<typeof selection>();
  useEffect(() => {
    if (!placed) return;
    const frame = requestAnimationFrame(() => setPlaced(undefined));
    return () => cancelAnimationFrame(frame);
  }, [placed]);

  // A tap on "Send" may come before the last letter is drawn.
  const latest = useRef(firstText);
  const change = (next: string, caret: number) => {
    const before = latest.current;
    setChosen((last) => followChosen(last, before, next));
    latest.current = next;
    setText(next);
    setSelection({ start: caret, end: caret });
    draft?.change(next);
    onTextChanged?.(next);
  };

  const [draft] = useState(() => (id ? openDraft(id) : undefined));
  const restored = useRef(change);
  useEffect(() => {
    restored.current = change;
  });
  useEffect(() => {
    void draft?.restore().then((stored) => {
      if (stored && !latest.current) restored.current(stored, stored.length);
    });
    return () => void draft?.save();
  }, [draft]);

  useImperativeHandle(ref, () => ({
    getText: () => latest.current,
    take() {
      const written = latest.current;
      restored.current('', 0);
      typing.stop();
      void draft?.save();
      return written;
    },
    focus: () => field.current?.focus(),
  }));

  const names = useMemo(() => [...words.tokens.keys()], [words]);
  const term =
    focused && text && selection.start === selection.end
      ? getMentionTerm({ text, caret: selection.start, names, chosen })
      : null;

  const begin = selection.start - (term?.length ?? 0);
  /** where the mention begins whose suggestions the user has closed */
  const [closedAt, setClosedAt] = useState<number>();
  if (term === null && closedAt !== undefined) setClosedAt(undefined);
  const closeSuggestions = () => {
    setClosedAt(begin);
    field.current?.focus();
  };

  const insert = (suggestion: Suggestion) => {
    const name = getSuggestedName(suggestion, words);
    const inserted = `${name} `;
    const rest = removeTextAfter(text, begin, term?.length ?? 0);
    const caret = begin + inserted.length;
    change(insertTextAtPosition(rest, inserted, begin), caret);
    setPlaced({ start: caret, end: caret });
    setChosen({ at: begin - 1, name });
    field.current?.focus(); // a key has chosen in the panel itself
  };
  const leave = (event: BlurEvent) => {
    if (staysWithin(event, [field.current, panel.current])) return;
    typing.stop();
    setFocused(false);
    void draft?.save();
    onBlur?.();
  };

  return (
    <>
      <View onTouchStart={onPress} onPointerDown={onPress} style={styles.editor}>
        <TextInput
          ref={field}
          multiline
          value={text}
          selection={placed}
          placeholder={placeholder}
          aria-label={placeholder}
          placeholderTextColor={theme['text-hint-color']}
          selectionColor={theme['background-primary-color']}
          enablesReturnKeyAutomatically
          onChangeText={(next) => {
            change(next, Math.max(0, selection.end + next.length - latest.current.length));
            typing.type(next);
          }}
          onSelectionChange={({ nativeEvent }) => setSelection(nativeEvent.selection)}
          onFocus={() => {
            onFocus?.();
            setFocused(true);
          }}
          onBlur={leave}
          style={[styles.field, isLow && styles.lowField]}
        />
      </View>
      {/* After the field, so that the Tab key leads to it. */}
      {term !== null && begin !== closedAt && (
        <View ref={panel} {...keepFocus} onBlur={leave} style={styles.suggestions}>
          <Suggestions
            term={term}
            users={users}
            userLabels={userLabels}
            allowedSpecialSuggestions={allowedSpecialSuggestions}
            maxHeight={Math.min(Math.max(LEAST_ROWS * SUGGESTION_HEIGHT, height - KEPT_FREE), room)}
            onHeight={onSuggestionsHeight}
            onSelect={insert}
            onClose={closeSuggestions}
          />
        </View>
      )}
    </>
  );
}

/** In a browser: whether the focus only moves between those. */
function staysWithin({ nativeEvent }: BlurEvent, views: readonly unknown[]) {
  const { relatedTarget: next } = nativeEvent as { relatedTarget?: Node | null };
  return Platform.OS === 'web' && !!next && views.some((view) => (view as Node | null)?.contains(next));
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    editor: { flex: 1, minWidth: 0 },
    suggestions: { position: 'absolute', left: 0, right: 0, top: 0 },
    // Above its lines the suggestions need room.
    lowField: { maxHeight: 84 },
    field: {
      minHeight: 44,
      maxHeight: 160,
      // With more the hint breaks in two on the narrowest phones.
      paddingLeft: 4,
      paddingTop: 12,
      paddingBottom: 12,
      fontSize: 16,
      lineHeight: 20,
      color: theme['text-basic-color'],
      outlineWidth: 0,
      outlineStyle: 'solid',
      // Browsers let a field grow with its text only on demand, phones always.
      ...(Platform.OS === 'web' && ({ fieldSizing: 'content' } as TextStyle)),
    },
  });
