import { View } from 'react-native';
import { Rect } from 'react-native-svg';
import { ContentLoader } from '@/ui/content_loader';
import { useScreenWidth } from '@/ui/narrow';

const HEIGHT = 56;

/** Rows while the tasks are on their way: one picture of them all. */
export function TaskRowPlaceholder({ count }: { count: number }) {
  const width = useScreenWidth() - 32;
  return (
    <View style={{ paddingHorizontal: 16 }}>
      <ContentLoader width={width} height={count * HEIGHT}>
        {Array.from({ length: count }, (_, index) => [
          <Rect key={`box${index}`} y={index * HEIGHT + 18} width={20} height={20} rx={6} />,
          <Rect key={`name${index}`} x={32} y={index * HEIGHT + 12} width={width * 0.6} height={14} rx={4} />,
          <Rect
            key={`facts${index}`}
            x={32}
            y={index * HEIGHT + 34}
            width={width * 0.35}
            height={10}
            rx={4}
          />,
        ])}
      </ContentLoader>
    </View>
  );
}
