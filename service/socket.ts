import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';

import { localise } from './call';
import { tellTyping } from './calls/chats';
import { noteVisit } from './calls/files';
import { setOnline } from './calls/people';
import type { Session, World } from './world';

/** The event socket. A socket is in the rooms of its member, its account and the docs that it has open. */
export function openSockets(server: HttpServer, world: World) {
  const io = new Server(server, { transports: ['websocket'], serveClient: false });

  world.send = (to, frame) => {
    const receivers = [...io.sockets.sockets.values()].filter(({ rooms }) => to.some((id) => rooms.has(id)));
    if (receivers.length === 0) return;
    const json = JSON.stringify(frame);
    for (const socket of receivers) {
      socket.emit('event', JSON.parse(localise(json, `http://${socket.handshake.headers.host}`)));
    }
  };

  const isConnected = (member: string) => (io.sockets.adapter.rooms.get(member)?.size ?? 0) > 0;

  io.on('connection', (socket: Socket) => {
    let session: Session | undefined;

    socket.on('join_team', ({ token } = {}) => {
      session = world.sessions.get(token);
      const { account, team, me } = session ?? {};
      if (!account || !team || !me) {
        socket.emit('socket_error', { message: 'Unauthorized' });
        return;
      }
      socket.join([account.id, me.id]);
      setOnline(world, team, me, true);
    });
    socket.on('ping', () => socket.emit('event', { type: 'pong' }));
    socket.on('join_document', ({ id } = {}) => {
      const { team, me } = session ?? {};
      const doc = team?.docs.get(id);
      if (!doc || !me) return;
      socket.join(doc.id);
      // Apps fetch docs for other reasons too, such as to name them in a list.
      noteVisit(me, doc, { last_seen: Date.now() });
    });
    socket.on('leave_document', ({ id } = {}) => socket.leave(id));
    for (const [event, isTyping] of [
      ['message_typing_start', true] as const,
      ['message_typing_end', false] as const,
    ]) {
      socket.on(event, (body) => {
        const { team, me } = session ?? {};
        if (team && me) tellTyping({ world, team, me }, isTyping, body);
      });
    }
    socket.on('disconnect', () => {
      const { team, me } = session ?? {};
      if (team && me && !isConnected(me.id)) setOnline(world, team, me, false);
    });
  });

  return {
    /** Breaks the connections as a lost network would, so that the clients come back by themselves. */
    drop: () => io.sockets.sockets.forEach((socket) => socket.conn.close()),
    close: () => io.close(),
  };
}
