import { useState } from 'react';
import { createSoundState, NOT_ALLOWED, RECORDING_NAME, STOPPED } from './sound_state';
import type { LocalFile, Microphone, SoundDoor } from './types';

const ENDINGS: Record<string, string> = { 'audio/mp4': 'm4a', 'audio/mpeg': 'mp3' };

/** Each browser records in a format of its own. */
function toFile(blob: Blob): LocalFile {
  const type = blob.type.split(';')[0] || 'audio/webm';
  const ending = ENDINGS[type] ?? type.split('/')[1];
  return { uri: URL.createObjectURL(blob), name: `${RECORDING_NAME}.${ending}`, type, file: blob };
}

function createMicrophone(): Microphone {
  let recorder: MediaRecorder | undefined;
  return {
    async start() {
      // A page without HTTPS has no microphone at all.
      const stream = await navigator.mediaDevices?.getUserMedia({ audio: true }).catch(() => undefined);
      if (!stream) throw new Error(NOT_ALLOWED);
      recorder = new MediaRecorder(stream);
      recorder.start();
    },
    stop: () =>
      new Promise((resolve, reject) => {
        if (!recorder) return reject(new Error('Nothing is being recorded'));
        const { stream } = recorder;
        recorder.ondataavailable = ({ data }) => resolve(toFile(data));
        recorder.stop();
        stream.getTracks().forEach((track) => track.stop());
      }),
  };
}

/** A microphone for one take. */
export function useMicrophone(): Microphone {
  const [microphone] = useState(createMicrophone);
  return microphone;
}

const state = createSoundState();
let element: HTMLAudioElement | undefined;

function getElement(): HTMLAudioElement {
  if (element) return element;
  element = new Audio();
  element.onplaying = () => state.set({ isPlaying: true, isLoading: false });
  element.onpause = () => state.set(STOPPED);
  element.onended = () => state.set(STOPPED);
  element.onwaiting = () => state.set({ isPlaying: false, isLoading: true });
  return element;
}

export const sound: SoundDoor = {
  get: state.get,
  subscribe: state.subscribe,
  async play(url) {
    const audio = getElement();
    state.set({ isPlaying: false, isLoading: true });
    audio.src = url;
    try {
      await audio.play();
    } catch (error) {
      // Another message, or a pause, has come before this one began.
      if ((error as Error).name === 'AbortError') return;
      state.set(STOPPED);
      throw error;
    }
  },
  pause: () => element?.pause(),
  stop() {
    element?.pause();
    state.set(STOPPED);
  },
};
