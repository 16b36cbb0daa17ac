import { useWindowDimensions, View, type ViewStyle } from 'react-native';
import { Rect } from 'react-native-svg';
import { ContentLoader } from './content_loader';

/** Skeleton rows in the shape of messages; in a chat they stand at the bottom. */
export function MessagePlaceholder({
  count,
  justifyContent = 'flex-end',
}: {
  count: number;
  justifyContent?: ViewStyle['justifyContent'];
}) {
  const { width } = useWindowDimensions();
  return (
    <View style={{ flex: 1, justifyContent }}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={{ margin: 15 }}>
          <ContentLoader width={width} height={54}>
            <Rect x={0} y={0} rx={8} ry={8} width={36} height={36} />
            <Rect x={46} y={6} rx={4} ry={4} width={130} height={8} />
            <Rect x={182} y={6} rx={4} ry={4} width={80} height={8} />
            <Rect x={46} y={28} rx={4} ry={4} width={250} height={8} />
            <Rect x={46} y={46} rx={4} ry={4} width={180} height={8} />
          </ContentLoader>
        </View>
      ))}
    </View>
  );
}
