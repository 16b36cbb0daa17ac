import { startService } from './index';

const port = process.env.PORT;

startService({
  port: port ? Number(port) : undefined,
  webRoot: process.env.WEB_ROOT,
  appAddress: process.env.APP_ADDRESS,
  onMail: ({ to, subject, code, link }) => console.log(`Mail to ${to}: ${subject}: ${code ?? link}`),
}).then(
  ({ address }) => console.log(`The service: ${address}\nLog in with: demo@zidorizu.test, password "demo"`),
  (error) => {
    const isTaken = error.code === 'EADDRINUSE';
    console.error(isTaken ? `Port ${error.port} is taken. SERVICE_PORT names another one.` : error.message);
    process.exit(1);
  },
);
