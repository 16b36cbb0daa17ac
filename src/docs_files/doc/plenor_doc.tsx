import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { debugLog } from '@/core/log';
import { themes, useThemeName } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { AppStateContext } from '@/domain/app_state';
import { buildAppUrl } from '@/domain/app_urls';
import { getTextPermission } from '@/domain/docs/members';
import { hasRefusedSteps, makeGetDoc } from '@/domain/docs/selectors';
import { openUrl } from '@/domain/path_navigator';
import { useCurrentUserId } from '@/domain/users/hooks';
import { comments } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { SocketContext } from '@/realtime/socket_context';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { EditorPage } from '@/ui/editor_page';
import { Failed } from '@/ui/failed';
import { KeyboardAvoidingContainer } from '@/ui/keyboard_avoiding_container';
import { DocNameField } from './doc_name_field';
import { openDocPage, readPageMessage, type DocBridgeMessage } from './doc_page';
import { DocToolbar } from './doc_toolbar';
import { DocumentPlaceholder } from './document_placeholder';

const getDoc = makeGetDoc();

/** A doc of the team's own, to read and to write. Give each doc a `key`. */
export function PlenorDoc({ id }: { id: Id }) {
  // A new editor fetches the doc again: also when the system has ended its page, or when it could not be fetched.
  const [build, setBuild] = useState(0);
  const [isFetched, setFetched] = useState(false);
  return (
    <KeyboardAvoidingContainer>
      <DocNameField id={id} isFetched={isFetched} />
      <Editor
        key={build}
        id={id}
        isLastTry={build >= MOST_BUILDS}
        onFetched={() => setFetched(true)}
        onLost={() => setBuild(build + 1)}
      />
    </KeyboardAvoidingContainer>
  );
}

const MOST_BUILDS = 3;

const NO_ATTRIBUTES = { currentAttributes: {}, currentLineAttributes: {} };

interface EditorProps {
  id: Id;
  /** it gives up when its page doesn't come to rest */
  isLastTry: boolean;
  onFetched: () => void;
  onLost: () => void;
}

function Editor({ id, isLastTry, onFetched, onLost }: EditorProps) {
  const doc = useSelector(({ docs }: RootState) => getDoc(docs.items, id));
  const canEdit = getTextPermission(doc?.members, useCurrentUserId()) === 'edit';
  const socket = useContext(SocketContext);
  // The page keeps the colours that it was opened with, also when the system turns dark meanwhile.
  const [theme] = useState(useThemeName() ?? 'light');
  const backgroundColor = themes[theme]['background-basic-color-1'];
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading');
  const [isWriting, setWriting] = useState(false);
  const [attributes, setAttributes] = useState(NO_ATTRIBUTES);
  const view = useRef<{ send: (message: object) => void }>(null);
  const page = useRef<ReturnType<typeof openDocPage>>(null);
  const send = (message: DocBridgeMessage) => view.current?.send(message);

  const open = useEffectEvent(() => {
    const options = { socket, theme, send, onFetched, onFailed: () => setState('failed') };
    return openDocPage(id, { ...options, onReady: () => setState('ready') });
  });
  useEffect(() => {
    const opened = open();
    page.current = opened;
    return opened.close;
  }, [id]);
  useEffect(() => page.current?.checkPermission(), [canEdit]);

  const isRefused = state === 'ready' && hasRefusedSteps(doc);
  const beginAnew = useEffectEvent(onLost);
  useEffect(() => {
    if (isRefused) beginAnew();
  }, [isRefused]);

  const { isConnected } = useContext(AppStateContext);
  const tryAgain = useEffectEvent(() => {
    if (state === 'failed') onLost();
  });
  useEffect(() => {
    if (isConnected) tryAgain();
  }, [isConnected]);

  const openThread = (key: Id) =>
    showModal(
      comments({
        id: key,
        docId: id,
        type: 'doc',
        title: doc?.name,
        inputPlaceholder: 'Post a comment…',
        emptyText: 'Post a comment by typing below.',
      }),
    );
  const handlers: Record<string, (data: any) => void> = {
    changes: (changes) => page.current?.change(changes),
    docConvert: (content) => void page.current?.keep(content, canEdit).catch(alreadyTold),
    docContent: (content) => void page.current?.keep(content, false),
    attributes: (told) => setAttributes({ ...NO_ATTRIBUTES, ...told }),
    activeCommentKey: openThread,
    threadActivate: openThread,
    linkClick: (url) => void openUrl(url),
    log: (value) => debugLog('doc', value),
  };
  const hear = (text: unknown) => {
    const message = readPageMessage(text);
    if (message && Object.hasOwn(handlers, message.type)) handlers[message.type]!(message.data);
  };

  if (state === 'failed') return <Failed text="This doc could not be loaded." tryAgain={onLost} />;
  return (
    <>
      <View style={[styles.page, { backgroundColor }]}>
        <View aria-hidden={state === 'loading'} style={[styles.page, state === 'loading' && styles.hidden]}>
          <EditorPage
            url={buildAppUrl('/doc-mobile')}
            title="Doc"
            provideController={view}
            onLoad={() => {
              page.current?.load();
              void trackEvent('DOC.VIEW', { via: 'Docs', id, name: doc?.name });
            }}
            onMessage={hear}
            onLost={() => (isLastTry && state === 'loading' ? setState('failed') : onLost())}
            onWriting={setWriting}
          />
        </View>
        {state === 'loading' && (
          <View style={StyleSheet.absoluteFill}>
            <DocumentPlaceholder />
          </View>
        )}
      </View>
      <DocToolbar {...attributes} visible={isWriting && canEdit} onAction={send} />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 0 },
  hidden: { opacity: 0 },
});
