import { LogBox } from 'react-native';
import { root } from '@/frame/root_worker';
import { readLoginDetails, setAuthDetails, type SessionValues } from '@/domain/session/session';
import { forgetOrigin, restoreOrigin } from '@/domain/session/origin';
import { getEnv, isDev, updateAppDomain } from '@/core/config';
import { leaveBreadcrumb } from '@/core/crash_reports';
import { alertsOverlay, appLoading, auth, main } from '@/navigation/layouts';
import { logError } from '@/core/log';
import { dismissOverlay, showOverlay, updateColors } from '@/navigation/openers';
import { getUseBackupDomain } from '@/core/service_calls';
import { delay } from '@/core/utils';
import { host } from '@/navigation';
import { startWorkers } from '@/store';

/** Between the parts of the start a browser can paint, and answer taps. */
const pause = () => delay(0);

/** Called once by the program's entry, before anything is drawn: the app starts as soon as the host can show it. */
export function prepareStart(): void {
  if (!isDev()) silenceConsole();
  host.on('didAppear', ({ componentName }) => leaveBreadcrumb(componentName));
  let workers: unknown; // the host launches again after a failure that took all down
  host.on('launched', async () => {
    LogBox.ignoreAllLogs();
    workers ??= startWorkers(root);
    await pause();
    startApp().catch((error) => logError('start', error));
  });
}

/** A release leaves no texts in the device's log; failures go through the crash reports. */
function silenceConsole() {
  const silent = () => {};
  for (const name of ['info', 'log', 'assert', 'warn', 'debug', 'error', 'time', 'timeEnd'] as const)
    console[name] = silent;
}

/** Shows what lives for the whole run, and then the first screen: sign-in, or the team of the last session. */
export async function startApp(): Promise<void> {
  updateColors();
  // A new start in the same process must not leave a second set of overlays.
  void host.dismissAllOverlays();
  for (const overlay of [appLoading({ onEnd: dismissOverlay }), alertsOverlay()])
    showOverlay(overlay).catch((error) => logError('start', error));

  // What can't be read counts as missing.
  const session = await readLoginDetails().catch((): SessionValues => ({}));
  if (getEnv() === 'production')
    getUseBackupDomain().then(
      ({ use_backup_domain }) => updateAppDomain(use_backup_domain),
      () => {}, // the configured domain stays
    );
  const isSignedIn = Boolean(session.masterToken && session.teamUrl && session.teamToken);
  const hasSession =
    isSignedIn &&
    (await setAuthDetails(session).then(
      () => true,
      () => false,
    ));
  // iPhones keep protected values when the app is deleted: whoever signs in now is somebody else.
  await (hasSession ? restoreOrigin() : forgetOrigin()).catch((error) => logError('start', error));
  await pause();
  await host.setRoot(hasSession ? main() : auth());
}
