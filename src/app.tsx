import { connectAuth } from '@/domain/session/leave';
import { registerLayouts } from '@/navigation/layouts';
import { prepareStart } from '@/frame/start';
import { Providers } from '@/frame/providers';
import { screenLayouts } from '@/frame/screen_layouts';
import { registerScreens } from '@/frame/screens';
import * as parts from '@/navigation/parts';
import { registerParts } from '@/frame/top_bar/registrations';
import { HostView } from '@/frame/host/host_view';
import { clearQueryCache } from '@/cache/client';
import { removePushRegistration } from '@/realtime/push';

/** Puts the rooms of the app together; called once, before anything is drawn. */
export function prepareApp(): void {
  registerScreens();
  registerParts();
  registerLayouts({ screens: screenLayouts, parts });
  connectAuth({ clearQueryCache, removePushRegistration });
  prepareStart();
}

export function App() {
  return (
    <Providers>
      <HostView />
    </Providers>
  );
}
