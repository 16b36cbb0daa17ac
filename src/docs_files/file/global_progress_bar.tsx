import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/store/root_reducer';
import { ProgressBar } from '@/shared/files/progress_bar';

/** How far a long job of the app is, such as a download; it lies over the top edge of its screen. */
export function GlobalProgressBar() {
  const progress = useSelector(({ appProps }: RootState) => appProps.progress);
  const title = useSelector(({ appProps }: RootState) => appProps.progressTitle);
  if (!progress || progress === 1) return null;
  return (
    <View style={styles.bar}>
      <ProgressBar title={title ?? ''} progress={progress} />
    </View>
  );
}

const styles = StyleSheet.create({ bar: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1 } });
