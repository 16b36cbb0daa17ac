import { markUnfetched } from '@/store/fetch_state';
import { changeRecords } from '@/store/record_list';
import type { Id, RoleId } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

// A record that is hidden from the user's role must be in no list, count or picker, whichever way it came in: by an
// event, by an answer that is older than that event, or before the user had the role. Milestones stay in the store, for
// the task form; lists leave the hidden ones out by `useNonHiddenResources`.

const SLICES = ['tasks', 'messages'] as const;

interface Hideable {
  id: Id | null;
  hidden?: readonly RoleId[] | null;
  created_by?: Id | null;
  /** of a message */
  author?: Id | null;
}

/** Tasks go on naming their milestone, which then reads as a removed one. */
const conceal = (key: keyof RootState, { id }: Hideable) => ({
  id,
  error: true,
  refused: true,
  ...(key === 'milestones' && { removed: true }),
});

/** Whoever has made a record goes on seeing it, also when it is hidden from others of the same role. */
function makeIsHidden({ users: { items, currentUserId } }: RootState) {
  const { role, role_id } = items.find(({ id }) => id === currentUserId) ?? {};
  return ({ hidden, created_by, author }: Hideable): boolean =>
    !!hidden?.some((one) => one === role || one === role_id) && (created_by ?? author) !== currentUserId;
}

export const isHiddenFromUser = (state: RootState, record: Hideable) => makeIsHidden(state)(record);

/** The state with a mark in place of each such record, the same as when the service refuses to hand it out. */
export function concealHidden(state: RootState, before: RootState | undefined): RootState {
  const isSameUser = before?.users === state.users;
  let next = state;
  for (const key of SLICES) {
    const items: Hideable[] = state[key].items;
    // Each event passes here: only what it has changed is looked at.
    const known: Hideable[] = (isSameUser && before[key]?.items) || [];
    if (items === known) continue;
    const isHidden = makeIsHidden(state);
    if (!items.some((record, index) => record !== known[index] && isHidden(record))) continue;
    const shown = changeRecords(items, (record) => (isHidden(record) ? conceal(key, record) : record));
    next = { ...next, [key]: { ...state[key], items: shown } };
  }
  return next;
}

/** What a screen still shows of a project that the user has lost is as good as refused, and comes anew with the project. */
export function concealProject(state: RootState, projectId: Id): RootState {
  const slices = (['tasks', 'milestones', 'files'] as const).map((key) => {
    const slice = state[key];
    const items = changeRecords(slice.items as any[], (record) =>
      record.project === projectId ? conceal(key, record) : record,
    );
    return [key, { ...slice, items, fetchInfo: markUnfetched(slice.fetchInfo) }];
  });
  return { ...state, ...Object.fromEntries(slices) };
}
