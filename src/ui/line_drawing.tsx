import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';

export interface LineDrawingProps {
  /** on a square of 24 */
  path: string;
  size: number;
  color: string;
  filled?: boolean;
  style?: StyleProp<ViewStyle>;
}

const LINE_WIDTH = 1.6;

/** A path drawn in lines of the same width at every size. */
export function LineDrawing({ path, size, color, filled, style }: LineDrawingProps) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" style={style}>
      <Path
        d={path}
        stroke={color}
        fill={filled ? color : 'none'}
        strokeWidth={(LINE_WIDTH * 24) / size}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
