import type { Id, ProjectRecord, SubteamRecord } from '@/store/records';

export type ProjectRow = { key: string } & (
  | { type: 'head'; subteam: SubteamRecord; isCollapsed: boolean; isFlagged: boolean }
  | { type: 'members' | 'none'; subteam: SubteamRecord }
  | { type: 'project'; project: ProjectRecord }
  /** `hidden`: how many projects it would show; 0 takes them back */
  | { type: 'more'; groupId: Id; hidden: number }
  | { type: 'gap' }
);

/** The group of the projects that the user sees no portfolio of. */
const UNGROUPED = 'ungrouped';
const MOST_PROJECTS = 10;

interface Groups {
  /** in their order */
  projects: readonly ProjectRecord[];
  /** whether these are all; otherwise a portfolio without any may have some */
  isComplete: boolean;
  subteams: readonly SubteamRecord[];
  /** leaves the projects with this in their name, and opens their portfolios */
  term: string;
  hasAccess: (subteamId: Id) => boolean;
  isFlagged: (project: ProjectRecord) => boolean;
  /** portfolios that show their head alone */
  collapsed: readonly Id[];
  /** groups that show more than their first projects */
  expanded: readonly Id[];
}

/** The side menu's projects under their portfolios; first those that the user sees no portfolio of. */
export function getProjectRows({
  projects,
  isComplete,
  subteams,
  term,
  hasAccess,
  isFlagged,
  collapsed,
  expanded,
}: Groups): ProjectRow[] {
  const getBody = (groupId: Id, own: readonly ProjectRecord[]): ProjectRow[] => {
    const isExpanded = expanded.includes(groupId);
    const shown = isExpanded ? own : own.slice(0, MOST_PROJECTS);
    const rows = shown.map((project): ProjectRow => ({ type: 'project', key: project.id, project }));
    if (own.length > MOST_PROJECTS)
      rows.push({ type: 'more', key: `more ${groupId}`, groupId, hidden: own.length - shown.length });
    return [...rows, { type: 'gap', key: `gap ${groupId}` }];
  };

  const wanted = term.toLowerCase();
  const found = wanted ? projects.filter(({ name }) => name?.toLowerCase().includes(wanted)) : projects;
  const groups = new Map<Id, ProjectRecord[]>(subteams.map(({ id }) => [id, []]));
  const ungrouped = found.filter((project) => !groups.get(project.subteam ?? '')?.push(project));
  return [
    ...(ungrouped.length ? getBody(UNGROUPED, ungrouped) : []),
    ...subteams.flatMap((subteam): ProjectRow[] => {
      const { id } = subteam;
      const own = groups.get(id)!;
      const canOpen = hasAccess(id);
      if (!own.length && (term || !isComplete || !canOpen)) return [];
      const isCollapsed = !term && collapsed.includes(id);
      const rows: ProjectRow[] = [
        { type: 'head', key: `head ${id}`, subteam, isCollapsed, isFlagged: own.some(isFlagged) },
      ];
      if (isCollapsed) return rows;
      if (canOpen) rows.push({ type: 'members', key: `members ${id}`, subteam });
      if (!own.length) rows.push({ type: 'none', key: `none ${id}`, subteam });
      return [...rows, ...getBody(id, own)];
    }),
  ];
}
