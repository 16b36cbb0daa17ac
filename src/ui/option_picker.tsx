import type { Option } from './option_list';
import { Select } from './select';

/** Shows the chosen option's text and lets the user take another. */
export function OptionPicker<Item extends Option>({
  options,
  selected,
  onChange,
  label,
}: {
  options: readonly Item[];
  selected?: Item['id'];
  onChange: (option: Item) => void;
  label?: string;
}) {
  return <Select options={options} selected={selected ?? null} onSelect={onChange} label={label} />;
}
