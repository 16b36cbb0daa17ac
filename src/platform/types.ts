/** Texts by key that outlive the app's process. A key without a value reads as null. */
export interface KeyValueStorage {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}

/** A file on this device, ready to be shown or sent. */
export interface LocalFile {
  uri: string;
  name: string;
  /** media type, such as "image/png" */
  type: string;
  /** In a browser only: the file itself, since an address can't be sent there. */
  file?: Blob;
}

export interface DeviceFacts {
  /** the version of the app's build, such as "1.0.0" */
  appVersion: string;
  /** stays the same for this device and app; null when the system doesn't tell */
  getUniqueId(): Promise<string | null>;
}
