import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { labelPicker } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Theme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { isTempId } from '@/core/utils';
import { removeDoc, updateDoc } from '@/domain/docs/actions';
import { getDocLastSeenByUser, getDocLastUpdate, getDocPermission } from '@/domain/docs/members';
import { useCurrentUserId } from '@/domain/users/hooks';
import { confirm } from '@/platform/confirm';
import type { DocRecord, FolderRecord, Id, NotificationRecord } from '@/store/records';
import { LabelsList } from '../labels_list';
import { DateTimeText } from '@/ui/date_time_text';
import { DocEvent } from './doc_event';
import { DocTypeIcon } from './doc_icon';
import { LabelIcon } from '@/ui/icon';
import { List, type ListAction, type ListMetaItem, type ListProps } from '@/ui/list';
import { useStyled } from '@/ui/use_styled';
import { FolderThumbnail } from './folder_thumbnail';

type Item = DocRecord | FolderRecord;

/** The top folder of a project has no parent, and is in no list. */
const isFolder = (item: Item): item is FolderRecord => !!(item as FolderRecord).parent_folder;

interface DocsListProps extends Pick<
  ListProps<Item>,
  'progress' | 'what' | 'empty' | 'headerHeight' | 'searchTerm' | 'onMount' | 'onItemPress'
> {
  items: readonly Item[];
  /** counted on the rows of the docs that they are about */
  notifications?: readonly NotificationRecord[];
  /** called when the list is pulled down */
  onRefresh?: () => unknown;
}

/** Docs, and doc folders where there are any. */
export function DocsList({ notifications, onRefresh, onItemPress, ...list }: DocsListProps) {
  const userId = useCurrentUserId();
  // Whoever makes a doc opens it as soon as the service has named it.
  const press = useCallback((id: Id) => (isTempId(id) ? undefined : onItemPress?.(id)), [onItemPress]);
  const getMeta = useCallback(
    (item: Item) => (isFolder(item) ? getFolderMeta(item) : getDocMeta(item, userId)),
    [userId],
  );
  const getActions = useCallback(
    (item: Item) =>
      !isFolder(item) && getDocPermission(item.members, userId) === 'edit' ? DOC_ACTIONS : undefined,
    [userId],
  );
  const getNotificationsCount = useCallback(
    ({ id }: Item) =>
      notifications?.filter(({ association }) => association?.id === id || association?.parent_doc_id === id)
        .length ?? 0,
    [notifications],
  );
  return (
    <List
      {...list}
      onItemPress={press}
      textKey="name"
      renderIcon={drawIcon}
      getMeta={getMeta}
      getActions={getActions}
      getNotificationsCount={getNotificationsCount}
      refresh={onRefresh}
    />
  );
}

function drawIcon(item: Item) {
  if (isFolder(item)) return <FolderThumbnail />;
  return (
    <View style={iconStyles.box}>
      <DocTypeIcon subtype={item.subtype} size={22} />
    </View>
  );
}

const getFolderMeta = ({ created_at }: FolderRecord): ListMetaItem[] => [
  { component: <MetaDate>{created_at}</MetaDate> },
];

function getDocMeta(doc: DocRecord, userId: Id | null): ListMetaItem[] {
  const { members, author, created_at, comments, labels } = doc;
  const lastSeen = getDocLastSeenByUser(members, userId);
  const lastUpdate = getDocLastUpdate(members, author, created_at);
  const hasLabels = !!labels?.length;
  const meta: ListMetaItem[] = [];
  if (lastSeen) meta.push({ component: <DocEvent text="You viewed on" date={lastSeen} /> });
  meta.push({
    newLine: true,
    component: <DocEvent text="Updated on by" date={lastUpdate.date} userId={lastUpdate.userId} />,
  });
  if (comments) meta.push({ newLine: true, text: `${comments} Comment${comments === 1 ? '' : 's'}` });
  if (hasLabels || getDocPermission(members, userId) === 'edit') {
    meta.push({
      newLine: true,
      icon: <MetaLabelIcon />,
      text: hasLabels ? undefined : 'Add...',
      label: hasLabels ? undefined : 'Add tags',
      component: <LabelsList labels={labels} />,
      onPress: (docId) => showModal(labelPicker({ docId, title: 'Manage Doc Tags' })),
    });
  }
  return meta;
}

function MetaLabelIcon() {
  const styles = useStyled(makeStyles);
  return <LabelIcon size={12} color={styles.meta.color} />;
}

function MetaDate({ children }: { children?: DocRecord['created_at'] }) {
  const styles = useStyled(makeStyles);
  return (
    <DateTimeText format="fullDateTime" style={styles.meta}>
      {children}
    </DateTimeText>
  );
}

const DOC_ACTIONS: readonly ListAction[] = [
  {
    text: 'Archive',
    type: 'alert',
    onPress: (id) => {
      updateDoc(id, { archived: true }).catch(alreadyTold);
      trackEvent('DOC.ARCHIVE', { via: 'Docs', pageName: 'Docs' });
    },
  },
  {
    text: 'Delete',
    type: 'danger',
    onPress: async (id) => {
      const isSure = await confirm({
        title: 'Document delete',
        message: 'Are you sure you want to delete this document?',
        isDestructive: true,
      });
      if (isSure) removeDoc(id).catch(alreadyTold);
    },
  },
];

const iconStyles = StyleSheet.create({
  box: { width: 34, height: 32, alignItems: 'center', justifyContent: 'center' },
});

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    meta: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: theme['text-hint-color'] },
  });
