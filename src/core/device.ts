import { jwtDecode } from 'jwt-decode';
import { device } from '@/platform/device';
import { createUuid } from '@/platform/uuid';

let deviceId = createUuid();

// Requests that leave before the system has answered carry the random id.
device.getUniqueId().then(
  (id) => {
    if (id) deviceId = id;
  },
  () => {},
);

export function getDeviceId(): string {
  return deviceId;
}

export function getVersion(): string {
  return device.appVersion;
}

/** Now, in whole seconds since 1970. */
export function getTimestampValue(): string {
  return String(Math.floor(Date.now() / 1000));
}

/**
 * A claim inside a session token, such as "email"; points in `path` lead into nested claims, and without a path
 * it is all of them. Null when it can't be read. The signature isn't checked.
 */
export function getTokenParam(token: string | null | undefined, path = ''): any {
  if (!token) return null;
  let claim: any;
  try {
    claim = jwtDecode(token);
  } catch {
    return null;
  }
  for (const piece of path.split('.').filter(Boolean)) {
    if (!claim) return null;
    claim = claim[piece];
  }
  return typeof claim === 'string' ? decode(claim) : claim;
}

function decode(text: string): string {
  try {
    return decodeURI(text);
  } catch {
    return text;
  }
}
