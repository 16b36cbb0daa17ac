import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { sound, useMicrophone } from '@/platform/audio';
import type { LocalFile } from '@/platform/types';
import { ElapsedTime } from '@/ui/elapsed_time';
import { CloseIcon, StopIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useController, type ProvideController } from '@/ui/use_controller';
import { useStyled } from '@/ui/use_styled';
import { SimpleAudioPlayer } from './audio_player';

export interface Recording {
  file: LocalFile;
  /** whole seconds */
  details: { duration: number };
}

export interface RecorderController {
  /** hands the take over, once it is there */
  complete: () => void;
}

interface AudioRecorderProps {
  provideController?: ProvideController<RecorderController>;
  onComplete: (recording: Recording) => void;
  onCancel: () => void;
  onError: (error: unknown) => void;
}

/** Records a voice message from the moment it is shown. Each take has a recorder of its own. */
export function AudioRecorder({ provideController, onComplete, onCancel, onError }: AudioRecorderProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const microphone = useMicrophone();
  const [startedOn, setStartedOn] = useState<number>();
  const [recording, setRecording] = useState<Recording>();
  const since = useRef(0);
  const result = useRef<Recording>(undefined);
  const stage = useRef<'starting' | 'recording' | 'stopping' | 'recorded' | 'gone'>('starting');
  const isWanted = useRef(false);
  const callbacks = useRef({ onComplete, onError });
  useEffect(() => {
    callbacks.current = { onComplete, onError };
  });

  const fail = (error: unknown) => {
    if (stage.current === 'gone') return;
    stage.current = 'gone';
    callbacks.current.onError(error);
  };
  const stop = async () => {
    if (stage.current !== 'recording') return;
    stage.current = 'stopping';
    try {
      const file = await microphone.stop();
      if ((stage.current as string) === 'gone') return;
      const taken = { file, details: { duration: Math.round((Date.now() - since.current) / 1000) } };
      stage.current = 'recorded';
      result.current = taken;
      if (isWanted.current) callbacks.current.onComplete(taken);
      else setRecording(taken);
    } catch (error) {
      fail(error);
    }
  };

  const begin = useEffectEvent(async () => {
    stage.current = 'starting';
    sound.stop(); // or the microphone would hear it
    try {
      await microphone.start();
    } catch (error) {
      return fail(error);
    }
    // Whoever left while the system was asking doesn't want to be heard.
    if ((stage.current as string) === 'gone') return void microphone.stop().catch(() => undefined);
    stage.current = 'recording';
    since.current = Date.now();
    setStartedOn(since.current);
    if (isWanted.current) void stop();
  });
  const leave = useEffectEvent(() => {
    const isOn = stage.current === 'recording';
    stage.current = 'gone';
    if (isOn) microphone.stop().catch(() => undefined);
  });
  // Before the effects of the microphone's own: it can't be stopped once it has been given back.
  useLayoutEffect(() => {
    void begin();
    return () => leave();
  }, []);

  useController(provideController, {
    complete() {
      // "Send" may come before the microphone is on, or twice.
      if (isWanted.current) return;
      isWanted.current = true;
      if (result.current) callbacks.current.onComplete(result.current);
      else void stop();
    },
  });

  return (
    <View style={styles.strip}>
      <IconButton label="Cancel recording" onPress={onCancel} style={styles.button}>
        <CloseIcon size={20} color={theme['text-hint-color']} />
      </IconButton>
      <View style={styles.rest}>
        {recording ? (
          <SimpleAudioPlayer src={recording.file.uri} duration={recording.details.duration * 1000} />
        ) : (
          <>
            {startedOn && (
              <Text role="timer" style={styles.time}>
                <ElapsedTime start={startedOn} />
              </Text>
            )}
            <IconButton
              label="Stop recording"
              disabled={!startedOn}
              onPress={() => void stop()}
              style={styles.button}
            >
              <StopIcon size={20} filled color={theme['text-primary-color']} />
            </IconButton>
          </>
        )}
      </View>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    strip: { flex: 1, minHeight: 47, flexDirection: 'row', alignItems: 'center' },
    button: { width: 48, height: 47 },
    rest: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
    time: { fontSize: 15, fontVariant: ['tabular-nums'], color: theme['text-basic-color'] },
  });
