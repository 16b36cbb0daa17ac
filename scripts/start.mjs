// Starts the app in a development server, and the local service with it unless a setting names another one.
import { createServer } from 'node:net';
import { env, installPackages, run } from './setup.mjs';

installPackages();

const servicePort = process.env.SERVICE_PORT ?? '3001';
const appPort = process.env.PORT ?? '8081';
const ownService = !process.env.EXPO_PUBLIC_API_HOST;
const apiHost = process.env.EXPO_PUBLIC_API_HOST ?? `http://localhost:${servicePort}`;

// The development server would take another port, to which the addresses of the sign-in don't lead.
await new Promise((resolve) => {
  const probe = createServer().listen(Number(appPort), () => probe.close(resolve));
  probe.on('error', (error) => {
    const isTaken = error.code === 'EADDRINUSE';
    console.error(isTaken ? `Port ${appPort} is taken. PORT names another one.` : error.message);
    process.exit(1);
  });
});

const children = [];
if (ownService) {
  children.push(
    run('tsx', ['service/main.ts'], {
      env: { ...env, PORT: servicePort, APP_ADDRESS: `http://localhost:${appPort}` },
    }),
  );
}
children.push(run('expo', ['start', '--port', appPort], { env: { ...env, EXPO_PUBLIC_API_HOST: apiHost } }));

// The service says where it is and how to log in.
console.log(`The app: http://localhost:${appPort} (best in a phone-sized window)`);

const stop = (code) => {
  for (const child of children) child.kill();
  process.exit(code);
};
for (const child of children) child.on('exit', (code) => stop(code ?? 1));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => stop(0));
