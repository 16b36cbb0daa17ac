import { useWindowDimensions } from 'react-native';
import { ThemeConstants } from '@/core/theme';

/** On either side of a column. */
export const COLUMN_MARGIN = 15;

/** The widths of open and of folded columns; they follow a rotation. */
export function useColumnWidths() {
  useWindowDimensions();
  const { taskWidth, collapsedTaskWidth } = ThemeConstants.base();
  return { taskWidth, collapsedTaskWidth };
}
