import { createContext, type ReactNode, useState } from 'react';
import { cleanObject } from '@/core/utils';
import type { Id } from '@/store/records';

type Handler = (event: any) => void;

/** What screens may do with the event socket. Read a member when you call it: the next sign-in brings new ones. */
export interface SocketRecord {
  /** tells each event of the service under its type */
  socketEmitter: { on(type: string, handler: Handler): void; off(type: string, handler: Handler): void };
  /**
   * For what the service only tells those who have a record open, such as "document". Each join comes as
   * "room_joined" with the room's `type` and `id`, after a break too: fetch then what may have been missed.
   */
  connectToRoom(type: string, id: Id): void;
  disconnectFromRoom(type: string, id: Id): void;
  emitEvent(name: string, data: unknown): void;
}

const socket: SocketRecord = {
  socketEmitter: { on() {}, off() {} },
  connectToRoom() {},
  disconnectFromRoom() {},
  emitEvent() {},
};

/** One record for all screens: the socket lives beside them in the tree, not above. */
export const SocketContext = createContext<SocketRecord | undefined>(undefined);

/** Whoever owns the socket gives its members; all others only hand out the record. */
export function SocketProvider({ children, ...members }: Partial<SocketRecord> & { children?: ReactNode }) {
  useState(() => Object.assign(socket, cleanObject(members)));
  return <SocketContext.Provider value={socket}>{children}</SocketContext.Provider>;
}
