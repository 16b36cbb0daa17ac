import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useTheme } from '@/core/theme';
import type { LocalFile } from '@/platform/types';
import { FileUpload } from '../files/file_upload';
import { AttachIcon, GifIcon, MicrophoneIcon, RightIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { keepFocus } from '@/ui/keep_focus';

const ITEM_WIDTH = 44;
const TIMING = { duration: 150 };
/** No phone is narrower, but a browser's window can be: all buttons would leave the field room for one letter. */
const LEAST_WINDOW = 260;

interface DiscussionActionsProps {
  focused: boolean;
  /** a touch has just begun on the field */
  inputPressed: boolean;
  onFilesChange: (files: LocalFile[]) => void;
  onFilesPress: () => void;
  onGifPress: () => void;
  onAudioPress: () => void;
}

/** What can be sent beside text. It folds away while somebody writes, so that the field gets the room. */
export function DiscussionActions({
  focused,
  inputPressed,
  onFilesChange,
  onFilesPress,
  onGifPress,
  onAudioPress,
}: DiscussionActionsProps) {
  const theme = useTheme();
  const [isForced, setForced] = useState(false);
  if (inputPressed && isForced) setForced(false);
  const isNarrow = useWindowDimensions().width < LEAST_WINDOW;
  const isOpen = isForced || !(focused || isNarrow);

  const openness = useSharedValue(isOpen ? 1 : 0);
  useEffect(() => {
    openness.set(withTiming(isOpen ? 1 : 0, TIMING));
  }, [isOpen, openness]);
  const windowStyle = useAnimatedStyle(() => ({ width: ITEM_WIDTH * (1 + 2 * openness.get()) }));
  const rowStyle = useAnimatedStyle(() => ({
    transform: [{ translateX: -3 * ITEM_WIDTH * (1 - openness.get()) }],
  }));

  const color = theme['text-primary-color'];
  // What is folded away can't be reached by a keyboard or a screen reader either.
  const reach = (visible: boolean) => ({
    'aria-hidden': !visible,
    tabIndex: visible ? (0 as const) : (-1 as const),
  });
  return (
    <View {...keepFocus}>
      <Animated.View style={[styles.window, windowStyle]}>
        <Animated.View style={[styles.row, rowStyle]}>
          <View aria-hidden={!isOpen}>
            <FileUpload
              label="Attach files"
              onPress={onFilesPress}
              onChange={onFilesChange}
              style={styles.item}
            >
              <AttachIcon size={20} color={color} />
            </FileUpload>
          </View>
          <IconButton label="Send a GIF" {...reach(isOpen)} onPress={onGifPress} style={styles.item}>
            <GifIcon size={20} color={color} />
          </IconButton>
          <IconButton
            label="Record a voice message"
            {...reach(isOpen)}
            onPress={onAudioPress}
            style={styles.item}
          >
            <MicrophoneIcon size={20} color={color} />
          </IconButton>
          <IconButton
            label="More ways to answer"
            {...reach(!isOpen)}
            onPress={() => setForced(true)}
            style={styles.item}
          >
            <RightIcon size={20} />
          </IconButton>
        </Animated.View>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  window: { height: 47, overflow: 'hidden' },
  row: { width: 4 * ITEM_WIDTH, flexDirection: 'row' },
  item: { width: ITEM_WIDTH, height: 47, alignItems: 'center', justifyContent: 'center' },
});
