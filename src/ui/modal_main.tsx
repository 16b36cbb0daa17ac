import type { ReactNode } from 'react';
import { View } from 'react-native';

/** The padded box that a sheet's content sits in. */
export function ModalMain({ children }: { children?: ReactNode }) {
  return <View style={{ padding: 15, paddingBottom: 30 }}>{children}</View>;
}
