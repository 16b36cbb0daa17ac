import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme, type Theme } from '@/core/theme';
import { useCanUser } from '@/domain/permissions/can_user';
import { removeProject, updateProject } from '@/domain/projects/actions';
import { useProject } from '@/domain/projects/hooks';
import { projectEdit, projectModulesConfig } from '@/navigation/layouts';
import { navigateToDashboard, showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { ArchiveIcon, PeopleIcon, SettingsIcon, TrashIcon } from '@/ui/icon';
import { useAfterDoubleTap } from '@/ui/use_after_double_tap';
import { useStyled } from '@/ui/use_styled';

interface ProjectActionsProps {
  projectId: Id;
  /** closes the sheet in which they stand, and then does what is given: a modal would lie beneath the sheet */
  requestClose: (then?: () => void) => void;
}

/** What can be done to the project as a whole. */
export function ProjectActions({ projectId, requestClose }: ProjectActionsProps) {
  const styles = useStyled(makeStyles);
  const owner = useProject(projectId)?.owner;
  const canEdit = useCanUser('editProject', owner);
  const canRemove = useCanUser('removeProject', owner);
  const [confirmRemove, setConfirmRemove] = useState(false);
  if (!canEdit && !canRemove) return null;

  /** The project can't stay open. */
  const leaveWith = (change: Promise<unknown>) => {
    requestClose();
    change.catch(alreadyTold);
    void navigateToDashboard().catch(() => undefined); // another screen has taken its place already
  };
  return (
    <View style={styles.list}>
      {canEdit && (
        <>
          <Action
            icon={PeopleIcon}
            text="Manage Members"
            onPress={() => requestClose(() => showModal(projectEdit({ projectId })))}
          />
          <Action
            icon={SettingsIcon}
            text="Project Modules"
            onPress={() => requestClose(() => showModal(projectModulesConfig({ projectId })))}
          />
          <Action
            icon={ArchiveIcon}
            text="Archive Project"
            onPress={() => leaveWith(updateProject(projectId, { archived: true }))}
          />
        </>
      )}
      {canRemove && !confirmRemove && (
        <Action icon={TrashIcon} text="Delete Project" onPress={() => setConfirmRemove(true)} />
      )}
      {canRemove && confirmRemove && <ConfirmRemoval onPress={() => leaveWith(removeProject(projectId))} />}
    </View>
  );
}

const ConfirmRemoval = ({ onPress }: { onPress: () => void }) => (
  <Action
    danger
    disabled={!useAfterDoubleTap()}
    icon={TrashIcon}
    text="Do you really want to delete the project?"
    onPress={onPress}
  />
);

interface ActionProps {
  icon: typeof TrashIcon;
  text: string;
  danger?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

function Action({ icon: ActionIcon, text, danger, disabled, onPress }: ActionProps) {
  const color = useTheme()[danger ? 'text-danger-color' : 'text-basic-color'];
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <ActionIcon size={18} color={color} />
      <Text style={[styles.text, { color }]}>{text}</Text>
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    list: {
      margin: 16,
      overflow: 'hidden',
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
    },
    row: {
      minHeight: 48,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 8,
      marginTop: -1, // the first line lies under the frame
      borderTopWidth: 1,
      borderTopColor: theme['border-basic-color-5'],
    },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    text: { flex: 1, fontSize: 16 },
  });
