import { BackHandler } from 'react-native';
import type { ViewHost } from './host';

/** Hands Android's Back to the host; gives the way to stop. */
export function connectSystemBack(host: ViewHost): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => host.goBack());
  return () => subscription.remove();
}
