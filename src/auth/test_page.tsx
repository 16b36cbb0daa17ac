import { render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import '@/frame/translations';
import { KeyboardProvider } from '@/ui/keyboard_avoiding_container';

const metrics = {
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
  frame: { x: 0, y: 0, width: 390, height: 844 },
};

/** For tests: draws a screen alone, with what it needs around it. */
export const renderPage = (page: ReactNode) =>
  render(
    <SafeAreaProvider initialMetrics={metrics}>
      <KeyboardProvider>{page}</KeyboardProvider>
    </SafeAreaProvider>,
  );
