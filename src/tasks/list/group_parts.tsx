import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { CanUser } from '@/domain/permissions/can_user';
import { PlusButton } from '@/ui/plus_button';
import { useStyled } from '@/ui/use_styled';
import { CollapseToggle } from '../group/collapse_toggle';

interface GroupButtonsProps {
  /** of the group */
  name?: string;
  isCollapsed?: boolean;
  /** without it the group can't be folded */
  onToggle?: () => void;
  /** without it no task is added here */
  onTaskCreate?: () => void;
}

/** What a group's head has at its end. */
export const GroupButtons = ({ name, isCollapsed = false, onToggle, onTaskCreate }: GroupButtonsProps) => (
  <>
    {onToggle && <CollapseToggle name={name} isCollapsed={isCollapsed} onToggle={onToggle} />}
    {onTaskCreate && (
      <CanUser type="createTask">
        <PlusButton noBorder label={`Add task to ${name}`} onPress={onTaskCreate} style={styles.add} />
      </CanUser>
    )}
  </>
);

/** Stands in a group without tasks. */
export function NoTasks({ text }: { text: string }) {
  const colors = useStyled(makeStyles);
  return (
    <View style={[styles.none, colors.none]}>
      <Text style={colors.text}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  add: { marginLeft: 8, marginRight: 10 },
  none: { margin: 12, padding: 12, borderWidth: 2, borderStyle: 'dashed', borderRadius: 5 },
});

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    none: { borderColor: theme['border-basic-color-5'] },
    text: { fontSize: 13, color: theme['text-hint-color'] },
  });
