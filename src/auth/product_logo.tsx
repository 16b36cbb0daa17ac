import Svg, { Path, Rect } from 'react-native-svg';
import { useTheme } from '@/core/theme';

/** The product's mark, the same as the app's icon. */
export function ProductLogo({ size = 28 }: { size?: number }) {
  const theme = useTheme();
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" role="img" aria-label="Plenor">
      <Rect width={24} height={24} rx={6} fill={theme['color-primary-500']} />
      <Path fill="#fff" d="M7 7h10v2.6l-5.9 4.9H17V17H7v-2.6l5.9-4.9H7z" />
    </Svg>
  );
}
