import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { isAndroid } from '@/core/config';
import { useThemeName, type Theme } from '@/core/theme';
import { buildAppUrl } from '@/domain/app_urls';
import { dropText } from '@/domain/docs/kept_steps';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { OWN_TEXT } from '@/navigation/screens';
import { confirm } from '@/platform/confirm';
import { BusyButton } from '@/ui/busy_button';
import { EditorPage } from '@/ui/editor_page';
import { Failed } from '@/ui/failed';
import { GenericModalScreen } from '@/ui/screen';
import { useStyled } from '@/ui/use_styled';
import { encodeMessageData, type DocBridgeMessage } from './doc_page';

/** What the user has written in a doc, and the service takes neither there nor as a note. */
export function OwnTextScreen({ componentId, textId, docName, text }: ScreenProps<typeof OWN_TEXT>) {
  const styles = useStyled(makeStyles);
  const remove = async () => {
    const isSure = await confirm({
      title: 'Delete this text?',
      message: 'It is nowhere else.',
      yes: 'Delete',
      no: 'Keep',
      isDestructive: true,
    });
    if (!isSure) return;
    await dropText(textId);
    void dismissModal(componentId);
  };
  return (
    <GenericModalScreen componentId={componentId}>
      <Text style={styles.hint}>
        {`What you last wrote in “${docName}” could not be saved there, nor as a note of yours. Copy what you ` +
          'need. This device keeps the text until you delete it, and shows it again when the app starts.'}
      </Text>
      <TextPage id={textId} text={text} />
      <BusyButton appearance="outline" status="danger" onPress={() => void remove()} style={styles.button}>
        Delete Text
      </BusyButton>
    </GenericModalScreen>
  );
}

/** Only the page in which docs are edited knows what such a text looks like. */
function TextPage({ id, text }: { id: string; text: unknown }) {
  const styles = useStyled(makeStyles);
  const [theme] = useState(useThemeName() ?? 'light');
  const [isLost, setLost] = useState(false);
  const view = useRef<{ send: (message: object) => void }>(null);
  if (isLost) return <Failed text="The text could not be shown." tryAgain={() => setLost(false)} />;
  const value = encodeMessageData(text);
  const message: DocBridgeMessage = { type: 'init', isAndroid, theme, id, value, permission: 'view' };
  return (
    <View style={styles.page}>
      <EditorPage
        url={buildAppUrl('/doc-mobile')}
        title="Your text"
        provideController={view}
        onLoad={() => view.current?.send(message)}
        onMessage={() => {}}
        onLost={() => setLost(true)}
        onWriting={() => {}}
      />
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    hint: { padding: 16, fontSize: 15, lineHeight: 21, color: theme['text-hint-color'] },
    page: {
      flex: 1,
      minHeight: 0,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderColor: theme['border-basic-color-4'],
    },
    button: { margin: 16 },
  });
