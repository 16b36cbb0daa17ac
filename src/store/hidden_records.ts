import { markUnfetched } from '@/store/fetch_state';
import { changeRecords } from '@/store/record_list';
import type { Id, RoleId } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

// A record that is hidden from the user's role must be in no list, count or picker, whichever way it came in: by an
// event, by an answer that is older than that event, or before the user had the role.

const SLICES = ['tasks', 'milestones', 'messages'] as const;

interface Hideable {
  id: Id | null;
  hidden?: readonly RoleId[] | null;
  created_by?: Id | null;
  /** of a message */
  author?: Id | null;
}

const toConcealed = ({ id }: Hideable) => ({ id, error: true, refused: true });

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
  const changed = SLICES.filter((key) => !isSameUser || before[key]?.items !== state[key].items);
  if (!changed.length) return state;
  const isHidden = makeIsHidden(state);
  const conceal = (record: Hideable) => (isHidden(record) ? toConcealed(record) : record);
  let next = state;
  for (const key of changed) {
    const items = changeRecords(state[key].items as Hideable[], conceal);
    if (items !== state[key].items) next = { ...next, [key]: { ...state[key], items } };
  }
  return next;
}

/** What a screen still shows of a project that the user has lost is as good as refused, and comes anew with the project. */
export function concealProject(state: RootState, projectId: Id): RootState {
  const conceal = (record: any) => (record.project === projectId ? toConcealed(record) : record);
  const slices = (['tasks', 'milestones', 'files'] as const).map((key) => {
    const { items, fetchInfo } = state[key];
    return [key, { items: changeRecords(items as any[], conceal), fetchInfo: markUnfetched(fetchInfo) }];
  });
  return { ...state, ...Object.fromEntries(slices) };
}
