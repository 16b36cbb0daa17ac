import { type ReactNode, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';

import { SocketProvider } from '@/realtime/socket_context';
import type { RootState } from '@/store/root_reducer';

import { createConnection } from './connection';

/** For whoever knows when the app leaves the foreground. */
export type SocketController = Pick<ReturnType<typeof createConnection>, 'suspend' | 'resume'>;

interface Props {
  host: string;
  /** called with nothing when the socket is gone */
  provideController?: (controller?: SocketController) => void;
  children?: ReactNode;
}

/** Keeps the store and the query cache up to date for as long as it is mounted, and gives its socket to all screens. */
export function MainSocket({ host, provideController, children }: Props) {
  const { masterToken, teamToken } = useSelector((state: RootState) => state.auth);
  const [connection] = useState(createConnection);
  const { suspend, resume, socketEmitter, connectToRoom, disconnectFromRoom, emitEvent } = connection;

  useEffect(() => {
    connection.connect(masterToken && teamToken && host ? { host, teamToken } : undefined);
  }, [connection, host, masterToken, teamToken]);
  useEffect(() => connection.end, [connection]);
  useEffect(() => {
    provideController?.({ suspend, resume });
    return () => provideController?.();
  }, [provideController, suspend, resume]);

  return (
    <SocketProvider {...{ socketEmitter, connectToRoom, disconnectFromRoom, emitEvent }}>
      {children}
    </SocketProvider>
  );
}
