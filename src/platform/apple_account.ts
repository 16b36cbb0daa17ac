/** What the system tells about its user's Apple account; e-mail and name only come at the first sign-in. */
export interface AppleCredential {
  email?: string;
  name?: string;
  idToken: string;
  nonce: string;
}

export interface AppleAccountDoor {
  isAvailable(): boolean;
  /** Asks the user for the account; null when they turn it down. */
  signIn(): Promise<AppleCredential | null>;
}

// The system answers only apps that are signed with the right to ask, and this build isn't.
export const appleAccount: AppleAccountDoor = {
  isAvailable: () => false,
  signIn: async () => null,
};
