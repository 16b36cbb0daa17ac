import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { createAlert } from '@/core/alerts';
import { alreadyTold } from '@/core/errors';
import { fetchDoc } from '@/domain/docs/actions';
import { makeGetDoc } from '@/domain/docs/selectors';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { NotificationsReader } from '@/domain/notifications/notifications_reader';
import type { ScreenProps } from '@/navigation/layouts';
import { mergeOptions } from '@/navigation/openers';
import { docHeader, docUtils } from '@/navigation/parts';
import type { DOC_SINGLE } from '@/navigation/screens';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { Failed } from '@/ui/failed';
import { NoEntries } from '@/ui/no_entries';
import { useClosing } from '../use_closing';
import { DocumentPlaceholder } from './document_placeholder';
import { ExternalDoc, isOutsideDoc } from './external_doc';
import { PlenorDoc } from './plenor_doc';

const getDoc = makeGetDoc();
const findDoc = ({ docs }: RootState, id: Id) => getDoc(docs.items, id);

/** One doc, or one of its pages. `docId` may be the token of a public link. */
export function DocSingleScreen({ docId, pageId, standalone, componentId }: ScreenProps<typeof DOC_SINGLE>) {
  // Only the record's own id finds the doc again when it has been removed.
  const [ownId, setOwnId] = useState(docId);
  const doc = useFetchedRecord(ownId, findDoc, fetchDoc);
  if (doc?.type && doc.id !== ownId) setOwnId(doc.id);
  const [chosenId, onPageChange] = useState(pageId === 'head' ? undefined : pageId);
  // What is typed into a page that is gone would be lost.
  const isPageGone = useSelector(
    (state: RootState) => !!chosenId && chosenId !== ownId && !!findDoc(state, chosenId)?.removed,
  );
  const shownId = (!isPageGone && chosenId) || ownId;
  const isGone = !!doc?.removed || !!doc?.archived;

  useClosing({
    componentId,
    recordId: ownId,
    standalone,
    isGone,
    goneText: doc?.archived
      ? 'This doc is archived.'
      : 'This doc has been removed, or is no longer shared with you.',
  });
  useEffect(() => {
    const shown = { docId: ownId, pageId: shownId, onPageChange };
    mergeOptions(componentId, { topBar: { title: docHeader(shown), rightButtons: [docUtils(shown)] } });
  }, [componentId, ownId, shownId]);
  useEffect(() => {
    if (isPageGone) createAlert('info', 'This page has been removed.');
  }, [isPageGone]);

  if (isGone) return null;
  if (doc?.refused)
    return <NoEntries text="This doc is no longer available, or you may not have access to it." />;
  if (doc?.error) {
    const tryAgain = () => void fetchDoc(ownId).catch(alreadyTold);
    return <Failed text="This doc could not be loaded." tryAgain={tryAgain} />;
  }
  if (!doc?.type) return <DocumentPlaceholder />;
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      {isOutsideDoc(doc) ? (
        <ExternalDoc key={shownId} id={shownId} />
      ) : (
        <PlenorDoc key={shownId} id={shownId} />
      )}
      <NotificationsReader associationId={shownId} />
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
