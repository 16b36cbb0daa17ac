import { Image } from 'expo-image';
import { useCallback, useContext, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme } from '@/core/theme';
import { removeFile } from '@/domain/files/actions';
import { convertBytesToHumanReadable, getFileExtension, isFileImage } from '@/domain/files/types';
import { LocaleContext } from '@/core/locale';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { labelPicker } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { FileRecord, FolderRecord, NotificationRecord } from '@/store/records';
import { FileIcons } from '@/shared/files/file_icons';
import { FolderThumbnail } from '@/shared/docs/folder_thumbnail';
import { LabelIcon } from '@/ui/icon';
import { LabelsList } from '@/shared/labels_list';
import type { ListAction, ListMetaItem } from '@/ui/list';

type Item = FileRecord | FolderRecord;

const isFolder = (item: Item): item is FolderRecord => !!(item as FolderRecord).parent_folder;

const PICTURE = 50;

function drawIcon(item: Item) {
  if (isFolder(item)) return <FolderThumbnail wide />;
  const { thumbnail, original_download, url } = item;
  const picture = thumbnail || original_download;
  return isFileImage(picture) ? (
    <Image
      source={picture}
      recyclingKey={picture}
      accessibilityLabel="" // the file's name stands beside it
      contentFit="cover"
      style={styles.picture}
    />
  ) : (
    <FileIcons type={getFileExtension(url || original_download)} size={PICTURE} />
  );
}

const REMOVE: readonly ListAction[] = [
  { text: 'Remove', type: 'danger', onPress: (id) => void removeFile(id).catch(alreadyTold) },
];

/** What the rows of files and of their folders show. Each stays the same, so that a change draws its row alone. */
export function useFileRows(notifications?: readonly NotificationRecord[]) {
  const roles = useContext(RolesAndPermissionsContext);
  const locale = useContext(LocaleContext);
  const hint = useTheme()['text-hint-color'];

  const getMeta = useCallback(
    (item: Item): ListMetaItem[] => {
      const created = { text: item.created_at && locale?.formatDate(item.created_at, 'dateTime') };
      if (isFolder(item)) return [created];
      const { size = 0, comments, uploader, labels } = item;
      const meta: ListMetaItem[] = [created, { newLine: true, text: convertBytesToHumanReadable(size) }];
      if (comments) meta.push({ newLine: true, text: `${comments} Comment${comments === 1 ? '' : 's'}` });
      if (roles?.canUser('editFile', uploader))
        meta.push({
          newLine: true,
          icon: <LabelIcon size={12} color={hint} />,
          text: labels?.length ? undefined : 'Add...',
          label: labels?.length ? undefined : 'Add tags',
          component: <LabelsList labels={labels} />,
          onPress: (fileId) => showModal(labelPicker({ fileId, title: 'Manage File Tags' })),
        });
      return meta;
    },
    [locale, roles, hint],
  );
  const getActions = useCallback(
    (item: Item) => (!isFolder(item) && roles?.canUser('removeFile', item.uploader) ? REMOVE : undefined),
    [roles],
  );
  const getNotificationsCount = useCallback(
    ({ id }: Item) => notifications?.filter(({ association }) => association?.id === id).length ?? 0,
    [notifications],
  );
  return useMemo(
    () => ({ renderIcon: drawIcon, getMeta, getActions, getNotificationsCount }),
    [getMeta, getActions, getNotificationsCount],
  );
}

const styles = StyleSheet.create({ picture: { width: PICTURE, height: PICTURE, borderRadius: 6 } });
