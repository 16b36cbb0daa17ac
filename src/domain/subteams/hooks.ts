import { useSelector } from 'react-redux';
import { NO_ITEMS } from '@/domain/list_selector';
import { type QueryLikeResult, toQueryLike } from '@/domain/query_like';
import { makeGetSortedActiveAccessibleSubteams, makeGetSubteam } from '@/domain/subteams/selectors';
import {
  makeGetCollapsedSubteams,
  makeGetSubteamIsAutoOrder,
  makeGetSubteamIsOrderWithNotifications,
  makeGetSubteamsOrder,
} from '@/domain/user_state/selectors';
import { useCurrentUser } from '@/domain/users/hooks';
import type { Id, ProjectRecord, SubteamRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

const getSubteam = makeGetSubteam();
const getAccessibleSubteams = makeGetSortedActiveAccessibleSubteams();
const getSubteamsOrder = makeGetSubteamsOrder();
const getCollapsedSubteams = makeGetCollapsedSubteams();
const getIsAutoOrder = makeGetSubteamIsAutoOrder();
const getIsOrderWithNotifications = makeGetSubteamIsOrderWithNotifications();

/** The portfolios that the user may see, judged by the given projects. */
export function useSubteams(projects: readonly ProjectRecord[] = NO_ITEMS): QueryLikeResult<SubteamRecord> {
  const user = useCurrentUser();
  return toQueryLike(
    useSelector(({ subteams, userState }: RootState) =>
      getAccessibleSubteams(
        subteams.items,
        getSubteamsOrder(userState.state),
        projects,
        user?.id ?? '',
        user?.role ?? '',
      ),
    ),
  );
}

export const useSubteam = (subteamId: Id | null | undefined): SubteamRecord | null =>
  useSelector(({ subteams }: RootState) => getSubteam(subteams.items, subteamId) ?? null);

/** The place that the user has given the portfolio; 0 when it has none. */
export const useSubteamOrder = (subteamId: Id): number =>
  useSelector(({ userState }: RootState) => getSubteamsOrder(userState.state)[subteamId] ?? 0);

export const useSubteamIsCollapsed = (subteamId: Id): boolean =>
  useSelector(({ userState }: RootState) => getCollapsedSubteams(userState.state).includes(subteamId));

export const useSubteamIsAutoOrder = (subteamId: Id): boolean =>
  useSelector(({ userState }: RootState) => getIsAutoOrder(userState.state, subteamId));

export const useSubteamIsOrderWithNotifications = (subteamId: Id): boolean =>
  useSelector(({ userState }: RootState) => getIsOrderWithNotifications(userState.state, subteamId));
