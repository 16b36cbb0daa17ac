import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import type { Theme } from '@/core/theme';
import { MessageContainer, type Handed } from '@/domain/containers';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { COMMENTS } from '@/navigation/screens';
import type { MessageRecord } from '@/store/records';
import { Discussion, Message } from '@/shared/discussion';
import { openFile } from '@/shared/files/open_file';
import { HiddenWhenCramped } from '@/ui/keyboard_room';
import { MessagePlaceholder } from '@/ui/message_placeholder';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';

/** The comments on a file or a doc, or the replies to a message. */
export function CommentsScreen({
  componentId,
  id,
  type,
  docId,
  users,
  showMessage,
  botUseUserName,
  inputPlaceholder,
  emptyText,
}: ScreenProps<typeof COMMENTS>) {
  const styles = useStyled(makeStyles);
  const { height } = useWindowDimensions();
  useTopBarButton(componentId, 'dismiss', () => dismissModal(componentId));
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      {showMessage && (
        <HiddenWhenCramped>
          <ScrollView
            keyboardShouldPersistTaps="handled"
            // On a phone that lies on its side the replies need their room too.
            style={[styles.parent, { maxHeight: Math.min(200, height * 0.3) }]}
            contentContainerStyle={styles.parentContent}
          >
            <MessageContainer id={id}>{(message) => <MessagePreview {...message} />}</MessageContainer>
          </ScrollView>
        </HiddenWhenCramped>
      )}
      <Discussion
        key={id}
        id={id}
        type={type}
        docId={docId}
        users={users}
        botUseUserName={botUseUserName}
        inputPlaceholder={inputPlaceholder}
        emptyText={emptyText}
      />
    </SafeAreaView>
  );
}

function MessagePreview(message: Handed<MessageRecord>) {
  const styles = useStyled(makeStyles);
  if (message.loading) return <MessagePlaceholder count={1} />;
  if (message.removed || !message.created_at)
    return (
      <View style={styles.missing}>
        <Text style={styles.missingText}>
          {message.removed ? 'This message is gone.' : 'This message could not be loaded.'}
        </Text>
      </View>
    );
  return (
    <Message
      currentMessage={message as MessageRecord}
      showDay={false}
      showThreadCTA={false}
      timeFormat="time"
      onOpenFilePreview={openFile}
    />
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1 },
    parent: {
      flexGrow: 0,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    parentContent: { paddingTop: 10 },
    missing: { padding: 16 },
    missingText: { fontSize: 15, color: theme['text-hint-color'] },
  });
