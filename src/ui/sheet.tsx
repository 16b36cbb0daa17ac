import {
  BottomSheetBackdrop,
  BottomSheetModal,
  BottomSheetModalProvider,
  BottomSheetScrollView,
  type BottomSheetBackdropProps,
  type BottomSheetBackgroundProps,
  type BottomSheetScrollViewMethods,
} from '@gorhom/bottom-sheet';
import {
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
  type ReactNode,
  type Ref,
} from 'react';
import {
  AccessibilityInfo,
  Keyboard,
  Platform,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native';
import { Easing } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTheme, type Theme, type ThemeToken } from '@/core/theme';
import { host } from '@/navigation';
import { ShownIdContext } from '@/navigation/shown_component';
import { keepFieldInView } from './keep_field_in_view';
import { useNarrowWidth, useScreenWidth } from './narrow';
import { useNoEarlierTouch } from './sheet_touches';
import { useAfterDoubleTap } from './use_after_double_tap';
import { useFocusBack } from './use_focus_back';
import { useKeyboardShown } from './use_keyboard_shown';
import { useStyled } from './use_styled';

const OPEN_AFTER_MS = 10;

// The sheet's own spring ends long after the last visible movement, and until then nothing beneath can be tapped.
const MOVEMENT = { duration: 250, easing: Easing.out(Easing.exp) };

export interface SheetHandle {
  open: () => void;
  close: () => void;
}

export interface SheetProps {
  ref?: Ref<SheetHandle>;
  /** opens by itself once it is there; otherwise it waits for `open` */
  autoOpen?: boolean;
  /** which of the theme's surfaces it lies on */
  level?: string;
  /** what it asks or is about; it names the sheet for screen readers, too */
  title?: string;
  /** in place of the title; stays there while the content scrolls */
  header?: ReactNode;
  /** stands below the content, and stays in sight while that scrolls */
  footer?: ReactNode;
  /** called once when it has closed, by whatever means */
  onClosed?: () => void;
  children?: ReactNode;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    backdrop: { backgroundColor: theme['backdrop-color'] },
    handle: {
      alignSelf: 'center',
      width: 36,
      height: 4,
      marginVertical: 10,
      borderRadius: 2,
      backgroundColor: theme['border-basic-color-5'],
    },
    title: {
      paddingHorizontal: 16,
      paddingBottom: 8,
      fontSize: 14,
      fontWeight: '600',
      color: theme['text-hint-color'],
    },
    // It takes the focus only to be read.
    header: { outlineWidth: 0, outlineStyle: 'solid' },
    content: { flexGrow: 1, flexShrink: 1 },
    footer: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  });

const STAY_OPEN = 0; // the sheet's one position

function Backdrop(props: BottomSheetBackdropProps) {
  const styles = useStyled(makeStyles);
  const closes = useAfterDoubleTap();
  return (
    <BottomSheetBackdrop
      {...props}
      appearsOnIndex={0}
      disappearsOnIndex={-1}
      opacity={1}
      pressBehavior={closes ? 'close' : STAY_OPEN}
      accessibilityLabel="Close"
      accessibilityHint=""
      style={[props.style, styles.backdrop]}
    />
  );
}

// The sheet's own names itself a slider.
const Background = ({ style }: BottomSheetBackgroundProps) => <View aria-hidden style={[style, CORNERS]} />;
const CORNERS = {
  borderTopLeftRadius: 16,
  borderTopRightRadius: 16,
  // Seen only where the system's colours replace the app's, and with them the shade behind the sheet.
  borderTopWidth: 1,
  borderColor: 'transparent',
};

function Handle() {
  const styles = useStyled(makeStyles);
  return <View aria-hidden style={styles.handle} />;
}

/** Screen readers begin at the sheet's title, unless something in the sheet has taken the focus already. */
function giveFocus(top: View) {
  if (Platform.OS !== 'web') return AccessibilityInfo.sendAccessibilityEvent(top, 'focus');
  const node = top as unknown as HTMLElement;
  if (!node.closest('[role=dialog]')?.contains(document.activeElement)) node.focus({ preventScroll: true });
}

/** A sheet that rises from the lower edge, as high as its content; longer content scrolls inside it. */
export function Sheet({ ref, autoOpen, level = '1', title, header, footer, onClosed, children }: SheetProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const sheet = useRef<BottomSheetModal>(null);
  const top = useRef<View>(null);
  const { height } = useWindowDimensions();
  const beside = (useScreenWidth() - useNarrowWidth()) / 2;
  const { top: covered, left, right, bottom } = useSafeAreaInsets();
  const below = useKeyboardShown() ? 0 : bottom;
  const [footerHeight, setFooterHeight] = useState(0);
  const scroller = useRef<BottomSheetScrollViewMethods>(null);
  const backgroundColor =
    theme[`background-basic-color-${level}` as ThemeToken] ?? theme['background-basic-color-1'];

  const tellClosed = useRef(onClosed);
  useEffect(() => {
    tellClosed.current = onClosed;
  });
  const overlayId = useContext(ShownIdContext);
  const stage = useRef<'waiting' | 'shown' | 'closed'>('waiting');
  const end = useCallback(() => {
    if (stage.current === 'closed') return;
    stage.current = 'closed';
    tellClosed.current?.();
  }, []);

  const handle = useMemo<SheetHandle>(
    () => ({
      open() {
        // The keyboard of the screen beneath would cover the sheet.
        Keyboard.dismiss();
        sheet.current?.present();
      },
      close() {
        // Before it has begun to rise there is nothing to lower: told to, it would stay over the screen unseen.
        if (stage.current !== 'shown') return end();
        if (overlayId) host.leaveOverlay(overlayId);
        sheet.current?.dismiss();
      },
    }),
    [end, overlayId],
  );
  useImperativeHandle(ref, () => handle, [handle]);
  const openAtStart = useEffectEvent(() => {
    if (autoOpen) handle.open();
  });
  useEffect(() => {
    const timer = setTimeout(() => openAtStart(), OPEN_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  useFocusBack();
  useNoEarlierTouch();

  return (
    <BottomSheetModalProvider>
      <BottomSheetModal
        ref={sheet}
        // Or a screen reader takes the whole sheet for one element, and for a slider.
        accessible={false}
        accessibilityRole={null}
        accessibilityLabel={null}
        enableDynamicSizing
        topInset={covered} // a keyboard lifts a high sheet as far as it lets it
        maxDynamicContentSize={height - 80}
        enablePanDownToClose
        animationConfigs={MOVEMENT}
        stackBehavior="push"
        backdropComponent={Backdrop}
        backgroundComponent={Background}
        backgroundStyle={{ backgroundColor }}
        handleComponent={Handle}
        keyboardBlurBehavior="restore"
        style={{ marginLeft: left + beside, marginRight: right + beside }}
        onAnimate={(_from, to) => {
          if (to < 0) return;
          stage.current = 'shown';
          if (top.current) giveFocus(top.current);
        }}
        onDismiss={end}
      >
        <View role="dialog" aria-label={title} style={styles.content}>
          <BottomSheetScrollView
            ref={scroller}
            onLayout={() => keepFieldInView(scroller.current)} // a keyboard takes much of a high sheet
            keyboardShouldPersistTaps="always"
            stickyHeaderIndices={header ? [0] : undefined}
          >
            {header ? (
              <View ref={top} tabIndex={-1} style={[{ backgroundColor }, styles.header]}>
                {header}
              </View>
            ) : null}
            {title && !header ? (
              <View ref={top} tabIndex={-1} style={styles.header}>
                <Text role="heading" style={styles.title}>
                  {title}
                </Text>
              </View>
            ) : null}
            {children}
            <View style={{ height: footer ? footerHeight : below }} />
          </BottomSheetScrollView>
          {footer ? (
            <View
              onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
              style={[styles.footer, { backgroundColor, paddingBottom: below }]}
            >
              {footer}
            </View>
          ) : null}
        </View>
      </BottomSheetModal>
    </BottomSheetModalProvider>
  );
}
