import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme, type Theme } from '@/core/theme';
import { useCanUser } from '@/domain/permissions/can_user';
import { updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { NumberIcon } from '@/ui/icon';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { ActionItem } from '@/ui/action_item';

interface TaskStoryPointsProps {
  id: Id;
  titleEnabled?: boolean;
  iconEnabled?: boolean;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    // The row is as high as the field without its margins.
    field: { flex: 1, marginVertical: -4 },
    text: { fontSize: 16, color: theme['text-basic-color'] },
  });

export function TaskStoryPoints({ id, titleEnabled = true, iconEnabled = true }: TaskStoryPointsProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const task = useTask(id, true);
  const canEdit = useCanUser('editTask', task?.created_by);
  // Only while it is being typed: otherwise the field would send an old number over a colleague's newer one.
  const [typed, setTyped] = useState<string>();
  const stored = task?.story_points ?? undefined;

  const save = () => {
    const points = Number.parseInt(typed ?? '', 10);
    setTyped(undefined);
    if (!Number.isNaN(points) && points !== stored) {
      updateTask(id, { story_points: points }).catch(alreadyTold);
    }
  };
  return (
    <ActionItem
      title={titleEnabled ? 'Story Points' : undefined}
      icon={iconEnabled && <NumberIcon size={16} color={theme['text-hint-color']} />}
    >
      <TextField
        plain
        aria-label="Story Points"
        inputMode="numeric"
        readOnly={!canEdit}
        value={typed ?? String(stored ?? '')}
        onChangeText={setTyped}
        onBlur={save}
        placeholder={canEdit ? 'Set' : undefined}
        placeholderTextColor={theme['text-primary-color']}
        style={styles.field}
        textStyle={styles.text}
      />
    </ActionItem>
  );
}
