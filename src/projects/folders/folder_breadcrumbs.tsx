import { Fragment } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { FolderContainer } from '@/domain/containers';
import { getFolderPathElements } from '@/domain/folders/paths';
import type { Id } from '@/store/records';
import { useStyled } from '@/ui/use_styled';

const ROOT = 'root';

interface FolderBreadcrumbsProps {
  folderPath: string;
  rootFolderName?: string;
  onFolderPress: (folderId: Id) => void;
}

/** The way from the top folder down to the current one; nothing at the top. */
export function FolderBreadcrumbs({
  folderPath,
  rootFolderName = 'Root',
  onFolderPress,
}: FolderBreadcrumbsProps) {
  const styles = useStyled(makeStyles);
  const folderIds = getFolderPathElements(folderPath).filter((id) => id !== ROOT);
  if (!folderIds.length) return null;
  return (
    <View role="navigation" aria-label="Folders" style={styles.row}>
      <FolderItem id={ROOT} name={rootFolderName} onPress={onFolderPress} />
      {folderIds.map((folderId, index) => (
        <Fragment key={folderId}>
          <Text style={styles.text}>/</Text>
          <FolderContainer id={folderId}>
            {({ name }) => (
              <FolderItem
                id={folderId}
                name={name || folderId}
                isCurrent={index === folderIds.length - 1}
                onPress={onFolderPress}
              />
            )}
          </FolderContainer>
        </Fragment>
      ))}
    </View>
  );
}

interface FolderItemProps {
  id: Id;
  name: string;
  isCurrent?: boolean;
  onPress: (folderId: Id) => void;
}

function FolderItem({ id, name, isCurrent, onPress }: FolderItemProps) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="link"
      aria-current={isCurrent ? 'page' : undefined}
      onPress={() => onPress(id)}
      style={styles.item}
    >
      <Text style={[styles.text, !isCurrent && styles.link]}>{name}</Text>
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: 8,
      paddingHorizontal: 16,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    item: { minHeight: 44, flexShrink: 1, justifyContent: 'center' },
    text: { fontSize: 15, fontWeight: '500', color: theme['text-hint-color'] },
    link: { color: theme['text-primary-color'] },
  });
