import { useContext, useEffect, useRef } from 'react';
import { disableAlerts, enableAlerts } from '@/core/alerts';
import { AppStateContext, isOffline } from '@/domain/app_state';
import { noNetwork } from '@/navigation/layouts';
import { dismissOverlay, showOverlay } from '@/navigation/openers';
import { store } from '@/store';

/** Covers the app with a notice while the device is offline, and lets failed lists load again afterwards. */
export function NetworkListener() {
  const device = useContext(AppStateContext);
  const isNoticeUp = isOffline(device) && device.appState === 'active';

  useEffect(() => {
    if (!isNoticeUp) return;
    disableAlerts();
    const notice = showOverlay(noNetwork());
    return () => {
      enableAlerts();
      notice.then(dismissOverlay, () => {});
    };
  }, [isNoticeUp]);

  const wasOffline = useRef(false);
  useEffect(() => {
    if (device.isConnected && wasOffline.current) store.dispatch({ type: 'CONNECTION_RESTORED' });
    if (!device.isConnecting) wasOffline.current = isOffline(device);
  }, [device]);

  return null;
}
