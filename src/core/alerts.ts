/** The kinds that have a look of their own; any other text is drawn like "info". */
export type AlertKind = 'success' | 'error' | 'info' | (string & {});

export interface AlertOptions {
  /** milliseconds on screen */
  duration?: number;
  /** a second line */
  secondaryContent?: string;
  /** makes the alert hide and then run this when it is tapped */
  onPress?: () => void;
  position?: 'top';
}

export interface Alert extends AlertOptions {
  /** tells an alert from a following one with the same text */
  id: number;
  kind: AlertKind;
  text: string;
  duration: number;
}

const DEFAULT_DURATION_MS = 5000;

let enabled = true;
let lastId = 0;
const listeners = new Map<(alert: Alert) => void, (() => void) | undefined>();

/** For the host that draws alerts. Each new one takes the place of the one on screen; `hide` takes that away. */
export function subscribeToAlerts(listener: (alert: Alert) => void, hide?: () => void): () => void {
  listeners.set(listener, hide);
  return () => {
    listeners.delete(listener);
  };
}

export function createToast(kind: AlertKind, text: string, options: AlertOptions = {}): void {
  if (!enabled) return;
  lastId += 1;
  const { duration = DEFAULT_DURATION_MS, ...others } = options;
  const alert: Alert = { ...others, id: lastId, kind, text, duration };
  for (const listener of listeners.keys()) listener(alert);
}

export function createAlert(kind: AlertKind = 'info', text: string, options?: AlertOptions): void {
  createToast(kind, text, options);
}

/** For when what the alert says is no longer so: the user tries again. */
export function hideAlert(): void {
  for (const hide of listeners.values()) hide?.();
}

/** Alerts are lost from now on, not kept for later: without a network each request would bring its own. */
export function disableAlerts(): void {
  enabled = false;
}

export function enableAlerts(): void {
  enabled = true;
}
