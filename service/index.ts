import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import { addDemo, type DemoSize } from './demo';
import { createHandler } from './http';
import { watchTheClock } from './minute';
import { openSockets } from './socket';
import { World, type Mail } from './world';

export interface ServiceOptions extends DemoSize {
  /** 0 takes a free one. */
  port?: number;
  /** A folder with the built web app, served from the same address. */
  webRoot?: string;
  /** Where the web app is served otherwise; the sign-in pages lead back to it. */
  appAddress?: string;
  /** Told of each mail that the service would send. */
  onMail?: (mail: Mail) => void;
}

/** Starts a service with the demo team. It keeps everything in memory and forgets it when it closes. */
export async function startService({
  port = 3001,
  webRoot,
  appAddress,
  onMail,
  ...size
}: ServiceOptions = {}) {
  const world = new World();
  world.appAddress = appAddress;
  if (onMail) world.onMail = onMail;
  addDemo(world, size);
  const server = createServer();
  server.on('request', createHandler({ world, webRoot, dropSockets: () => sockets.drop() }));
  const sockets = openSockets(server, world);
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, resolve);
  });
  const stopWatching = watchTheClock(world);
  const usedPort = (server.address() as AddressInfo).port;
  return {
    port: usedPort,
    address: `http://localhost:${usedPort}`,
    async close() {
      stopWatching();
      server.closeAllConnections();
      await sockets.close();
    },
  };
}
