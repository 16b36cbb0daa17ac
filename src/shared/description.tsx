import { useRef } from 'react';
import {
  Pressable,
  StyleSheet,
  Text,
  View,
  type TextInput as TextInputHandle,
  type TextStyle,
} from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { EditIcon, InfoIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { PlenorMarkdown } from './markdown';
import { TextField } from '@/ui/text_field';
import { useEndOfEdit } from '@/ui/use_end_of_edit';
import { useStyled } from '@/ui/use_styled';
import { isBlank, useTextEdit } from './use_text_edit';

interface DescriptionPaneProps {
  /** without it there is no "Save" either: the text is saved when the field is left */
  title?: string;
  value?: string | null;
  /** called with a changed text, or null for an empty one; a promise tells whether it has been saved */
  onChange: (text: string | null) => unknown;
  onInputChange?: (text: string) => void;
  onEditBegin?: () => void;
  onEditEnd?: () => void;
  /** shows the field also while nobody edits */
  forceEdit?: boolean;
  /** only shows the text */
  readOnly?: boolean;
  /** under it the device keeps what hasn't been saved */
  draftKey?: string;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    pane: { paddingHorizontal: 16, paddingVertical: 8 },
    header: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 32 },
    title: { flex: 1, fontSize: 14, color: theme['text-hint-color'] },
    text: { fontSize: 15, lineHeight: 22, color: theme['text-basic-color'] },
    shownText: { paddingVertical: 4 },
    // Browsers let a field grow with its text only on demand, phones always.
    field: { minHeight: 44, paddingVertical: 4, fieldSizing: 'content' } as TextStyle,
    edit: { marginVertical: -6, marginRight: -14 },
    draft: { flexDirection: 'row', alignItems: 'center' },
    refused: { fontSize: 13, color: theme['text-danger-color'] },
  });

const MARKDOWN_STYLES = { text: { fontSize: 15, lineHeight: 22 } };

/** A long text that is edited where it stands. Its links can be tapped; a tap beside them begins the editing. */
export function DescriptionPane({
  title,
  value,
  onChange,
  onInputChange,
  onEditBegin,
  onEditEnd,
  forceEdit,
  readOnly,
  draftKey,
}: DescriptionPaneProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const input = useRef<TextInputHandle>(null);
  const { text, isEditing, isRefused, begin, type, end, draft, takeDraft, dropDraft } = useTextEdit(
    value,
    onChange,
    readOnly ? undefined : draftKey,
  );
  const finish = () => {
    end();
    onEditEnd?.();
  };
  // An empty or refused text stands open by itself: it must not keep the user on the screen.
  const { next, leave } = useEndOfEdit(isEditing && !isBlank(text) && !isRefused, finish);
  if (readOnly && isBlank(text)) return null;
  return (
    <View style={styles.pane}>
      {title ? (
        <View style={styles.header}>
          <InfoIcon size={16} color={theme['text-hint-color']} />
          <Text style={styles.title}>{title}</Text>
          {isEditing && !isBlank(text) && (
            <BusyButton size="small" onPress={finish}>
              Save
            </BusyButton>
          )}
          {!isEditing && !forceEdit && !readOnly && (
            <IconButton ref={next} label={`Edit ${title}`} onPress={begin} style={styles.edit}>
              <EditIcon size={16} color={theme['text-hint-color']} />
            </IconButton>
          )}
        </View>
      ) : null}
      {isEditing || forceEdit ? (
        <TextField
          ref={input}
          plain
          multiline
          aria-label={title ?? 'Description'}
          value={text}
          placeholder="Add a description..."
          autoCapitalize="none"
          // A pane that is empty from the start must not open the keyboard, nor one whose text was refused.
          autoFocus={isEditing && !isBlank(text) && !isRefused}
          onChangeText={(typed) => {
            type(typed);
            onInputChange?.(isBlank(typed) ? '' : typed);
          }}
          onFocus={onEditBegin}
          onBlur={leave}
          onSubmitEditing={() => isBlank(text) && input.current?.blur()}
          textStyle={[styles.text, styles.field]}
        />
      ) : (
        <Pressable
          ref={title ? undefined : next}
          // A button's content is one thing to screen readers, and they could open no link in it: with a title they
          // have the button beside that.
          role={readOnly || title ? undefined : 'button'}
          accessible={!readOnly && !title}
          tabIndex={readOnly || title ? -1 : 0}
          disabled={readOnly}
          onPress={begin}
          style={styles.shownText}
        >
          <PlenorMarkdown styles={MARKDOWN_STYLES}>{text}</PlenorMarkdown>
        </Pressable>
      )}
      {isRefused && <Text style={styles.refused}>Not saved yet</Text>}
      {draft !== undefined && (
        <View style={styles.draft}>
          <Text numberOfLines={2} style={styles.title}>
            You haven’t saved this yet: “{draft.trim()}”
          </Text>
          <BusyButton size="small" appearance="ghost" onPress={takeDraft}>
            Go on
          </BusyButton>
          <BusyButton size="small" appearance="ghost" status="basic" onPress={dropDraft}>
            Discard
          </BusyButton>
        </View>
      )}
    </View>
  );
}
