import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import {
  AppleAuthenticationCredentialState,
  AppleAuthenticationScope,
  getCredentialStateAsync,
  signInAsync,
} from 'expo-apple-authentication';
import { Platform } from 'react-native';
import type { AppleAccountDoor } from './types';
import { createUuid } from './uuid';

/** What the system rejects with when its user closes the sheet. */
const CANCELED = 'ERR_REQUEST_CANCELED';

export const appleAccount: AppleAccountDoor = {
  isAvailable: () => Platform.OS === 'ios',
  async signIn() {
    // The token proves by it that it was made for this very request: the service compares the two.
    const nonce = createUuid();
    try {
      const { user, identityToken, email, fullName } = await signInAsync({
        requestedScopes: [AppleAuthenticationScope.EMAIL, AppleAuthenticationScope.FULL_NAME],
        nonce: bytesToHex(sha256(utf8ToBytes(nonce))),
      });
      const state = await getCredentialStateAsync(user);
      if (!identityToken || state !== AppleAuthenticationCredentialState.AUTHORIZED) return null;
      const name = fullName?.givenName && [fullName.givenName, fullName.familyName].filter(Boolean).join(' ');
      return { idToken: identityToken, nonce, email: email ?? undefined, name: name || undefined };
    } catch (error) {
      if ((error as { code?: string }).code === CANCELED) return null;
      throw error;
    }
  },
};
