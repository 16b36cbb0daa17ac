import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { Theme } from '@/core/theme';
import { leaveDeletedTeam } from '@/domain/session/leave';
import { removeTeam } from '@/domain/teams/actions';
import type { RootState } from '@/store/root_reducer';
import { BusyButton } from '@/ui/busy_button';
import { Checkbox } from '@/ui/checkbox';
import type { SheetHandle } from '@/ui/sheet';
import { SheetOverlay } from '@/ui/sheet_overlay';
import { useStyled } from '@/ui/use_styled';
import { useSubmit } from '@/ui/use_submit';

interface DeleteTeamSheetProps {
  /** the workspace's */
  name: string;
  onClosed: () => void;
  onDeleted: () => void;
}

const WITH_ACCOUNT = 'Do you want to remove user account too?';

/** Asks before everything is deleted, and signs out afterwards. */
export function DeleteTeamSheet({ name, onClosed, onDeleted }: DeleteTeamSheetProps) {
  const styles = useStyled(makeStyles);
  const sheet = useRef<SheetHandle>(null);
  const { loading, submit } = useSubmit();
  const [isChecked, setChecked] = useState(false);
  // An account that is still needed elsewhere must stay, so its other workspaces have to be known.
  const isLastTeam = useSelector(
    ({ teams }: RootState) => teams.fetched && !teams.error && teams.items.length === 1,
  );

  const remove = () =>
    submit(async () => {
      await removeTeam(isLastTeam && isChecked);
      sheet.current?.close();
      onDeleted();
      leaveDeletedTeam();
    });
  return (
    <SheetOverlay ref={sheet} title={`Delete workspace ${name}, forever?`} onClosed={onClosed}>
      <View style={styles.content}>
        <Text style={styles.text}>
          Deleting a workspace is a big deal. Every project, workspace member, guest — basically everything
          that you created will be deleted forever.
        </Text>
        {isLastTeam && (
          <View style={styles.choice}>
            <Checkbox label={WITH_ACCOUNT} checked={isChecked} onChange={setChecked} />
            <Pressable
              accessible={false}
              tabIndex={-1}
              onPress={() => setChecked(!isChecked)}
              style={styles.choiceText}
            >
              <Text style={styles.text}>{WITH_ACCOUNT}</Text>
            </Pressable>
          </View>
        )}
        <BusyButton status="basic" onPress={() => sheet.current?.close()}>
          Cancel
        </BusyButton>
        <BusyButton appearance="outline" status="danger" loading={loading} onPress={remove}>
          Yes, delete workspace
        </BusyButton>
      </View>
    </SheetOverlay>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    content: { gap: 12, padding: 16 },
    text: { fontSize: 15, lineHeight: 21, color: theme['text-basic-color'] },
    choice: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    choiceText: { flex: 1, minHeight: 44, justifyContent: 'center' },
  });
