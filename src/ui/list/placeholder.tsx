import { useWindowDimensions, View } from 'react-native';
import { Rect } from 'react-native-svg';
import { ContentLoader } from '../content_loader';

/** Skeleton rows of a list. */
export function ListItemPlaceholder({ count }: { count: number }) {
  const { width } = useWindowDimensions();
  return Array.from({ length: count }, (_, index) => (
    <View key={index} style={{ margin: 15 }}>
      <ContentLoader width={width} height={54}>
        <Rect x={0} y={0} rx={4} ry={4} width={72} height={54} />
        <Rect x={82} y={10} rx={4} ry={4} width={200} height={8} />
        <Rect x={82} y={28} rx={4} ry={4} width={130} height={8} />
        <Rect x={82} y={46} rx={4} ry={4} width={170} height={8} />
      </ContentLoader>
    </View>
  ));
}
