import type { ReactNode } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '@/store/root_reducer';
import type { ListProgress } from '@/store/shapes';
import { tryAllAgain } from '@/domain/fetch_missing';
import { ListItemPlaceholder } from '@/ui/list';
import { ListEnd } from '@/ui/list_end';
import { GenericModalScreen } from '@/ui/screen';

/** How far the people of the team have come, whom the team's load asks for. */
export function usePeopleProgress(): ListProgress {
  const status = useSelector(({ users, appMobile }: RootState) => {
    if (users.teamUsersFetched) return 'loaded';
    return appMobile.hasLoadFailed ? 'failed' : 'loading';
  });
  return status === 'failed' ? { status, tryAgain: tryAllAgain } : { status };
}

interface WithPeopleProps {
  componentId: string;
  /** begins with those who are chosen already */
  children: ReactNode;
}

/** Brings a form only together with the people: it would show those who are chosen as if they were not. */
export function WithPeople({ componentId, children }: WithPeopleProps) {
  const progress = usePeopleProgress();
  if (progress.status === 'loaded') return children;
  return (
    <GenericModalScreen componentId={componentId}>
      <ListEnd isEmpty progress={progress} what="people" placeholder={<ListItemPlaceholder count={6} />} />
    </GenericModalScreen>
  );
}
