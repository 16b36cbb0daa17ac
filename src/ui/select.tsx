import { useRef, useState, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Theme } from '@/core/theme';
import { DownIcon } from './icon';
import { OptionList, type Option, type OptionListProps } from './option_list';
import type { SheetHandle } from './sheet';
import { SheetOverlay } from './sheet_overlay';
import { useStyled } from './use_styled';

type Id = Option['id'];

export interface SelectProps<Item extends Option> extends Pick<
  OptionListProps<Item>,
  'options' | 'renderItem' | 'searchable' | 'progress'
> {
  /** the chosen option's id, or the ids of all chosen ones */
  selected?: Id | readonly Id[];
  onSelect: (option: Item) => void;
  /** leaves the list open after a choice, so that several can be made */
  multiple?: boolean;
  placeholder?: string;
  /** names the control for screen readers */
  label?: string;
  disabled?: boolean;
  onOpen?: () => void;
  onClose?: () => void;
  /**
   * draws the whole closed control, whose label also tells what is chosen; without it, it is a box that shows `children`
   * or the chosen texts
   */
  renderButton?: (open: boolean) => ReactNode;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    box: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-control-color'],
      backgroundColor: theme['background-basic-color-1'],
    },
    disabled: { opacity: 0.45 },
    content: { flex: 1, minWidth: 0 },
    text: { fontSize: 16, color: theme['text-basic-color'] },
    placeholder: { color: theme['text-hint-color'] },
    turned: { transform: [{ rotate: '180deg' }] },
  });

/** A drop-down select: its list opens in a sheet. */
export function Select<Item extends Option>({
  options,
  selected,
  onSelect,
  multiple,
  placeholder = 'Select...',
  label,
  disabled,
  onOpen,
  onClose,
  renderItem,
  renderButton,
  searchable,
  progress,
  children,
  style,
}: SelectProps<Item>) {
  const styles = useStyled(makeStyles);
  const sheet = useRef<SheetHandle>(null);
  const [open, setOpen] = useState(false);
  const isSelected = ({ id }: Option) =>
    Array.isArray(selected) ? selected.includes(id) : selected !== undefined && selected === id;
  const chosen = options.filter(isSelected).map(({ text }) => text);
  const shown = chosen.join(', ') || placeholder;
  return (
    <>
      <Pressable
        role="combobox"
        aria-label={label}
        aria-expanded={open}
        // Phones speak no content beside a label. Browsers do, and know no such value.
        accessibilityValue={label && !renderButton ? { text: shown } : undefined}
        disabled={disabled}
        onPress={() => {
          setOpen(true);
          onOpen?.();
        }}
        style={[!renderButton && styles.box, disabled && styles.disabled, style]}
      >
        {renderButton ? (
          renderButton(open)
        ) : (
          <>
            <View style={styles.content}>
              {children ?? (
                <Text numberOfLines={1} style={[styles.text, !chosen.length && styles.placeholder]}>
                  {shown}
                </Text>
              )}
            </View>
            <DownIcon style={open && styles.turned} />
          </>
        )}
      </Pressable>
      {open && (
        <SheetOverlay
          ref={sheet}
          title={label ?? placeholder}
          onClosed={() => {
            setOpen(false);
            onClose?.();
          }}
        >
          <OptionList
            options={options}
            isSelected={isSelected}
            renderItem={renderItem}
            searchable={searchable}
            progress={progress}
            onPress={(option) => {
              if (!multiple) sheet.current?.close();
              onSelect(option);
            }}
          />
        </SheetOverlay>
      )}
    </>
  );
}
