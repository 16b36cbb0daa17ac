import { ThemeConstants, themes, type Theme } from '@/core/theme';

const { colorWhite, colorNotificationOrange, themeDarkBg, themeDarkText, sidebarIconColor } =
  ThemeConstants.colors;

/** The side menu is dark beside light screens too, and darker beside dark ones. */
export const getSidebarColors = (theme: Theme) => ({
  background: theme === themes.dark ? '#171c2b' : themeDarkBg,
  header: theme === themes.dark ? '#121622' : '#1b2337',
  highlight: theme === themes.dark ? '#29314a' : '#364263',
  line: 'rgba(196, 200, 226, 0.16)',
  text: themeDarkText,
  activeText: colorWhite,
  icon: sidebarIconColor,
  flag: colorNotificationOrange,
});
