import { useTheme, type Theme } from '@/core/theme';

const cache = new WeakMap<(theme: Theme) => unknown, WeakMap<Theme, unknown>>();

/**
 * The styles that `makeStyles` gives for the current theme. They are worked out once for each theme, however
 * many components use them, so `makeStyles` stands outside the component.
 */
export function useStyled<Styles>(makeStyles: (theme: Theme) => Styles): Styles {
  const theme = useTheme();
  let byTheme = cache.get(makeStyles);
  if (!byTheme) cache.set(makeStyles, (byTheme = new WeakMap()));
  if (!byTheme.has(theme)) byTheme.set(theme, makeStyles(theme));
  return byTheme.get(theme) as Styles;
}
