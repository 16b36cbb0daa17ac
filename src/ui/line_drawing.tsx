import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';

export interface LineDrawingProps {
  /** on a square of 24 */
  path: string;
  size: number;
  /** in the path's own units */
  strokeWidth: number;
  color: string;
  filled?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A drawing of lines. */
export function LineDrawing({ path, size, strokeWidth, color, filled, style }: LineDrawingProps) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" style={style}>
      <Path
        d={path}
        stroke={color}
        fill={filled ? color : 'none'}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
