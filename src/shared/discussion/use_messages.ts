import { useContext, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { AppStateContext } from '@/domain/app_state';
import { fetchMessages } from '@/domain/messages/actions';
import { getFetchKey } from '@/domain/messages/association';
import {
  dropOlderThan,
  makeGetMessagesByTypeAndAssociationId,
  makeGetNonSystemMessagesByTypeAndAssociationId,
} from '@/domain/messages/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

const getAll = makeGetMessagesByTypeAndAssociationId();
const getNonSystem = makeGetNonSystemMessagesByTypeAndAssociationId();

const PAGE = 25;
const REFRESH_MS = 60_000;

interface Place {
  id: Id;
  type: string;
  excludeRemoved?: boolean;
  hideSystem?: boolean;
}

/** The messages of a place, newest first, and how to get more of them. It keeps itself up to date. */
export function useMessages({ id, type, excludeRemoved = false, hideSystem }: Place) {
  const state = useSelector(({ messages }: RootState) => messages.fetchInfo.association[id]);
  const since = state?.since;
  const stored = useSelector((root: RootState) =>
    dropOlderThan((hideSystem ? getNonSystem : getAll)(root.messages.items, type, id), since),
  );
  // Until the first page has come, what is stored are single messages from anywhere, and what was just sent.
  const isNew = state?.fetched === undefined;
  const loaded = useMemo(() => (isNew ? stored.filter(({ sentAs }) => sentAs) : stored), [isNew, stored]);
  const messages = useMemo(
    () => (excludeRemoved ? loaded.filter((message) => !message.is_deleted) : loaded),
    [excludeRemoved, loaded],
  );
  const { appState, isConnected } = useContext(AppStateContext);
  const isActive = appState === 'active' && isConnected;
  /** which page could not be loaded */
  const [failed, setFailed] = useState<'newest' | 'older'>();

  const fetchNewest = (silent = false) =>
    id
      ? fetchMessages({ [getFetchKey(type)]: id, limit: PAGE, silent }).then(
          () => setFailed((page) => (page === 'newest' ? undefined : page)),
          () => void (silent || setFailed('newest')),
        )
      : Promise.resolve();

  const hasOlder = !!state?.hasBefore && !!since;
  const askedFor = useRef<string>(undefined);
  const fetchOlder = async () => {
    // One page at a time; the store tells of the last one too late for the next movement of the finger.
    if (!isActive || !hasOlder || state.loading || askedFor.current === since) return;
    askedFor.current = since;
    setFailed((page) => (page === 'older' ? undefined : page));
    try {
      await fetchMessages({ [getFetchKey(type)]: id, limit: PAGE, before_date: since });
    } catch {
      askedFor.current = undefined;
      setFailed('older');
    }
  };

  // A list too short to scroll gets its next page by itself, but not over and over when that fails.
  const filledFor = useRef<string>(undefined);
  const fill = () => {
    if (!isActive || !hasOlder || state.loading || filledFor.current === since) return;
    filledFor.current = since;
    void fetchOlder();
  };

  const catchUp = useEffectEvent(() => {
    askedFor.current = undefined;
    filledFor.current = undefined;
    void fetchNewest();
  });
  const refresh = useEffectEvent(() => void fetchNewest(true));
  useEffect(() => {
    if (!isActive) return;
    // First what the store holds, so that a tap on a chat answers at once.
    const start = setTimeout(() => catchUp());
    const timer = setInterval(() => refresh(), REFRESH_MS);
    return () => {
      clearTimeout(start);
      clearInterval(timer);
    };
  }, [isActive, id, type]);

  // After a long break messages may be missing anywhere: the store then takes back that it has the list.
  const isDoubted = state?.fetched === false && !state.loading;
  useEffect(() => {
    if (isActive && isDoubted) catchUp();
  }, [isActive, isDoubted]);

  return {
    messages,
    /** also the deleted ones that aren't shown */
    loaded,
    /** nothing is known yet */
    isFirstLoad: !state?.fetched && !messages.length,
    isLoading: !!state?.loading,
    failed,
    fetchNewest,
    fetchOlder,
    fill,
  };
}
