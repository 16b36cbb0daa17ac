import { Rect } from 'react-native-svg';
import { ContentLoader } from '@/ui/content_loader';
import { useScreenWidth } from '@/ui/narrow';

const EDGE = 16;
/** of the text's width */
const LINES = [0.95, 0.85, 0.6];

/** The skeleton of a doc's page. */
export function DocumentPlaceholder() {
  const width = useScreenWidth() - 2 * EDGE;
  return (
    <ContentLoader width={width + 2 * EDGE} height={440}>
      <Rect x={EDGE} y={16} rx={12} width={width} height={24} />
      {LINES.map((part, index) => (
        <Rect key={part} x={EDGE} y={64 + index * 24} rx={4} width={width * part} height={10} />
      ))}
      <Rect x={EDGE} y={152} rx={8} width={width} height={224} />
      <Rect x={EDGE + width * 0.3} y={400} rx={4} width={width * 0.4} height={10} />
    </ContentLoader>
  );
}
