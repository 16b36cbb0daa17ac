import { View } from 'react-native';
import type { LineDrawingProps } from './line_drawing';

/** The browser's own elements: the library's copies of them take several times as long. */
export function LineDrawing({ path, size, strokeWidth, color, filled, style }: LineDrawingProps) {
  const drawing = (
    <svg aria-hidden width={size} height={size} viewBox="0 0 24 24" style={{ flexShrink: 0 }}>
      <path
        d={path}
        stroke={color}
        fill={filled ? color : 'none'}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  );
  return style ? <View style={style}>{drawing}</View> : drawing;
}
