import {
  createAudioPlayer,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
  useAudioRecorder,
  type AudioPlayer,
} from 'expo-audio';
import { useMemo } from 'react';
import { createSoundState, NOT_ALLOWED, RECORDING_NAME, STOPPED } from './sound_state';
import type { Microphone, SoundDoor } from './types';

/** A microphone for one take. */
export function useMicrophone(): Microphone {
  const recorder = useAudioRecorder(RecordingPresets.HIGH_QUALITY!);
  return useMemo(
    () => ({
      async start() {
        const { granted } = await requestRecordingPermissionsAsync();
        if (!granted) throw new Error(NOT_ALLOWED);
        await setAudioModeAsync({ allowsRecording: true, playsInSilentMode: true });
        await recorder.prepareToRecordAsync();
        recorder.record();
      },
      async stop() {
        await recorder.stop();
        const { uri } = recorder;
        // Otherwise an iPhone plays through the small speaker from now on.
        await setAudioModeAsync({ allowsRecording: false, playsInSilentMode: true });
        if (!uri) throw new Error('The recording is empty');
        return { uri, name: `${RECORDING_NAME}.m4a`, type: 'audio/x-m4a' };
      },
    }),
    [recorder],
  );
}

const state = createSoundState();
let player: AudioPlayer | undefined;
let refuse: ((error: Error) => void) | undefined;

function getPlayer(): AudioPlayer {
  if (player) return player;
  player = createAudioPlayer();
  void setAudioModeAsync({ playsInSilentMode: true });
  player.addListener('playbackStatusUpdate', ({ playing, isBuffering, didJustFinish, error }) => {
    if (error) {
      refuse?.(new Error(error));
      state.set(STOPPED);
    } else if (didJustFinish) state.set(STOPPED);
    else if (playing) state.set({ isPlaying: true, isLoading: false });
    else if (!isBuffering && state.get().isPlaying) state.set(STOPPED);
  });
  return player;
}

export const sound: SoundDoor = {
  get: state.get,
  subscribe: state.subscribe,
  play: (url) =>
    new Promise((_resolve, reject) => {
      refuse = reject;
      state.set({ isPlaying: false, isLoading: true });
      getPlayer().replace(url);
      getPlayer().play();
    }),
  pause() {
    player?.pause();
    state.set(STOPPED);
  },
  stop() {
    player?.pause();
    state.set(STOPPED);
  },
};
