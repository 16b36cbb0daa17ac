import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { config } from '@/core/config';
import { getDeviceId, getTimestampValue, getVersion } from '@/core/device';

/** Tells the service that the app itself asks for a code, a moment before it does. */
export function generateSignature(method: string, path: string): string {
  const deviceId = getDeviceId();
  const fields = [getVersion(), method, path, getTimestampValue(), deviceId];
  const text = fields.join(config.SIGNATURE_SEPARATOR);
  return bytesToHex(hmac(sha256, utf8ToBytes(deviceId), utf8ToBytes(text)));
}
