import { del, post, restCall } from '@/api/requests/call';
import { getDeviceId } from '@/core/device';
import { remoteLog } from '@/core/service_calls';
import { delay } from '@/core/utils';
import { push } from '@/platform/push';

// Which account the service sends this device's push messages for. It is remembered outside of all components: when
// the user signs out, those are gone before the registration is.

interface Device {
  /** what the service reaches the device by */
  firebase_token: string;
}

const PATH = 'users/me/push-notifications';
const LONGEST_SEARCH_MS = 3000;

const describe = ({ firebase_token }: Device, device_type: string) => ({
  firebase_token,
  device_type,
  device_id: getDeviceId(),
});

/** Without an account's token, for the account that is signed in. */
export const subscribeForPush = restCall((device: Device, type: string, masterToken?: string) =>
  post(PATH, describe(device, type), { account: true, token: masterToken, quiet: true }),
);

export const unsubscribeFromPush = restCall((device: Device, type: string, masterToken: string) =>
  del(PATH, describe(device, type), { token: masterToken, quiet: true }),
);

let deviceToken: string | undefined;
/** the token of the account that the device is registered for */
let registeredFor: string | undefined;

let lastStep: Promise<unknown> = Promise.resolve();

/** Each step waits for the one before, or a late answer would leave the device with the wrong account. */
function inTurn(step: () => Promise<void>): Promise<void> {
  const done = lastStep.then(step);
  lastStep = done.catch(() => {});
  return done;
}

/** Takes the device from the account before, and registers it for this one. */
export async function registerDevice(firebase_token: string, masterToken: string): Promise<void> {
  const register = async () => {
    if (registeredFor === masterToken && deviceToken === firebase_token) return;
    remoteLog('[PUSH NOTIFICATIONS] Subscribing');
    if (registeredFor) await unsubscribeFromPush({ firebase_token }, 'mobile', registeredFor);
    registeredFor = undefined;
    deviceToken = firebase_token;
    await subscribeForPush({ firebase_token }, 'mobile', masterToken);
    registeredFor = masterToken;
    remoteLog('[PUSH NOTIFICATIONS] Subscribe success');
  };
  await inTurn(register).catch((error) => remoteLog('[PUSH NOTIFICATIONS] Subscribe error', error));
}

/** An earlier start of the app may have registered the device, and this one not have come to it yet. */
const findDevice = () =>
  deviceToken ?? Promise.race([push.getToken(), delay(LONGEST_SEARCH_MS)]).catch(() => undefined);

/** For signing out: no more messages for that account, and none of those that are still in sight. */
export function removePushRegistration(masterToken: string): Promise<void> {
  push.setBadge(0);
  push.dismissAll();
  return inTurn(async () => {
    const account = registeredFor ?? masterToken;
    registeredFor = undefined;
    const firebase_token = await findDevice();
    if (firebase_token) await unsubscribeFromPush({ firebase_token }, 'mobile', account);
  });
}
