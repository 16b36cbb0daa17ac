import { useContext } from 'react';
import { StyleSheet } from 'react-native';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { updateCurrentUser } from '@/domain/users/actions';
import { useCurrentUser } from '@/domain/users/hooks';
import { dismissModal } from '@/navigation/openers';
import { getFace } from '@/ui/avatar_base';
import { KeyboardAwareScrollView } from '@/ui/keyboard_aware_scroll_view';
import { narrow } from '@/ui/narrow';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { choosePicture, EditablePicture } from './picture';
import { useTypedName } from './use_typed_name';

/** What the team sees of the user. A new picture is sent at once, a new name with "Update". */
export function ProfileSettingsScreen({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  const user = useCurrentUser();
  const roles = useContext(RolesAndPermissionsContext);
  const { name, setName, isChanged } = useTypedName(user?.name);

  const close = () => void dismissModal(componentId);
  useTopBarButton(componentId, 'dismiss', close);
  useTopBarButton(componentId, 'update', () => {
    if (isChanged) updateCurrentUser({ name }).catch(alreadyTold);
    close();
  });
  if (!user) return null;
  const roleId = roles?.getRoleId(user);

  const changePicture = async () => {
    const picture = await choosePicture();
    if (!picture) return;
    void trackEvent('USER.AVATAR_UPLOAD');
    updateCurrentUser({ avatar: picture.file, avatarBase64: picture.base64 }).catch(alreadyTold);
  };
  return (
    <KeyboardAwareScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.screen}
      contentContainerStyle={styles.content}
    >
      <EditablePicture {...getFace(user)} label="Change your picture" onEdit={changePicture} />
      <TextField label="Name" placeholder="Name" size="large" value={name} onChangeText={setName} />
      <TextField label="Email" placeholder="Email" size="large" disabled value={user.email ?? ''} />
      <TextField
        label="User role"
        placeholder="User role"
        size="large"
        disabled
        value={(roleId && roles?.getRoleLabel(roleId)) ?? ''}
      />
    </KeyboardAwareScrollView>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    content: { ...narrow, gap: 16, padding: 16, paddingBottom: 32 },
  });
