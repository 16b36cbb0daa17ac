import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

const SOUND_HEIGHT = 90;

interface PlayerProps {
  uri: string;
  /** only its controls are shown */
  isSound?: boolean;
  /** what it plays, for screen readers */
  label?: string;
  /** it can't be played */
  onError: () => void;
}

/** Plays a clip or a sound once the user wants it. */
export function Player({ uri, isSound, label, onError }: PlayerProps) {
  const player = useVideoPlayer(uri);
  const fail = useEffectEvent(onError);
  useEffect(() => {
    const listener = player.addListener('statusChange', ({ status }) => {
      if (status === 'error') fail();
    });
    return () => listener.remove();
  }, [player]);
  return (
    // In a browser the player itself drops its name.
    <View role="group" aria-label={label} style={styles.place}>
      <VideoView
        player={player}
        aria-label={label}
        contentFit="contain"
        style={isSound ? styles.sound : styles.clip}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1, minHeight: 0, justifyContent: 'center' },
  clip: { flex: 1, minHeight: 0 },
  sound: { height: SOUND_HEIGHT },
});
