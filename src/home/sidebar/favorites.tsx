import { memo, useEffect, useMemo, useState, type ComponentType, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { ProjectModuleName } from '@/core/enums';
import { ThemeConstants, type Theme } from '@/core/theme';
import { DocContainer, EmbedContainer, FileContainer, FolderContainer } from '@/domain/containers';
import { makeGetDoc } from '@/domain/docs/selectors';
import { getShown, useFavoriteFolders, useFavorites } from '@/domain/favorites';
import { getQueryProgress, joinProgress, tryAllAgain, useFetchedRecord } from '@/domain/fetch_missing';
import { makeGetFile } from '@/domain/files/selectors';
import { makeGetFolder } from '@/domain/folders/selectors';
import { useIsHidden } from '@/domain/hidden_resources';
import { NO_ITEMS } from '@/domain/list_selector';
import { useUnreadNotifications } from '@/domain/notifications';
import { fetchProject } from '@/domain/projects/actions';
import { useProjectModuleDefaultName } from '@/domain/projects/hooks';
import { makeGetProject } from '@/domain/projects/selectors';
import { useCurrentUserId } from '@/domain/users/hooks';
import type {
  FavoriteFolderRecord,
  FavoriteRecord,
  Id,
  NotificationRecord,
  ProjectModuleEntry,
  StoreMarks,
} from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { ListProgress } from '@/store/shapes';
import { userStorage } from '@/store/user_storage';
import { ProjectAvatar } from '@/shared/people/avatars';
import { DocIcon, FileIcon, FolderIcon, TaskIcon, type IconProps } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { getSidebarColors } from './colors';
import { countUnread, getFavoritePath, getModule } from './favorite_targets';
import { SidebarListEnd } from './list_end';
import { FoldArrow, SidebarNavGroupHead, SidebarNavItem } from './nav_item';
import { useSidebarMoves } from './navigate';

/** By folder; one that was never folded is open. */
type ExpandedFolders = Readonly<Record<Id, boolean>>;

const COLLAPSED = 'favoritesCollapsed';
const EXPANDED_FOLDERS = 'favoritesFoldersExpandedState';

/** What the device remembers of the section; nothing until it has been read, since the first tap writes it anew. */
function useFoldedState() {
  const userId = useCurrentUserId();
  const [state, setState] = useState<{ collapsed: boolean; expanded: ExpandedFolders }>();
  useEffect(() => {
    let isCurrent = true;
    Promise.all([userStorage.get(COLLAPSED), userStorage.get(EXPANDED_FOLDERS)]).then(
      ([collapsed, expanded]) => {
        if (isCurrent && userId) setState({ collapsed: !!collapsed, expanded: expanded || {} });
      },
      () => isCurrent && setState({ collapsed: false, expanded: {} }),
    );
    return () => {
      isCurrent = false;
    };
  }, [userId]);
  if (!state) return undefined;

  const { collapsed, expanded } = state;
  const toggle = () => {
    setState({ collapsed: !collapsed, expanded });
    void userStorage.set(COLLAPSED, !collapsed);
  };
  const toggleFolder = (folderId: Id) => {
    const next = { ...expanded, [folderId]: !(expanded[folderId] ?? true) };
    setState({ collapsed, expanded: next });
    void userStorage.set(EXPANDED_FOLDERS, next);
  };
  return { collapsed, expanded, toggle, toggleFolder };
}

const getProject = makeGetProject();
const getDoc = makeGetDoc();
const getFile = makeGetFile();
const getFolder = makeGetFolder();

type Entry = FavoriteRecord | FavoriteFolderRecord;

const isFavorite = (entry: Entry): entry is FavoriteRecord => 'type' in entry;

/** The user's shortcuts, in the folders that the user has made for them. */
export const FavoritesNav = memo(function FavoritesNav() {
  const { t } = useTranslation('favorite');
  const folders = useFavoriteFolders();
  const shortcuts = useFavorites();
  const favorites = useLastingFavorites(shortcuts.data);
  const unread = useUnreadNotifications().data ?? NO_ITEMS;
  const folded = useFoldedState();
  const { openPath, navigateToPath } = useSidebarMoves();

  const entries = useMemo(
    () => getShown<Entry>([...favorites, ...(folders.data ?? NO_ITEMS)]),
    [favorites, folders.data],
  );
  const progress = joinProgress(
    getQueryProgress(shortcuts),
    getQueryProgress(folders),
    useRecordsProgress(favorites),
  );
  if (!folded || (!entries.length && progress.status !== 'failed')) return null;

  const ids = new Set(entries.map(({ id }) => id));
  const areFoldersKnown = folders.isFetched && !folders.error;
  const isAtTop = (entry: Entry) =>
    !isFavorite(entry) || !entry.folder_id || (areFoldersKnown && !ids.has(entry.folder_id));

  const drawFavorite = (favorite: FavoriteRecord) => {
    const Kind = KINDS[favorite.type];
    const path = getFavoritePath(favorite);
    return (
      Kind && (
        <Kind
          key={favorite.id}
          favorite={favorite}
          notificationsCount={countUnread(favorite, unread)}
          onPress={path ? openPath(path) : navigateToPath('personal-todos')}
        />
      )
    );
  };
  const drawFolder = ({ id, name }: FavoriteFolderRecord) => {
    const items = favorites.filter((favorite) => favorite.folder_id === id);
    return (
      <NavItemFavoriteFolder
        key={id}
        name={name}
        notificationsCount={countAll(items, unread)}
        isExpanded={folded.expanded[id] ?? true}
        onPress={() => folded.toggleFolder(id)}
      >
        {items.length > 0 && items.map(drawFavorite)}
      </NavItemFavoriteFolder>
    );
  };
  return (
    <>
      <SidebarNavGroupHead
        title={t('title').toUpperCase()}
        collapsed={folded.collapsed}
        onPress={folded.toggle}
      />
      {!folded.collapsed && (
        <>
          {entries
            .filter(isAtTop)
            .map((entry) => (isFavorite(entry) ? drawFavorite(entry) : drawFolder(entry)))}
          <SidebarListEnd progress={progress} what="favorites" isEmpty={!entries.length} />
        </>
      )}
    </>
  );
});

const RECORDS: Partial<Record<FavoriteRecord['type'], (state: RootState, id: Id) => StoreMarks | undefined>> =
  {
    doc: ({ docs }, id) => getDoc(docs.items, id),
    file: ({ files }, id) => getFile(files.items, id),
    docFolder: ({ folders }, id) => getFolder(folders.items, id),
    fileFolder: ({ folders }, id) => getFolder(folders.items, id),
  };

/** Without those of which the app knows that their record, or the project whose tab they open, is gone. */
function useLastingFavorites(favorites: readonly FavoriteRecord[] = NO_ITEMS) {
  const lost = useSelector(
    (state: RootState) =>
      favorites.filter(({ type, resource_id, project_id }) => {
        const opensTab = KINDS[type] === NavItemTypeProject;
        const record = opensTab ? findProject(state, project_id) : RECORDS[type]?.(state, resource_id);
        return record?.refused || record?.removed;
      }),
    shallowEqual,
  );
  return useMemo(() => favorites.filter((favorite) => !lost.includes(favorite)), [favorites, lost]);
}

/** A favourite whose record could not be fetched has no row, and must not seem to be gone for good. */
function useRecordsProgress(favorites: readonly FavoriteRecord[]): ListProgress {
  const hasFailed = useSelector((state: RootState) =>
    favorites.some(({ type, resource_id }) => {
      const record = RECORDS[type]?.(state, resource_id);
      return record?.error && !record.refused && !record.removed;
    }),
  );
  return hasFailed ? { status: 'failed', tryAgain: tryAllAgain } : { status: 'loaded' };
}

const countAll = (favorites: readonly FavoriteRecord[], unread: readonly NotificationRecord[]) =>
  favorites.reduce((sum, favorite) => sum + countUnread(favorite, unread), 0);

interface NavItemFavoriteFolderProps {
  name: string;
  /** of all that is in it */
  notificationsCount: number;
  isExpanded: boolean;
  onPress: () => void;
  children: ReactNode;
}

function NavItemFavoriteFolder({
  name,
  notificationsCount,
  isExpanded,
  onPress,
  children,
}: NavItemFavoriteFolderProps) {
  const styles = useStyled(makeStyles);
  return (
    <>
      <SidebarNavItem
        text={name}
        icon={<FolderIcon size={20} color={styles.icon.color} />}
        actionIcon={<FoldArrow collapsed={!isExpanded} />}
        // Each favourite shows its own count while it can be seen.
        notificationsCount={isExpanded ? 0 : notificationsCount}
        expanded={isExpanded}
        active={isExpanded}
        largeGutter
        onPress={onPress}
      />
      {isExpanded && children && <View style={styles.items}>{children}</View>}
    </>
  );
}

interface KindProps {
  favorite: FavoriteRecord;
  notificationsCount: number;
  onPress: () => void;
}

interface NavItemProps extends KindProps {
  /** for a favourite that the user has given no name */
  computedName: string | null | undefined;
  icon?: ComponentType<IconProps>;
}

function NavItem({ favorite, computedName, icon: Icon, notificationsCount, onPress }: NavItemProps) {
  const styles = useStyled(makeStyles);
  const { project_id, name } = favorite;
  const icon = Icon && <Icon size={project_id ? 16 : 20} color={styles.icon.color} />;
  return (
    <SidebarNavItem
      text={name || computedName}
      icon={project_id ? <ProjectAvatar id={project_id} size={24} /> : icon}
      secondaryIcon={project_id && icon ? <View aria-hidden>{icon}</View> : undefined}
      notificationsCount={notificationsCount}
      largeGutter
      onPress={onPress}
    />
  );
}

const findProject = ({ projects }: RootState, id: Id) => getProject(projects.items, id);

/** The one that the favourite belongs to, asked for by itself only if the team's list hasn't brought it. */
function useFavoriteProject(projectId: Id) {
  const isListed = useSelector(({ projects }: RootState) => !!projects.fetchInfo.fetched);
  const project = useFetchedRecord(projectId, findProject, fetchProject, !isListed);
  return isGone(project) ? undefined : project;
}

interface Known {
  name?: string;
  title?: string | null;
  loading?: boolean;
  error?: boolean;
  removed?: boolean;
}

/** Also what isn't known yet, since an empty row says nothing. */
const isGone = (record?: Known) =>
  !record || record.error || record.removed || (record.loading && !record.name && !record.title);

/** The project's home is no tab, and always there. */
function useIsTabOpen(tab: ProjectModuleEntry | undefined): boolean {
  const isHidden = useIsHidden();
  if (!tab || tab.module_id === ProjectModuleName.dashboard) return true;
  return !tab.disabled && !isHidden({ hidden: tab.hidden_for });
}

function NavItemTypeProject(props: KindProps) {
  const { project_id, resource_id } = props.favorite;
  const project = useFavoriteProject(project_id);
  const moduleId = getModule(props.favorite)?.moduleId;
  const label = useProjectModuleDefaultName(moduleId ?? '');
  const isOpen = useIsTabOpen(
    project?.project_modules?.find(({ module_id, embed_id }) =>
      moduleId ? module_id === moduleId : embed_id === resource_id,
    ),
  );
  if (!project || !isOpen) return null;
  if (moduleId) return <NavItem {...props} computedName={`${project.name} - ${label}`} />;
  return (
    <EmbedContainer id={resource_id}>
      {(embed) => (isGone(embed) ? null : <NavItem {...props} computedName={embed.title} />)}
    </EmbedContainer>
  );
}

const makeNamedKind = (
  Container: typeof DocContainer | typeof FileContainer | typeof FolderContainer,
  icon: ComponentType<IconProps>,
) =>
  function NamedKind(props: KindProps) {
    return (
      <Container id={props.favorite.resource_id}>
        {(record: Known) =>
          isGone(record) ? null : <NavItem {...props} icon={icon} computedName={record.name} />
        }
      </Container>
    );
  };

const NavItemTypeFolder = makeNamedKind(FolderContainer, FolderIcon);
const NavItemTypeDoc = makeNamedKind(DocContainer, DocIcon);
const NavItemTypeFile = makeNamedKind(FileContainer, FileIcon);

const NavItemTypePersonalTasks = (props: KindProps) => (
  <NavItem {...props} icon={TaskIcon} computedName={useTranslation('task').t('Personal Tasks')} />
);

const NavItemTypePersonalNotes = (props: KindProps) => (
  <NavItem {...props} icon={DocIcon} computedName={useTranslation('doc').t('Personal Notes')} />
);

/** The others lead to places that this app doesn't have. */
const KINDS: Partial<Record<FavoriteRecord['type'], ComponentType<KindProps>>> = {
  module: NavItemTypeProject,
  projectEmbed: NavItemTypeProject,
  docFolder: NavItemTypeFolder,
  fileFolder: NavItemTypeFolder,
  doc: NavItemTypeDoc,
  file: NavItemTypeFile,
  personalTasks: NavItemTypePersonalTasks,
  personalNotes: NavItemTypePersonalNotes,
};

const makeStyles = (theme: Theme) => {
  const colors = getSidebarColors(theme);
  return StyleSheet.create({
    icon: { color: colors.icon },
    items: {
      marginLeft: ThemeConstants.base().sidebarHorizontalPadding + 10,
      borderLeftWidth: 1,
      borderStyle: 'dotted',
      borderLeftColor: colors.line,
    },
  });
};
