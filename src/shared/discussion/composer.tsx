import { useContext, useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { createAlert } from '@/core/alerts';
import { useTheme, type Theme } from '@/core/theme';
import { AppStateContext } from '@/domain/app_state';
import { useFindablePeople } from '@/domain/projects/hooks';
import { useCurrentUserRole } from '@/domain/users/hooks';
import { ShownIdContext } from '@/navigation/shown_component';
import type { Id, LabelRecord, UserRecord } from '@/store/records';
import { CloseIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { keepFocus } from '@/ui/keep_focus';
import { Menu, type MenuController } from '@/ui/menu';
import { useOnBack } from '@/ui/use_on_back';
import { useStyled } from '@/ui/use_styled';
import { DiscussionActions } from './actions_strip';
import { AudioRecorder, type RecorderController } from './audio_recorder';
import { PlenorEditor, type EditorHandle } from './editor';
import { GifPicker } from './gif_picker';
import type { MentionWords } from './mention_texts';
import type { EditedMessage } from './use_edited_message';
import type { PostMessage } from './use_post_message';
import { SendButton } from './send_button';

interface ComposerProps {
  id: Id;
  type: string;
  users: readonly UserRecord[];
  userLabels: readonly LabelRecord[];
  words: MentionWords;
  allowedSpecialSuggestions?: readonly string[];
  placeholder: string;
  canHideFromGuests?: boolean;
  /** the height of what lies above */
  room: number;
  edited: EditedMessage;
  postMessage: PostMessage;
}

/** What stands under the messages: a field for the next one, or for the one that is being changed. */
export function Composer({
  id,
  type,
  users,
  userLabels,
  words,
  allowedSpecialSuggestions,
  placeholder,
  canHideFromGuests,
  room,
  edited,
  postMessage,
}: ComposerProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const { isConnected } = useContext(AppStateContext);
  const isGuest = useCurrentUserRole() === 'client';
  const editor = useRef<EditorHandle>(null);
  const recorder = useRef<RecorderController>(null);
  const sendMenu = useRef<MenuController>(null);
  const [focused, setFocused] = useState(false);
  const [inputPressed, setInputPressed] = useState(false);
  const [hasText, setHasText] = useState(false);
  const [isRecording, setRecording] = useState(false);
  const [isChoosingGif, setChoosingGif] = useState(false);
  const [suggestionsHeight, setSuggestionsHeight] = useState(0);

  useFocusOnEdit(edited, editor);
  const { messageId } = edited;
  const screenId = useContext(ShownIdContext);
  useOnBack(messageId ? screenId : undefined, () => {
    edited.cancel();
    return true;
  });
  if (messageId && isRecording) setRecording(false); // or the microphone would go on again after the edit

  const pressInput = () => {
    setInputPressed(true);
    setTimeout(() => setInputPressed(false));
  };
  const send = (hidden?: string[]) => {
    // Nothing is left for a fast second tap.
    const text = isConnected && editor.current?.getText().trim() ? editor.current.take() : '';
    if (text) postMessage({ text: text.replace('\uFFFC', ''), hidden });
  };
  const fail = (error: unknown) => {
    createAlert('error', (error as Error | undefined)?.message ?? String(error));
    setRecording(false);
  };

  const findable = useFindablePeople(users);
  const shared = {
    ref: editor,
    users: type === 'chat' ? users : findable,
    userLabels,
    words,
    allowedSpecialSuggestions,
    placeholder,
    room,
    onSuggestionsHeight: setSuggestionsHeight,
    onPress: pressInput,
    onFocus: () => setFocused(true),
    onBlur: () => setFocused(false),
  };
  const canHide = canHideFromGuests && !isGuest && users.some(({ role }) => role === 'client');

  const drawField = () => {
    if (messageId)
      return (
        <PlenorEditor
          key={messageId}
          {...shared}
          text={edited.text}
          onTextChanged={(text) => edited.change(text)}
        />
      );
    if (isRecording)
      return (
        <AudioRecorder
          provideController={recorder}
          onCancel={() => setRecording(false)}
          onError={fail}
          onComplete={({ file, details }) => {
            setRecording(false);
            postMessage({ type: 'audio', files: [file], audio_duration: details.duration });
          }}
        />
      );
    return (
      <PlenorEditor
        key="new"
        {...shared}
        id={id}
        discussionId={id}
        type={type}
        onTextChanged={(text) => setHasText(!!text.trim())}
      />
    );
  };
  const drawButton = () => {
    if (messageId)
      return (
        <SendButton
          saves
          enabled={isConnected && edited.canSave}
          onPress={() => edited.save(editor.current?.getText() ?? edited.text)}
        />
      );
    if (isRecording) return <SendButton enabled={isConnected} onPress={() => recorder.current?.complete()} />;
    const showOptions = canHide ? () => sendMenu.current?.show() : undefined;
    return (
      <SendButton
        enabled={isConnected && hasText}
        onPress={() => send()}
        onLongPress={showOptions}
        accessibilityActions={canHide ? [{ name: 'longpress', label: 'Hide from guests' }] : undefined}
        onAccessibilityAction={showOptions}
      />
    );
  };

  // It grows over the messages: Android lets nobody scroll suggestions that stand outside of it.
  const grown = {
    minHeight: BAR_HEIGHT + suggestionsHeight,
    marginTop: -suggestionsHeight,
    paddingTop: suggestionsHeight,
  };
  return (
    <View style={[styles.bar, grown]}>
      {!isRecording && !messageId && (
        <DiscussionActions
          focused={focused}
          inputPressed={inputPressed}
          onFilesPress={Keyboard.dismiss}
          onFilesChange={(files) => files.length && postMessage({ files })}
          onGifPress={() => {
            Keyboard.dismiss();
            setChoosingGif(true);
          }}
          onAudioPress={() => {
            Keyboard.dismiss();
            setRecording(true);
          }}
        />
      )}
      {messageId && (
        <IconButton label="Cancel editing" onPress={edited.cancel} style={styles.cancel}>
          <CloseIcon size={20} color={theme['text-hint-color']} />
        </IconButton>
      )}
      {drawField()}
      <View {...keepFocus}>{drawButton()}</View>
      <Menu
        title="Send this message"
        provideController={sendMenu}
        entries={[
          { id: 'send', text: 'Send to everyone', onPress: () => send() },
          { id: 'sendHidden', text: 'Hide from guests', onPress: () => send(['client']) },
        ]}
      />
      {isChoosingGif && (
        <GifPicker
          onClose={() => setChoosingGif(false)}
          onSelect={(url) => {
            setChoosingGif(false);
            postMessage({ type: 'gif', url });
          }}
        />
      )}
    </View>
  );
}

/** The field takes the focus when an edit begins or ends: only where that message is, since others follow along. */
function useFocusOnEdit({ messageId, isHere }: EditedMessage, editor: { current: EditorHandle | null }) {
  const last = useRef({ messageId, isHere });
  useEffect(() => {
    const { messageId: before, isHere: wasHere } = last.current;
    last.current = { messageId, isHere };
    if (messageId === before || !(messageId ? isHere : wasHere)) return;
    editor.current?.focus();
  }, [messageId, isHere, editor]);
}

const BAR_HEIGHT = 50;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    bar: {
      zIndex: 2,
      flexDirection: 'row',
      alignItems: 'flex-end',
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    cancel: { height: 47 },
  });
