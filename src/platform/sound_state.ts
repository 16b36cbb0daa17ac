import type { SoundState } from './types';

/** What both platforms' players tell their listeners with. */
export function createSoundState() {
  let state: SoundState = { isPlaying: false, isLoading: false };
  const listeners = new Set<() => void>();
  return {
    get: () => state,
    set(next: SoundState) {
      if (next.isPlaying === state.isPlaying && next.isLoading === state.isLoading) return;
      state = next;
      listeners.forEach((listener) => listener());
    },
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

export const STOPPED: SoundState = { isPlaying: false, isLoading: false };
export const NOT_ALLOWED = 'Enable permissions to record audio';
/** Without its ending. Other apps of the service know voice messages by it, so it stays spelt like this. */
export const RECORDING_NAME = 'PlenorVoiceMesssage';
