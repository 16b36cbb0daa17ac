import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { BusyButton } from './busy_button';
import { OptionList, type Option } from './option_list';
import type { SheetHandle } from './sheet';
import { SheetOverlay } from './sheet_overlay';
import { useController, type ProvideController } from './use_controller';
import { useStyled } from './use_styled';

/** An entry of a menu. The one that leaves the menu has the id "cancel"; handlers do nothing for it. */
export interface SheetOption extends Option {
  id: string | null;
  text: string;
}

export interface OptionsSheetController {
  show: () => void;
  hide: () => void;
}

export interface OptionsSheetProps<Item extends SheetOption> {
  title?: string;
  options: readonly Item[];
  cancelButtonIndex?: number;
  provideController?: ProvideController<OptionsSheetController>;
  /** called with the entry that was pressed, the cancel entry too; not when the menu was pulled or tapped away */
  onAction?: (option: Item) => void;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    title: {
      paddingHorizontal: 16,
      paddingBottom: 8,
      fontSize: 13,
      fontWeight: '500',
      color: theme['text-hint-color'],
    },
    cancel: { padding: 16, paddingTop: 8 },
  });

/** The app's action sheet: draws nothing until its controller's `show` is called. */
export function OptionsSheet<Item extends SheetOption>({
  title,
  options,
  cancelButtonIndex = 0,
  provideController,
  onAction,
}: OptionsSheetProps<Item>) {
  const styles = useStyled(makeStyles);
  const sheet = useRef<SheetHandle>(null);
  const chosen = useRef(false);
  const [open, setOpen] = useState(false);
  useController(provideController, {
    show: () => {
      chosen.current = false;
      setOpen(true);
    },
    hide: () => sheet.current?.close(),
  });
  if (!open) return null;

  const cancel = options[cancelButtonIndex];
  const choose = (option: Item) => {
    // The rows can still be tapped while the sheet goes down.
    if (chosen.current) return;
    chosen.current = true;
    sheet.current?.close();
    onAction?.(option);
  };
  return (
    <SheetOverlay ref={sheet} onClosed={() => setOpen(false)}>
      {title ? (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      ) : null}
      <OptionList role="button" options={options.filter((option) => option !== cancel)} onPress={choose} />
      {cancel && (
        <View style={styles.cancel}>
          <BusyButton status="basic" onPress={() => choose(cancel)}>
            {cancel.text}
          </BusyButton>
        </View>
      )}
    </SheetOverlay>
  );
}
