import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View, type TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { isAndroid } from '@/core/config';
import { MOST_TOP_BAR_GROWTH, type Theme } from '@/core/theme';
import { createDoc, fetchDocs } from '@/domain/docs/actions';
import { getDocPermission } from '@/domain/docs/members';
import { makeGetDoc, makeGetDocPages } from '@/domain/docs/selectors';
import { useFetchedList } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { DocName } from '@/domain/names';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { DocRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { DownIcon } from '@/ui/icon';
import { Menu, type MenuController } from '@/ui/menu';
import { useStyled } from '@/ui/use_styled';

const getDoc = makeGetDoc();
const getPages = makeGetDocPages();
const PAGE_STEP = 100;

interface DocHeaderProps {
  docId: Id;
  /** the page that is shown; none, or the doc's own id: the first one */
  pageId?: Id;
  onPageChange?: (pageId: Id) => void;
  textStyle?: TextStyle;
}

/** The title of a doc's screen: the page's name, and for a doc of several pages a menu of them. */
export function DocHeader({ docId, pageId, onPageChange, textStyle }: DocHeaderProps) {
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  const doc = useSelector(({ docs }: RootState) => getDoc(docs.items, docId));
  const pages = useDocPages(doc);
  const canEdit = getDocPermission(doc?.members, useCurrentUserId()) === 'edit';
  const name = <DocName id={pageId || docId} />;
  if (!doc?.multipage) {
    return (
      <Text
        role="heading"
        numberOfLines={1}
        maxFontSizeMultiplier={MOST_TOP_BAR_GROWTH}
        style={[styles.text, textStyle]}
      >
        {name}
      </Text>
    );
  }

  const createPage = async () => {
    const order = (pages.at(-1)?.order || 0) + PAGE_STEP;
    const created = await createDoc({ project: doc.project, parent_doc_id: doc.id, order });
    onPageChange?.(created.doc_id);
  };
  const openPage = (id: Id, text: string) => ({ id, text, onPress: () => onPageChange?.(id) });
  // The doc itself is its first page.
  const count = pages.length ? `${pages.length + 1} Pages` : undefined;
  const isCountBeside = isAndroid && !!count;

  return (
    <>
      <View role="heading">
        <Pressable role="button" onPress={() => menu.current?.show()} style={styles.title}>
          <View style={styles.line}>
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={MOST_TOP_BAR_GROWTH}
              style={[styles.text, textStyle]}
            >
              {name}
              {isCountBeside && `\u00a0| ${count}`}
            </Text>
            {!count && <DownIcon size={12} />}
          </View>
          {count && !isAndroid && (
            <View style={styles.line}>
              <Text maxFontSizeMultiplier={MOST_TOP_BAR_GROWTH} style={styles.count}>
                {count}
              </Text>
              <DownIcon size={12} />
            </View>
          )}
        </Pressable>
      </View>
      <Menu
        title="Pages"
        provideController={menu}
        entries={[
          openPage(doc.id, doc.name ?? ''),
          ...pages.map((page) => openPage(page.id, page.name || 'Untitled')),
          canEdit && {
            id: 'create',
            text: 'Create a Page',
            onPress: () => void createPage().catch(alreadyTold),
          },
        ]}
      />
    </>
  );
}

/** The pages beside the first one, which are fetched with the first header that shows them. */
function useDocPages(doc: DocRecord | undefined): readonly DocRecord[] {
  const id = doc?.multipage ? doc.id : undefined;
  useFetchedList(
    ({ docs }) => (id ? docs.fetchInfo.pages[id] : false),
    () => fetchDocs({ parentDocId: id, projectId: doc?.project ?? undefined }),
  );
  return useSelector(({ docs }: RootState) => (id ? getPages(docs.items, id) : NO_ITEMS));
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    title: { minHeight: 44, justifyContent: 'center' },
    line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
    text: { flexShrink: 1, color: theme['text-basic-color'] },
    count: { fontSize: 13, color: theme['text-hint-color'] },
  });
