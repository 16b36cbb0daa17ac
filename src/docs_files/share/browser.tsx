import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { useProject } from '@/domain/projects/hooks';
import { makeGetSortedActiveProjects } from '@/domain/projects/selectors';
import { makeGetSortedActiveProjectTasks } from '@/domain/tasks/selectors';
import type { ShareAssociation } from '@/navigation/layouts';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ProjectTasksFetcher } from '@/tasks/fetchers';
import { getFace, ProjectAvatar } from '@/shared/people/avatars';
import {
  BrowserBack,
  BrowserItem,
  BrowserList,
  BrowserPage,
  BrowserSearchField,
  TaskNiceIdSimple,
} from './browser_parts';

const getProjects = makeGetSortedActiveProjects();
const getTasks = makeGetSortedActiveProjectTasks();

/** Where the user is: among the projects, in one, or among its tasks, and what they look for there. */
export interface BrowserPlace {
  projectId?: Id;
  isInTasks?: boolean;
  projectSearch: string;
  taskSearch: string;
}
export const BROWSER_START: BrowserPlace = { projectSearch: '', taskSearch: '' };

interface BrowserProps {
  /** of its tab */
  title?: string;
  place: BrowserPlace;
  onMove: (place: BrowserPlace) => void;
  onAssociationSelect: (association: ShareAssociation) => void;
}

/** Leads to a project's chat, to its files or to one of its tasks. */
export function Browser({ place, onMove, onAssociationSelect }: BrowserProps) {
  const { projectId, isInTasks, projectSearch, taskSearch } = place;
  const move = (change: Partial<BrowserPlace>) => onMove({ ...place, ...change });
  if (!projectId)
    return (
      <ProjectsBrowser
        search={projectSearch}
        onSearch={(text) => move({ projectSearch: text })}
        onSelect={(id) => move({ projectId: id, taskSearch: '' })}
      />
    );
  if (!isInTasks)
    return (
      <ProjectBrowser
        id={projectId}
        onSelect={onAssociationSelect}
        onTasks={() => move({ isInTasks: true })}
        onBack={() => move({ projectId: undefined })}
      />
    );
  return (
    <TasksBrowser
      projectId={projectId}
      search={taskSearch}
      onSearch={(text) => move({ taskSearch: text })}
      onSelect={(id) => onAssociationSelect({ association: 'task', associationId: id })}
      onBack={() => move({ isInTasks: false })}
    />
  );
}

interface SearchedProps {
  search: string;
  onSearch: (text: string) => void;
  onSelect: (id: Id) => void;
}

function ProjectsBrowser({ search, onSearch, onSelect }: SearchedProps) {
  const projects = useSelector((state: RootState) => getProjects(state.projects.items));
  const found = useMemo(() => {
    const term = search.toLowerCase();
    return projects.filter(({ name }) => name?.toLowerCase().includes(term));
  }, [projects, search]);
  return (
    <BrowserPage>
      <BrowserSearchField value={search} onChange={onSearch} />
      <BrowserList
        items={found}
        emptyText={search ? 'No project has this name.' : 'There are no projects yet.'}
        renderItem={(project) => {
          const { image, text, color, secondaryColor } = getFace(project);
          return (
            <BrowserItem
              id={project.id}
              name={project.name}
              avatarImage={image}
              avatarText={text}
              avatarColor={color}
              avatarSecondaryColor={secondaryColor}
              hasInner
              onSelect={onSelect}
            />
          );
        }}
      />
    </BrowserPage>
  );
}

interface ProjectBrowserProps {
  id: Id;
  onSelect: (association: ShareAssociation) => void;
  onTasks: () => void;
  onBack: () => void;
}

function ProjectBrowser({ id, onSelect, onTasks, onBack }: ProjectBrowserProps) {
  const { t } = useTranslation(['chat', 'file']);
  const project = useProject(id);
  const chatId = project?.general_discussion;
  return (
    <BrowserPage>
      <BrowserBack icon={<ProjectAvatar id={id} size={24} />} onPress={onBack}>
        {project?.name ?? ''}
      </BrowserBack>
      {chatId && (
        <BrowserItem
          id={chatId}
          name={t('chat:Project Discussion')}
          onSelect={(associationId) => onSelect({ association: 'discussion', associationId })}
        />
      )}
      <BrowserItem
        id={id}
        name={t('file:Project Files')}
        onSelect={(associationId) => onSelect({ association: 'project', associationId })}
      />
      <BrowserItem id={id} name={t('file:Project Tasks')} hasInner onSelect={onTasks} />
    </BrowserPage>
  );
}

interface TasksBrowserProps extends SearchedProps {
  projectId: Id;
  onBack: () => void;
}

function TasksBrowser({ projectId, search, onSearch, onSelect, onBack }: TasksBrowserProps) {
  const project = useProject(projectId);
  const tasks = useSelector((state: RootState) => getTasks(state.tasks.items, projectId));
  const isFetched = useSelector(({ tasks }: RootState) => !!tasks.fetchInfo.project?.[projectId]?.fetched);
  // The texts to search in are made once, not with each key: there may be thousands of tasks.
  const texts = useMemo(() => tasks.map(({ name, nice_id }) => `${name}&&${nice_id}`.toLowerCase()), [tasks]);
  const found = useMemo(() => {
    const term = search.toLowerCase();
    return term ? tasks.filter((_task, index) => texts[index]!.includes(term)) : tasks;
  }, [tasks, texts, search]);
  return (
    <BrowserPage>
      <ProjectTasksFetcher projectId={projectId} />
      <BrowserBack icon={<ProjectAvatar id={projectId} size={24} />} onPress={onBack}>
        {`${project?.name ?? ''} - Tasks`}
      </BrowserBack>
      <BrowserSearchField value={search} onChange={onSearch} />
      <BrowserList
        items={found}
        loading={!isFetched && !tasks.length}
        emptyText={search ? 'No task has this name or number.' : 'This project has no open tasks.'}
        renderItem={({ id, name, nice_id }) => (
          <BrowserItem
            id={id}
            name={name}
            avatar={<TaskNiceIdSimple niceId={nice_id} />}
            onSelect={onSelect}
          />
        )}
      />
    </BrowserPage>
  );
}
