// The frames in which other screens show their content: a full-screen modal and two sheets shown as overlays,
// and the notice that stands over everything while the device is offline.

import { useImperativeHandle, useRef, type ReactNode, type Ref } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { dismissModal, dismissOverlay } from '@/navigation/openers';
import { getHeaderTextStyle, useTheme, type Theme } from '@/core/theme';
import { useAnnouncement } from './announce';
import { CloseIcon, EmptyIcon } from './icon';
import { IconButton } from './icon_button';
import { KeyboardAwareScrollView } from './keyboard_aware_scroll_view';
import { narrow } from './narrow';
import { Sheet, type SheetHandle, type SheetProps } from './sheet';
import { useOnBack } from './use_on_back';
import { useStyled } from './use_styled';
import { useTopBarButton } from './use_top_bar_button';

export type { SheetHandle };

export const modalScreenStyles = StyleSheet.create({ container: { flex: 1 }, containerInner: { flex: 1 } });

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    background: { backgroundColor: theme['background-basic-color-1'] },
    notice: {
      ...StyleSheet.absoluteFill,
      zIndex: 9999,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 16,
    },
    noticeTitle: { marginTop: 20, textAlign: 'center', fontSize: 22, color: theme['text-basic-color'] },
    noticeText: { marginTop: 20, textAlign: 'center', fontSize: 18, color: theme['text-hint-color'] },
    header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingLeft: 16 },
    headerText: { flexShrink: 1, color: theme['text-basic-color'] },
  });

export function NoNetworkScreen() {
  useAnnouncement('Network error. Please check your connection.');
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  return (
    <View role="alert" style={[styles.notice, styles.background]}>
      <EmptyIcon size={50} color={theme['text-hint-color']} />
      <Text style={styles.noticeTitle}>Network error.</Text>
      <Text style={styles.noticeText}>Please check your connection.</Text>
    </View>
  );
}

// Otherwise Back would leave screens that nobody can see.
NoNetworkScreen.options = { overlay: { interceptTouchOutside: true } };

export function GenericModalScreen({ componentId, children }: { componentId: string; children?: ReactNode }) {
  const styles = useStyled(makeStyles);
  useTopBarButton(componentId, 'dismiss', () => dismissModal(componentId));
  return (
    <SafeAreaView edges={['bottom']} style={[modalScreenStyles.container, styles.background]}>
      <View style={[modalScreenStyles.containerInner, narrow]}>{children}</View>
    </SafeAreaView>
  );
}

/** Below the last field stands what sends the form. */
const BUTTON_ROOM = 76;

/** For a short form. It scrolls where the keyboard, or a long text, leaves too little room for all of it. */
export function FormModalScreen({ componentId, children }: { componentId: string; children?: ReactNode }) {
  return (
    <GenericModalScreen componentId={componentId}>
      <KeyboardAwareScrollView bottomOffset={BUTTON_ROOM} keyboardShouldPersistTaps="handled">
        {children}
      </KeyboardAwareScrollView>
    </GenericModalScreen>
  );
}

interface OverlaySheetProps extends Omit<SheetProps, 'header'> {
  /** given when the sheet is an overlay of its own, which it dismisses once it has closed */
  componentId?: string;
  /** takes the handle where no owner can attach a `ref` */
  customRef?: Ref<SheetHandle>;
}

function OverlaySheet({ ref, customRef, componentId, onClosed, ...sheet }: OverlaySheetProps & SheetProps) {
  const handle = useRef<SheetHandle>(null);
  useImperativeHandle(ref, () => handle.current!, []);
  useImperativeHandle(customRef, () => handle.current!, []);
  useOnBack(componentId, () => {
    handle.current?.close();
    return true;
  });
  return (
    <Sheet
      ref={handle}
      {...sheet}
      onClosed={() => {
        onClosed?.();
        if (componentId) dismissOverlay(componentId);
      }}
    />
  );
}

/** A sheet with a title and a close button, or without both when it has no title. */
export function ModalDefaultScreen({ title, ...sheet }: Omit<OverlaySheetProps, 'level'>) {
  const styles = useStyled(makeStyles);
  const handle = useRef<SheetHandle>(null);
  useImperativeHandle(sheet.ref, () => handle.current!, []);
  const header = title ? (
    <View style={styles.header}>
      <Text role="heading" numberOfLines={2} style={[getHeaderTextStyle(), styles.headerText]}>
        {title}
      </Text>
      <IconButton label="Close" onPress={() => handle.current?.close()}>
        <CloseIcon size={20} />
      </IconButton>
    </View>
  ) : undefined;
  return <OverlaySheet {...sheet} ref={handle} header={header} title={title} />;
}

/** A sheet that shows its content, under a title if it has one. */
export function ModalDefaultV2Screen(sheet: OverlaySheetProps) {
  return <OverlaySheet {...sheet} />;
}
