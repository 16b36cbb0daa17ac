import { useContext, useEffect, useState } from 'react';
import { getAssociationByType } from '@/domain/messages/association';
import { SocketContext, type SocketRecord } from '@/realtime/socket_context';
import type { Id } from '@/store/records';

const IDLE_MS = 3000;

type Place = { type?: string; id?: Id; userId: Id | null };

/** Tells the others that the user writes: once when it begins, and once when it ends. */
function createSignal(getSocket: () => SocketRecord | undefined) {
  let idle: ReturnType<typeof setTimeout> | undefined;
  let told: Place | undefined;

  const tell = (event: 'start' | 'end', { type, id, userId }: Place) =>
    getSocket()?.emitEvent(`message_typing_${event}`, {
      association: getAssociationByType(type),
      association_id: id,
      user_id: userId,
    });
  const stop = () => {
    clearTimeout(idle);
    if (!told) return;
    tell('end', told);
    told = undefined;
  };
  return {
    stop,
    type(text: string, place: Place) {
      if (!text) return stop();
      if (!told) tell('start', (told = place));
      clearTimeout(idle);
      idle = setTimeout(stop, IDLE_MS);
    },
  };
}

export function useTyping(place: Place) {
  const socket = useContext(SocketContext);
  const [signal] = useState(() => createSignal(() => socket));
  useEffect(() => signal.stop, [signal]);
  return { stop: signal.stop, type: (text: string) => void (place.id && signal.type(text, place)) };
}
