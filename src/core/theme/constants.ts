import { Dimensions, PixelRatio, type TextStyle } from 'react-native';
import { isAndroid } from '@/core/config';

const colors = {
  colorPrimary: '#03D2C1',
  colorSecondary: '#f7f8fa',
  colorTextSecondary: '#adb0cc',
  colorBorder: '#EFEDEA',
  colorInput: '#F3F3F3',
  colorIcon: '#637282',
  colorWhite: '#FFFFFF',
  colorBlack: '#000000',
  colorOrange: '#F57D2C',
  colorGray5: '#636363',
  colorGray7: '#A5A5A5',
  colorDustyGray: '#979797',
  colorPersianGreen: '#00B8A9',
  colorPersianGreenLight: 'rgba(0, 184, 169, 0.1)',
  colorSilver: '#AEAEAE',
  colorProgress: '#FAB35C',
  colorJumbo: '#89898F',
  colorTundora: '#484848',
  colorLink: '#0F86E8',
  colorDarkRed: '#BF1616',
  colorDarkBlue: '#37438F',
  colorNotificationOrange: '#f57d2c',
  colorLightBeige: 'rgba(245, 125, 44, 0.06)',
  colorGrey: 'rgba(0, 0, 0, 0.4)',
  colorHalfWhite: 'rgba(255,255,255,0.5)',
  colorPampas2: '#EBE4E0',
  colorEmperor: '#555555',
  colorMineShaft: '#2F2F2F',
  colorCaribbeanGreen: '#02BDAD',
  colorBackground: '#f7f8fa',
  colorManatee: '#8E8E93',
  colorDustyGrayOpacity2: 'rgba(151, 151, 151, 0.2)',
  themeDarkBg: '#212a40',
  themeDarkHighlight: '#272f46',
  themeDarkText: '#c4c8e2',
  colorBrand: '#00b8a9',
  sidebarIconColor: 'rgba(196, 200, 226, .5)',
  colorErrorPrimary: '#FF3B30',
  fieldFontSizeError: 12,
  colorCloud: '#CECDCC',
} as const;

// A size word (xxsmall to semiLarge) and the colour's name.
const fonts = {
  topBarTitle: { fontSize: 16, fontWeight: '600' },
  smallGrey: { fontSize: 15, color: '#555' },
  xsmallBlack: { fontSize: 13, color: colors.colorBlack },
  smallBlack: { fontSize: 15, color: colors.colorBlack },
  xmediumBlack: { fontSize: 16, color: colors.colorBlack },
  mediumBlack: { fontSize: 17, color: colors.colorBlack },
  semiLargeBlack: { fontSize: 20, color: colors.colorBlack, fontWeight: '600' },
  xxsmallWhite: { fontSize: 10, color: colors.colorWhite },
  xsmallWhite: { fontSize: 13, color: colors.colorWhite },
  mediumWhite: { fontSize: 17, color: colors.colorWhite },
  smallLink: { fontSize: 15, color: colors.colorLink },
  mediumPersianGreen: { fontSize: 17, color: colors.colorPersianGreen },
  xxsmallJumbo: { fontSize: 11, color: colors.colorJumbo },
  xsmallJumbo: { fontSize: 13, color: colors.colorJumbo },
  smallGray: { fontSize: 15, color: colors.colorGray5, lineHeight: 20 },
  xsmallGray: { fontSize: 13, color: colors.colorGray5 },
  xssmallGray: { fontSize: 12, color: colors.colorGray7 },
  xxsmallGray: { fontSize: 10, color: colors.colorGray5 },
  xxsmallMineShaft: { fontSize: 12, color: colors.colorMineShaft },
} as const satisfies Record<string, TextStyle>;

/** Sizes that depend on the window; call it while rendering, so that they follow a rotation. */
function base() {
  const { width, height } = Dimensions.get('window');
  const projectCardColumns = width <= 767 ? 1 : Math.round((width - 20) / 330);
  return {
    screen: { width, height },
    sidebarHorizontalPadding: 24,
    /** the widest that a title in the top bar may be */
    topBarTitle: width - 110,
    sidebarWidth: Math.min(width - (isAndroid ? 75 : 40), 350),
    /** a column of a board, open and folded */
    taskWidth: Math.min(width - 80, 320),
    collapsedTaskWidth: 40,
    projectCardColumns,
    projectCardWidth: (width - 20) / projectCardColumns,
    borderRadius: { medium: 4 },
    shadow: {
      shadowColor: colors.colorBlack,
      shadowOffset: { width: 0, height: 0 },
      shadowOpacity: 0.1,
      elevation: 1,
    },
  };
}

/** Fixed colours, text styles and sizes. What must follow light and dark takes its colours from `useTheme`. */
export const ThemeConstants = { colors, base, fonts } as const;

/** How much larger text makes what stands in the top bar: with more, a title would lose its end beside the buttons. */
export const MOST_TOP_BAR_GROWTH = 1.3;

/** The text style of a title in the top bar. */
export function getHeaderTextStyle(): TextStyle {
  // Larger text makes a line higher too, but not the top bar.
  const growth = Math.min(PixelRatio.getFontScale(), MOST_TOP_BAR_GROWTH);
  return {
    ...fonts.topBarTitle,
    ...(isAndroid && { lineHeight: 56 / growth }),
    maxWidth: base().topBarTitle,
  };
}
