import { useEffect, useId, useSyncExternalStore } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { createAlert } from '@/core/alerts';
import { getFormattedDuration } from '@/core/dates';
import { useTheme, type Theme } from '@/core/theme';
import { createCell, useCell } from '@/core/utils/cell';
import { sound } from '@/platform/audio';
import { PauseIcon, PlayIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useStyled } from '@/ui/use_styled';

const WAVE = [6, 12, 20, 14, 8, 16, 24, 18, 10, 6, 14, 22, 26, 18, 12, 8, 16, 20, 12, 6, 10, 18, 12];

interface SimpleAudioPlayerProps {
  src: string;
  /** milliseconds */
  duration: number;
  /** the user has heard it */
  dimmed?: boolean;
  onPlay?: () => void;
}

/** The app has one player: which of them all it plays for. */
const owner = createCell('');

/** Plays a voice message. */
export function SimpleAudioPlayer({ src, duration, dimmed, onPlay }: SimpleAudioPlayerProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const id = useId();
  const state = useSyncExternalStore(sound.subscribe, sound.get, sound.get);
  const isOwn = useCell(owner) === id;
  const isPlaying = isOwn && state.isPlaying;
  useEffect(() => () => void (owner.get() === id && sound.stop()), [id]);

  const play = () => {
    onPlay?.();
    owner.set(id);
    sound.play(src).catch(() => createAlert('error', 'This voice message could not be played.'));
  };
  const color = theme[dimmed ? 'text-hint-color' : 'text-primary-color'];
  return (
    <View style={styles.row}>
      <View style={styles.wave}>
        {WAVE.map((height, index) => (
          <View key={index} style={[styles.beat, { height, backgroundColor: color }]} />
        ))}
      </View>
      <Text maxFontSizeMultiplier={1.3} style={styles.duration}>
        {getFormattedDuration(duration)}
      </Text>
      {isOwn && state.isLoading ? (
        <View role="progressbar" aria-label="Loading" style={styles.busy}>
          <ActivityIndicator size="small" color={color} />
        </View>
      ) : (
        <IconButton
          label={isPlaying ? 'Pause' : dimmed ? 'Play again' : 'Play'}
          onPress={isPlaying ? sound.pause : play}
        >
          {isPlaying ? <PauseIcon size={20} color={color} /> : <PlayIcon size={20} color={color} />}
        </IconButton>
      )}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', minHeight: 44 },
    wave: {
      width: 140,
      flexShrink: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 3,
      overflow: 'hidden',
    },
    beat: { width: 3, borderRadius: 2 },
    duration: {
      minWidth: 60,
      paddingHorizontal: 4,
      fontSize: 13,
      textAlign: 'center',
      fontVariant: ['tabular-nums'],
      color: theme['text-hint-color'],
    },
    busy: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  });
