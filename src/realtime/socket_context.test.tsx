import { render } from '@testing-library/react';
import { useContext } from 'react';

import { SocketContext, SocketProvider, type SocketRecord } from './socket_context';

it('gives the socket also to screens that were there before it', () => {
  let socket: SocketRecord | undefined;
  const Screen = () => {
    socket = useContext(SocketContext);
    return null;
  };
  render(
    <SocketProvider>
      <Screen />
    </SocketProvider>,
  );
  socket!.emitEvent('too early', {});

  const emitEvent = jest.fn();
  render(<SocketProvider emitEvent={emitEvent} />);
  render(<SocketProvider />);
  socket!.emitEvent('message_typing_start', {});
  expect(emitEvent.mock.calls).toEqual([['message_typing_start', {}]]);
});
