import { useCallback, useMemo, useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { useSelector } from 'react-redux';
import { withServiceIds } from '@/api/requests/pending_ids';
import { SECONDARY_HEADER_HEIGHT } from '@/core/constants';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { createFolderPath, getCurrentFolder, getFolderStack, getUpdatedPath } from '@/domain/folders/paths';
import { makeGetFolder } from '@/domain/folders/selectors';
import { RegisteredComponent } from '@/navigation/shown_component';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ListItemPlaceholder } from '@/ui/list';
import { SecondaryHeader } from '@/shared/secondary_header';
import { useStyled } from '@/ui/use_styled';
import { FolderBreadcrumbs } from './folder_breadcrumbs';

/** What the list of one folder gets. */
export interface FolderContentsProps {
  projectId: Id;
  folderId: Id;
  /** in lower case; empty: everything */
  searchTerm: string;
  /** room for the header, which lies over the list */
  headerHeight: number;
  onFolderPress: (folderId: Id) => void;
  onMount: (list: { scrollY: SharedValue<number> }) => void;
  /** of the screen that holds the module */
  componentId: string;
}

interface FolderModuleProps {
  projectId: Id;
  componentId: string;
  rootFolderId?: Id;
  /** the first crumb */
  rootFolderName: string;
  /** the part that makes new entries in the open folder */
  createButton: 'DocsHeaderButton' | 'FilesHeaderButton';
  Contents: ComponentType<FolderContentsProps>;
}

const TOP: readonly Id[] = ['root'];
const getFolder = makeGetFolder();

/** Walks through a project's tree of folders, one at a time. */
export function FolderModule({
  projectId,
  componentId,
  rootFolderId,
  rootFolderName,
  createButton,
  Contents,
}: FolderModuleProps) {
  const styles = useStyled(makeStyles);
  const [path, setPath] = useState(TOP);
  const [searchTerm, setSearchTerm] = useState('');
  const [scrollY, setScrollY] = useState<SharedValue<number>>();
  const follow = useCallback((list: { scrollY: SharedValue<number> }) => setScrollY(list.scrollY), []);
  const open = useCallback(
    (folderId: Id) => {
      const enter = (id: Id) => setPath((now) => (now === path ? getUpdatedPath(now, id) : now));
      // A folder that was just made gets its lasting id with the service's answer.
      const named = withServiceIds(folderId);
      if (named) named.then(enter, alreadyTold);
      else enter(folderId);
    },
    [path],
  );

  // Whoever is in a folder that a colleague removes finds themselves in the one above it.
  const removedAt = useSelector(({ folders }: RootState) =>
    path.findIndex((id) => getFolder(folders.items, id)?.removed),
  );
  if (removedAt > 0) setPath(path.slice(0, removedAt));

  const isTop = path.length === 1;
  // Docs and files both call their top folder "root": it is waited for, or one would show the other's folders.
  const folderId = rootFolderId && getCurrentFolder(path, rootFolderId);
  const place = useMemo(
    () => ({ projectId, folderId, folderStack: getFolderStack(path, rootFolderId) }),
    [projectId, folderId, path, rootFolderId],
  );
  return (
    <View style={styles.screen}>
      {/* In a folder the header stays: below it the way back up keeps its place. */}
      <SecondaryHeader
        isStatic={!isTop}
        scrollY={isTop ? scrollY : undefined}
        searchLabelEnabled
        endsWithIcon
        onSearchTermChange={setSearchTerm}
      >
        <RegisteredComponent name={`zidorizu.parts.${createButton}`} props={place} />
      </SecondaryHeader>
      <FolderBreadcrumbs
        folderPath={createFolderPath(path)}
        rootFolderName={rootFolderName}
        onFolderPress={open}
      />
      {folderId ? (
        // Each folder has a list of its own, which begins at its top.
        <Contents
          key={folderId}
          projectId={projectId}
          folderId={folderId}
          searchTerm={searchTerm.toLowerCase()}
          headerHeight={isTop ? SECONDARY_HEADER_HEIGHT : 0}
          onFolderPress={open}
          onMount={follow}
          componentId={componentId}
        />
      ) : (
        <View style={styles.waiting}>
          <ListItemPlaceholder count={8} />
        </View>
      )}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    waiting: { paddingTop: SECONDARY_HEADER_HEIGHT },
  });
