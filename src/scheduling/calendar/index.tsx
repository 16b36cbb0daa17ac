import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useUpdatingMemo } from '@/core/utils/use_updating_memo';
import { tryAllAgain } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { useUtcOffset } from '@/domain/locale';
import { makeGetSortedOpenUserTasksAndSubtasks } from '@/domain/tasks/selectors';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { RootState } from '@/store/root_reducer';
import { UserTasksFetcher } from '@/tasks/fetchers';
import { FailedNotice } from '@/ui/failed_notice';
import { useScreenWidth } from '@/ui/narrow';
import { useFollowing } from '../use_following';
import { DayPager } from './day_pager';
import { toDay } from './days';
import { ConnectedCalendarsFetcher, useFetchProgress } from './fetchers';
import { CalendarHead } from './head';
import { getItems } from './items';

const getTasks = makeGetSortedOpenUserTasksAndSubtasks();

/** The user's open tasks and the events of their outside calendars, day by day. */
export function CalendarScreen() {
  const userId = useCurrentUserId();
  // Before the user is known the selector would give everybody's.
  const tasks = useSelector((state: RootState) => (userId ? getTasks(state.tasks.items, userId) : NO_ITEMS));
  const events = useSelector(({ externalCalendar }: RootState) => externalCalendar.events);
  const items = getItems(events, tasks, useUtcOffset());
  const progress = useFetchProgress(userId);

  // Who opens the app in the morning sees the new day, not the one that was left in the evening.
  const today = useUpdatingMemo(() => toDay(Date.now()), []);
  const [selected, setSelected] = useFollowing(today);
  // The pager follows the finger by itself; only a jump, or another width of its days, builds it anew.
  const [jumps, setJumps] = useState(0);
  const width = useScreenWidth();
  const select = (day: number) => {
    setSelected(day);
    setJumps(jumps + 1);
  };
  return (
    <View style={styles.screen}>
      <UserTasksFetcher userId={userId} />
      <ConnectedCalendarsFetcher />
      <CalendarHead today={today} selected={selected} items={items} onSelect={select} />
      {progress === 'failed' && (
        <FailedNotice text="Part of your calendar couldn’t be loaded." tryAgain={tryAllAgain} />
      )}
      <DayPager
        key={`${today} ${jumps} ${width}`}
        width={width}
        selected={selected}
        items={items}
        progress={progress}
        onDayChange={setSelected}
      />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
