import { Rect } from 'react-native-svg';
import { ContentLoader } from '@/ui/content_loader';
import { useNarrowWidth } from '@/ui/narrow';

const ROWS = [16, 72, 128, 184, 240];

/** Stands for the form while its rule is on the way. */
export function FormPlaceholder() {
  const width = useNarrowWidth();
  return (
    <ContentLoader width={width} height={300}>
      {ROWS.map((y) => [
        <Rect key={y} x={16} y={y + 18} rx={4} ry={4} width={64} height={8} />,
        <Rect key={`${y} control`} x={120} y={y} rx={8} ry={8} width={width - 136} height={44} />,
      ])}
    </ContentLoader>
  );
}
