import { act, render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { registerLayouts } from '@/navigation/layouts';
import { MODAL_DEFAULT, MODAL_DEFAULT_V2 } from '@/navigation/screens';
import { HostView } from '@/frame/host/host_view';
import { host, setMotion, type Props } from '@/navigation';
import { ModalDefaultScreen, ModalDefaultV2Screen } from './screen';

const sheet =
  (name: string) =>
  ({ ref, ...props }: Props) => ({
    component: {
      name,
      passProps: { ...props, customRef: ref },
      options: { overlay: { interceptTouchOutside: true } },
    },
  });

/** For tests: draws the element as a screen of the host, where menus, selects and other sheets can open. */
export async function renderInHost(element: ReactNode) {
  setMotion(false);
  host.register('Test', () => () => element);
  host.register(MODAL_DEFAULT, () => ModalDefaultScreen);
  host.register(MODAL_DEFAULT_V2, () => ModalDefaultV2Screen);
  registerLayouts({
    screens: { [MODAL_DEFAULT]: sheet(MODAL_DEFAULT), [MODAL_DEFAULT_V2]: sheet(MODAL_DEFAULT_V2) },
    parts: {},
  });
  await host.dismissAllOverlays();
  await host.setRoot({ root: { stack: { children: [{ component: { name: 'Test' } }] } } });
  await act(async () => render(<HostView />));
}
