import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { config } from '@/core/config';
import { trackEvent } from '@/core/tracking';
import { makeGetDoc } from '@/domain/docs/selectors';
import type { DocRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { NoEntries } from '@/ui/no_entries';
import { WebPage } from '@/ui/web_page';
import { DocumentPlaceholder } from './document_placeholder';

const getDoc = makeGetDoc();

export const isOutsideDoc = ({ type }: Pick<DocRecord, 'type'>) => type === 'google' || type === 'microsoft';

/** Where the provider shows the document; nothing when the record doesn't tell. */
export function getViewerAddress({
  type,
  subtype,
  external_id,
}: Partial<Pick<DocRecord, 'type' | 'subtype' | 'external_id'>>): string | undefined {
  if (!external_id) return undefined;
  const id = encodeURIComponent(external_id);
  if (type === 'microsoft') return `${config.ONEDRIVE_HOST}/embed?cid=${id}&resid=${id}&em=2`;
  if (!subtype) return undefined;
  const kind = subtype === 'spreadsheet' ? 'spreadsheets' : encodeURIComponent(subtype);
  return `${config.GOOGLE_DOCS_HOST}/${kind}/d/${id}?rm=minimal`;
}

/** A document that lives with another provider, in that provider's own viewer. Give each doc a `key`. */
export function ExternalDoc({ id }: { id: Id }) {
  const doc = useSelector(({ docs }: RootState) => getDoc(docs.items, id));
  const [isLoaded, setLoaded] = useState(false);
  const address = doc && getViewerAddress(doc);
  if (!address)
    return (
      <NoEntries showIcon={false} regularFontSize text="This document has no page that could be shown." />
    );
  return (
    <View style={styles.page}>
      <WebPage
        autoFocus
        url={address}
        onLoad={() => {
          setLoaded(true);
          void trackEvent('DOC.VIEW', { via: 'Docs', id, name: doc.name });
        }}
      />
      {!isLoaded && (
        <View style={[StyleSheet.absoluteFill, styles.untouchable]}>
          <DocumentPlaceholder />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 0 },
  // Where the page doesn't load, the way out beneath it can still be taken.
  untouchable: { pointerEvents: 'none' },
});
