import Svg, { Path, Rect } from 'react-native-svg';
import { useTheme } from '@/core/theme';

/** The product's mark, the same as the app's icon. */
export function ProductLogo({ size = 28 }: { size?: number }) {
  const theme = useTheme();
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" role="img" aria-label="Plenor">
      <Rect width={24} height={24} rx={6} fill={theme['color-primary-700']} />
      <Path
        fill="#fff"
        fillRule="evenodd"
        d="M8 6h5.4a4.35 4.35 0 0 1 0 8.7H11V18H8zM11 8.7v3.3h2.1a1.65 1.65 0 0 0 0-3.3z"
      />
    </Svg>
  );
}
