import type { Id, ProjectRecord, SubteamRecord } from '@/store/records';

export type OverviewRow = { id: Id; type: 'subteam'; resource: SubteamRecord } | ProjectRecord;

export const isSubteam = (row: OverviewRow): row is Extract<OverviewRow, { type: 'subteam' }> =>
  'type' in row && row.type === 'subteam';

/**
 * The chosen portfolio's projects, or those of all under the portfolios' heads. As in the side menu, projects that the
 * user sees no portfolio of come first.
 */
export function getOverviewRows(
  projects: readonly ProjectRecord[],
  subteams: readonly SubteamRecord[],
  chosenId: Id | null | undefined,
  collapsed: ReadonlySet<Id>,
): readonly OverviewRow[] {
  const ofSubteam = (id: Id) => projects.filter(({ subteam }) => subteam === id);
  const ids = new Set<Id | null | undefined>(subteams.map(({ id }) => id));
  if (chosenId && ids.has(chosenId)) return ofSubteam(chosenId);
  return [
    ...projects.filter(({ subteam }) => !ids.has(subteam)),
    ...subteams.flatMap((subteam): OverviewRow[] => {
      const own = ofSubteam(subteam.id);
      if (!own.length) return [];
      return [
        { id: subteam.id, type: 'subteam', resource: subteam },
        ...(collapsed.has(subteam.id) ? [] : own),
      ];
    }),
  ];
}
