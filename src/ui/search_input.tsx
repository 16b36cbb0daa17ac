import { useTheme } from '@/core/theme';
import { SearchIcon } from './icon';
import { TextField, type TextFieldProps } from './text_field';

/** The search field above a list. */
export function SearchInput({
  ref,
  value,
  placeholder,
  onChangeText,
}: Pick<TextFieldProps, 'ref' | 'placeholder'> & { value: string; onChangeText: (text: string) => void }) {
  const theme = useTheme();
  return (
    <TextField
      ref={ref}
      size="small"
      value={value}
      placeholder={placeholder}
      onChangeText={onChangeText}
      autoCorrect={false}
      autoCapitalize="none"
      returnKeyType="search"
      accessoryLeft={<SearchIcon color={theme['text-hint-color']} />}
    />
  );
}
