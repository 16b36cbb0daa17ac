import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { CanUser } from '@/domain/permissions/can_user';
import { updateTeam } from '@/domain/teams/actions';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { dismissModal } from '@/navigation/openers';
import { getFace } from '@/ui/avatar_base';
import { BusyButton } from '@/ui/busy_button';
import { KeyboardAwareScrollView } from '@/ui/keyboard_aware_scroll_view';
import { narrow } from '@/ui/narrow';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { DeleteTeamSheet } from './delete_team_sheet';
import { choosePicture, EditablePicture } from './picture';
import { useTypedName } from './use_typed_name';

/** The workspace's look, and its end. A new logo is sent at once, a new name with "Update". */
export function TeamSettingsScreen({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  const team = useCurrentTeam();
  const { name, setName, isChanged } = useTypedName(team?.name);
  const [isDeleting, setDeleting] = useState(false);

  const close = () => void dismissModal(componentId);
  useTopBarButton(componentId, 'dismiss', close);
  useTopBarButton(componentId, 'update', () => {
    if (isChanged) updateTeam({ name }).catch(alreadyTold);
    close();
  });
  if (!team) return null;

  const changeLogo = async () => {
    const picture = await choosePicture();
    if (picture) updateTeam({ logo: picture.file, logoBase64: picture.base64 }).catch(alreadyTold);
  };
  return (
    <KeyboardAwareScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.screen}
      contentContainerStyle={styles.content}
    >
      <EditablePicture {...getFace(team)} label="Change the logo" onEdit={changeLogo} />
      <TextField label="Name" placeholder="Name" size="large" value={name} onChangeText={setName} />
      <CanUser type="editBilling">
        <BusyButton
          appearance="outline"
          status="warning"
          style={styles.delete}
          onPress={() => setDeleting(true)}
        >
          Delete workspace
        </BusyButton>
        {isDeleting && (
          <DeleteTeamSheet name={team.name ?? ''} onClosed={() => setDeleting(false)} onDeleted={close} />
        )}
      </CanUser>
    </KeyboardAwareScrollView>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    content: { ...narrow, gap: 16, padding: 16, paddingBottom: 32 },
    delete: { marginTop: 16 },
  });
