import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { Toggle } from '@/ui/toggle';
import { useStyled } from '@/ui/use_styled';

interface ModuleOptionProps {
  name: string;
  description: string;
  selected: boolean;
  onChange: (selected: boolean) => void;
}

/** A module with its switch, the whole of which can be pressed. */
export function ModuleOption({ name, description, selected, onChange }: ModuleOptionProps) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="switch"
      aria-checked={selected}
      aria-label={`Do you need ${name}?`}
      onPress={() => onChange(!selected)}
      style={styles.option}
    >
      <View style={styles.main}>
        <Text style={styles.name}>Do you need {name}?</Text>
        <Text style={styles.description}>{description}</Text>
      </View>
      <Toggle isOn={selected} />
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    option: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 16,
      marginHorizontal: 16,
      paddingVertical: 14,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    main: { flex: 1, gap: 2 },
    name: { fontSize: 16, fontWeight: '500', color: theme['text-basic-color'] },
    description: { fontSize: 14, lineHeight: 19, color: theme['text-hint-color'] },
  });
