import './translations';
import type { ReactNode } from 'react';
import { withAppPropsProvider } from '@/domain/app_state';
import { LocaleProvider } from '@/domain/locale';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import QueryProvider from '@/cache/client';
import { HarvestProvider } from '@/shared/tasks/outside_timer';
import { KeyboardProvider } from '@/ui/keyboard_avoiding_container';
import { DeepLinks } from './deep_links';
import { ErrorBoundary, showFailedScreen } from './error_boundary';
import { NetworkListener } from './network_listener';
import { SocketProvider } from '@/realtime/socket_context';
import { AppThemeProvider } from './theme_provider';

/** What every screen and top bar can rely on. It stands once around the view that draws them all. */
export const Providers = withAppPropsProvider(function Providers({ children }: { children: ReactNode }) {
  return (
    <QueryProvider>
      <AppThemeProvider>
        <ErrorBoundary fallback={showFailedScreen}>
          <KeyboardProvider>
            <SocketProvider>
              <LocaleProvider>
                <RolesAndPermissionsProvider>
                  <HarvestProvider>
                    {children}
                    <NetworkListener />
                    <DeepLinks />
                  </HarvestProvider>
                </RolesAndPermissionsProvider>
              </LocaleProvider>
            </SocketProvider>
          </KeyboardProvider>
        </ErrorBoundary>
      </AppThemeProvider>
    </QueryProvider>
  );
});
