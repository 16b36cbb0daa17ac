import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyButton } from './busy_button';
import { OptionList, type Option, type OptionListProps } from './option_list';
import type { SheetHandle } from './sheet';
import { SheetOverlay } from './sheet_overlay';
import { useController, type ProvideController } from './use_controller';

export interface MenuController {
  show: () => void;
  hide: () => void;
}

export interface MenuEntry extends Option {
  id: string;
  text: string;
  onPress: () => void;
}

interface SheetProps<Item extends Option> extends Pick<OptionListProps<Item>, 'progress'> {
  /** what the menu asks or is about */
  title: string;
  provideController?: ProvideController<MenuController>;
  options: readonly Item[];
  selected?: Item['id'];
  onPress: (option: Item) => void;
}

interface MenuProps extends Pick<SheetProps<MenuEntry>, 'title' | 'provideController'> {
  /** beside "Cancel"; false: not for this user or this record */
  entries: readonly (MenuEntry | false)[];
}

/** Things to do, in a sheet. It draws nothing until its controller's `show` is called. */
export function Menu({ entries, ...sheet }: MenuProps) {
  return (
    <MenuSheet
      {...sheet}
      options={entries.filter((entry) => entry !== false)}
      onPress={(entry) => entry.onPress()}
    />
  );
}

interface ChoiceMenuProps<Item extends Option> extends Omit<SheetProps<Item>, 'onPress'> {
  /** told of a choice only, not of "Cancel" */
  onSelect: (option: Item) => void;
}

/** Records to choose one from, in the same sheet as a menu. */
export function ChoiceMenu<Item extends Option>({ onSelect, ...sheet }: ChoiceMenuProps<Item>) {
  return <MenuSheet {...sheet} onPress={onSelect} />;
}

function MenuSheet<Item extends Option>({
  title,
  options,
  selected,
  progress,
  provideController,
  onPress,
}: SheetProps<Item>) {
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

  const close = () => {
    chosen.current = true;
    sheet.current?.close();
  };
  const choose = (option: Item) => {
    // The rows can still be tapped while the sheet goes down.
    if (chosen.current) return;
    close();
    onPress(option);
  };
  return (
    <SheetOverlay ref={sheet} title={title} onClosed={() => setOpen(false)}>
      <OptionList
        role="button"
        options={options}
        progress={progress}
        isSelected={({ id }) => selected !== undefined && id === selected}
        onPress={choose}
      />
      <View style={styles.cancel}>
        <BusyButton status="basic" onPress={close}>
          Cancel
        </BusyButton>
      </View>
    </SheetOverlay>
  );
}

const styles = StyleSheet.create({ cancel: { padding: 16, paddingTop: 8 } });
