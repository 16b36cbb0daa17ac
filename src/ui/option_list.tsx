import { useMemo, useState, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { CURRENT } from './current';
import type { ListProgress } from '@/store/shapes';
import { Failed } from './failed';
import { CheckIcon, SearchIcon } from './icon';
import { TextField } from './text_field';
import { useStyled } from './use_styled';

export interface Option {
  /** null stands for the choice of nothing, such as "All Projects" */
  id: string | number | null;
  text?: string;
  icon?: ReactNode;
  destructive?: boolean;
}

export interface OptionListProps<Item extends Option> {
  options: readonly Item[];
  onPress: (option: Item) => void;
  isSelected?: (option: Item) => boolean;
  /** draws a row's content in place of its icon and text */
  renderItem?: (option: Item, index: number, selected: boolean) => ReactNode;
  /** shows a search field; without a word on it, a long list does */
  searchable?: boolean;
  /** what the rows are to screen readers: things to do, or choices */
  role?: 'button' | 'checkbox';
  /** how far the options have come, when they are fetched: a list that failed must not look complete */
  progress?: ListProgress;
}

// A team's tasks or projects can be thousands: the sheet draws them by the page, and the search finds the others.
const PAGE = 50;
const LONG_LIST = 15;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    search: { marginHorizontal: 16, marginBottom: 8 },
    row: {
      minHeight: 48,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      marginHorizontal: 8,
      marginBottom: 1,
      paddingHorizontal: 8,
      paddingVertical: 8,
      borderRadius: 8,
    },
    pressed: { backgroundColor: theme['background-basic-color-3'] },
    selected: { backgroundColor: theme['background-primary-color'] },
    text: { flexShrink: 1, minWidth: 0, fontSize: 16, color: theme['text-basic-color'] },
    selectedText: { color: theme['text-control-color'] },
    destructive: { color: theme['text-danger-color'] },
    mark: { marginLeft: 'auto' },
    more: { color: theme['text-primary-color'] },
    list: { paddingBottom: 8 },
    nothing: { padding: 16, fontSize: 15, textAlign: 'center', color: theme['text-hint-color'] },
  });

/** The rows of an action sheet or of an open select. */
export function OptionList<Item extends Option>({
  options,
  onPress,
  isSelected,
  renderItem,
  searchable = options.length > LONG_LIST && !renderItem,
  role = 'checkbox',
  progress,
}: OptionListProps<Item>) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const [term, setTerm] = useState('');
  const [limit, setLimit] = useState(PAGE);
  const found = useMemo(() => {
    const wanted = term.trim().toLowerCase();
    return wanted ? options.filter(({ text }) => text?.toLowerCase().includes(wanted)) : options;
  }, [options, term]);
  // What undoes the choice is the last option: nobody should have to page through a whole project for it.
  const shown = found.filter(({ destructive }, index) => index < limit || destructive);
  return (
    <View>
      {searchable && (
        <TextField
          value={term}
          onChangeText={setTerm}
          placeholder="Search..."
          autoCorrect={false}
          autoCapitalize="none"
          accessoryLeft={<SearchIcon color={theme['text-hint-color']} />}
          style={styles.search}
        />
      )}
      <View style={styles.list}>
        {shown.map((option, index) => {
          const selected = isSelected?.(option) ?? false;
          return (
            <Pressable
              key={option.id}
              role={role}
              aria-label={renderItem && option.text}
              {...(role === 'checkbox' ? { 'aria-checked': selected } : selected && CURRENT)}
              onPress={() => onPress(option)}
              style={({ pressed }) => [styles.row, pressed && styles.pressed, selected && styles.selected]}
            >
              {renderItem ? (
                renderItem(option, index, selected)
              ) : (
                <>
                  {option.icon}
                  <Text
                    style={[
                      styles.text,
                      option.destructive && styles.destructive,
                      selected && styles.selectedText,
                    ]}
                  >
                    {option.text}
                  </Text>
                </>
              )}
              {selected && (
                <View style={styles.mark}>
                  <CheckIcon size={18} color={theme['text-control-color']} />
                </View>
              )}
            </Pressable>
          );
        })}
        {found.length > shown.length && (
          <Pressable role="button" onPress={() => setLimit(limit + PAGE)} style={styles.row}>
            <Text style={[styles.text, styles.more]}>Show more ({found.length - shown.length})</Text>
          </Pressable>
        )}
      </View>
      {progress?.status === 'failed' ? (
        <Failed
          text={found.length ? 'Some choices could not be loaded.' : 'The choices could not be loaded.'}
          tryAgain={progress.tryAgain}
        />
      ) : (
        !found.length && (
          <Text style={styles.nothing}>
            {term
              ? 'Nothing found'
              : progress?.status === 'loading'
                ? 'Loading...'
                : 'Nothing to choose from'}
          </Text>
        )
      )}
    </View>
  );
}
