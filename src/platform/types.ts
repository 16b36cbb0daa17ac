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

/** What the user has chosen, as far as the system tells. */
export interface PickedItem extends Omit<LocalFile, 'name' | 'type'> {
  name?: string | null;
  type?: string;
  /** in bytes */
  size?: number;
}

/** Each gives an empty list when the user chooses nothing. */
export interface PickerDoor {
  /** one new photo or clip */
  takePicture(): Promise<PickedItem[]>;
  /** photos and clips of the gallery */
  pickMedia(): Promise<PickedItem[]>;
  /** files of any kind */
  pickDocuments(): Promise<PickedItem[]>;
}

/**
 * Each asks the user where the system wants it, and tells whether it may be used. The gallery needs none: the system
 * shows it, and hands on only what is chosen.
 */
export interface PermissionsDoor {
  askForCamera(): Promise<boolean>;
  /** the storage that all apps share */
  askForStorage(): Promise<boolean>;
}

export interface DownloadedFile {
  uri: string;
  name: string;
  type: string;
}

/** What becomes of files that the app has fetched for the user. */
export interface FileSaverDoor {
  /**
   * Fetches a file into a folder of its own, where it stays until the next start. `tell` hears of the bytes that have
   * come, and of all where the server tells. The answer's status is 200 when the file is there.
   */
  download(
    url: string,
    name: string,
    tell: (loaded: number, total?: number) => void,
  ): Promise<{ status: number; file: DownloadedFile }>;
  remove(file: DownloadedFile): Promise<void>;
  /** Hands it to another app; undefined: the user has closed the sheet, or the system doesn't tell. */
  share(file: DownloadedFile): Promise<'saved' | 'shared' | undefined>;
  // Browsers have none of these: there `share` saves the file, and a page shows addresses by itself.
  saveToGallery?(file: DownloadedFile): Promise<void>;
  /** into the folder that all apps share; on Android only */
  saveToDownloads?(file: DownloadedFile): Promise<void>;
  view?(file: DownloadedFile): Promise<void>;
}

export interface DeviceFacts {
  /** the machine that gives a phone its development build */
  developer?: string;
  /** the version of the app's build, such as "1.0.0" */
  appVersion: string;
  /** stays the same for this device and app; null when the system doesn't tell */
  getUniqueId(): Promise<string | null>;
}

/** Null stands for "not known yet". */
export interface NetworkState {
  isConnected: boolean | null;
  isInternetReachable: boolean | null;
}

export interface NetworkDoor {
  /** Tells the state now and after each change; gives back how to stop. */
  subscribe(listener: (state: NetworkState) => void): () => void;
  /** Looks again at once; the subscribers hear of a change. */
  refresh(): void;
}

export interface LocaleDoor {
  /** the language code that the user prefers, such as "en" */
  getLanguage(): string;
  /** the IANA name of the device's time zone */
  getTimeZone(): string | undefined;
}

export interface LinksDoor {
  /** Hands an address to the system; rejects when no app takes it, or when it would run a script. */
  open(url: string): Promise<void>;
  /** the link of the app's own scheme that started the app */
  getInitial(): Promise<string | null>;
  /** Hears of such links while the app runs; gives back how to stop. */
  subscribe(listener: (url: string) => void): () => void;
}

export interface BrowserDoor {
  /** Shows a page above the app; it closes when the page leads back into the app. */
  open(url: string): Promise<void>;
}

export interface SharedItem {
  mimeType?: string;
  /** the address of a file on this device, or the text itself */
  data: string;
}

export interface ShareIntakeDoor {
  /** What another app has last shared into this one, or taken for its last run, once; empty when there is nothing new. */
  take(): Promise<SharedItem[]>;
}

/** A question that the user must answer before something can't be undone. */
export interface Confirmation {
  title: string;
  message?: string;
  /** "Yes" and "No" by default */
  yes?: string;
  no?: string;
  isDestructive?: boolean;
}

export interface PushMessage {
  title?: string;
  body?: string;
  /** the notification's record as text; nobody has checked it */
  payload?: string;
}

/** Push messages. Where `isSupported` is false, none of the rest does anything. */
export interface PushDoor {
  isSupported: boolean;
  /** Asks the user, unless they have answered before. */
  requestPermission(): Promise<boolean>;
  /** What the service reaches this device by; rejects while the system can't tell. */
  getToken(): Promise<string>;
  /** Hears of messages that arrive while the app runs; gives back how to stop. */
  onMessage(listener: (message: PushMessage) => void): () => void;
  /** Hears of messages that the user taps while the app runs; gives back how to stop. */
  onTap(listener: (message: PushMessage) => void): () => void;
  /** The tapped message that nobody has heard of yet, such as the one that started the app; once. */
  takeTap(): PushMessage | undefined;
  /** the number on the app's icon, where the system leaves that to the app */
  setBadge(count: number): void;
  /** Takes what was shown about these notifications out of the system's tray. */
  dismiss(notificationIds: readonly string[]): void;
  dismissAll(): void;
}

export interface Microphone {
  /** Asks for the microphone and begins to record; rejects when the user doesn't allow it. */
  start(): Promise<void>;
  stop(): Promise<LocalFile>;
}

export interface SoundState {
  isPlaying: boolean;
  isLoading: boolean;
}

/** The one player of the app. */
export interface SoundDoor {
  /** Plays that address in place of the last one; rejects when it can't be played. */
  play(url: string): Promise<void>;
  pause(): void;
  stop(): void;
  get(): SoundState;
  subscribe(listener: () => void): () => void;
}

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

export interface CrashReport {
  error: unknown;
  context?: string;
  /** reports with the same key count as one fault; without a key the service decides */
  groupingKey?: string;
  customData?: unknown;
}

export interface ReportedUser {
  id?: string;
  email?: string;
  name?: string;
}

/** The client of the crash-report service. */
export interface CrashReportClient {
  /** `mayReport` is asked before an error that no code caught is sent. */
  start(options: { apiKey: string; appVersion: string; mayReport: (error: unknown) => boolean }): void;
  setUser(user: ReportedUser): void;
  /** What led up to the reports that follow. */
  leaveBreadcrumb(text: string): void;
  send(report: CrashReport): void;
}
