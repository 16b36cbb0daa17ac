import type { ComponentType, ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { dateRangePicker } from '@/navigation/layouts';
import { showOverlay } from '@/navigation/openers';
import { DownIcon, type IconProps } from '@/ui/icon';
import type { Option } from '@/ui/option_list';
import { Select } from '@/ui/select';
import { useStyled } from '@/ui/use_styled';

export const FilterPill = ({ children }: { children: ReactNode }) => (
  <View style={useStyled(makeStyles).pill}>{children}</View>
);

interface SelectButtonProps {
  icon: ReactNode;
  children: ReactNode;
}

/** The face of a pill. */
export function SelectButton({ icon, children }: SelectButtonProps) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.face}>
      {icon}
      <View style={styles.content}>{children}</View>
      <DownIcon size={12} color={styles.text.color} />
    </View>
  );
}

export interface FilterSelectProps<Item extends Option> {
  options: readonly Item[];
  renderItem?: (option: Item, index: number, selected: boolean) => ReactNode;
  icon: ReactNode;
  /** what the pill shows */
  selectedElement: ReactNode;
  /** the same in words */
  label: string;
  selected?: Option['id'] | readonly Option['id'][];
  /** stays open for further choices */
  multiple?: boolean;
  onSelect: (option: Item) => void;
}

export function FilterSelect<Item extends Option>({
  options,
  icon,
  selectedElement,
  ...select
}: FilterSelectProps<Item>) {
  return (
    <Select
      {...select}
      options={options}
      searchable={options.length > 8}
      renderButton={() => <SelectButton icon={icon}>{selectedElement}</SelectButton>}
    />
  );
}

export interface DateRange {
  start: number;
  end: number;
}

interface DateRangePickerElementProps {
  value?: DateRange;
  onSubmit: (range: DateRange) => void;
  onRemove: () => void;
  /** in words, for screen readers */
  label?: string;
  children?: ReactNode;
}

/** A tap asks for a period of days. */
export const DateRangePickerElement = ({
  value,
  onSubmit,
  onRemove,
  label,
  children = <PillText>Select Date</PillText>,
}: DateRangePickerElementProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={() => void showOverlay(dateRangePicker({ value, onSubmit, onRemove }))}
  >
    {children}
  </Pressable>
);

export const PillText = ({ children }: { children: ReactNode }) => (
  <Text style={useStyled(makeStyles).text}>{children}</Text>
);

export function PillIcon({ icon: Icon }: { icon: ComponentType<IconProps> }) {
  const styles = useStyled(makeStyles);
  return <Icon size={14} color={styles.icon.color} />;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    pill: {
      maxWidth: '100%',
      borderWidth: 1,
      borderRadius: 22,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-2'],
    },
    face: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 12 },
    content: { flexShrink: 1, paddingVertical: 4 },
    text: { fontSize: 14, color: theme['text-basic-color'] },
    icon: { color: theme['text-hint-color'] },
  });
