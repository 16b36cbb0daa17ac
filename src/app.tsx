import { connectAuth } from '@/auth/leave';
import { registerLayouts } from '@/core/layouts';
import { prepareStart } from '@/core/start';
import { Providers } from '@/frame/providers';
import { screenLayouts } from '@/frame/screen_layouts';
import { registerScreens } from '@/frame/screens';
import * as parts from '@/frame/top_bar/part';
import { registerParts } from '@/frame/top_bar/registrations';
import { HostView } from '@/navigation';
import { clearQueryCache } from '@/realtime/cache/client';

/** Puts the rooms of the app together; called once, before anything is drawn. */
export function prepareApp(): void {
  registerScreens();
  registerParts();
  registerLayouts({ screens: screenLayouts, parts });
  connectAuth({ clearQueryCache, removePushRegistration: async () => {} });
  prepareStart();
}

export function App() {
  return (
    <Providers>
      <HostView />
    </Providers>
  );
}
