import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ThemeConstants, ThemeProvider } from '@/core/theme';
import { TimeTrackerCta } from '@/shared/tasks/timer';
import { CalendarIcon, ChecklistIcon, DashboardIcon, MyWorkIcon, SearchIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { getSidebarColors } from './colors';
import { SidebarNavItem } from './nav_item';
import type { NavigateToPath } from './navigate';

const ROWS = [
  { text: 'Overview', RowIcon: DashboardIcon, path: 'dashboard' },
  { text: 'All Tasks', RowIcon: ChecklistIcon, path: 'all-tasks' },
  { text: 'Calendar', RowIcon: CalendarIcon, path: 'calendar' },
  { text: 'My Work', RowIcon: MyWorkIcon, path: 'my-tasks' },
  { text: 'Search', RowIcon: SearchIcon, path: 'search' },
];

/** What spans the whole team. */
export const SidebarTopActions = memo(function SidebarTopActions({
  navigateToPath,
}: {
  navigateToPath: NavigateToPath;
}) {
  const colors = useStyled(getSidebarColors);
  return (
    <>
      <ThemeProvider theme="dark">
        <View style={styles.timer}>
          <TimeTrackerCta withIcon />
        </View>
      </ThemeProvider>
      {ROWS.map(({ text, RowIcon, path }) => (
        <SidebarNavItem
          key={path}
          text={text}
          icon={<RowIcon size={20} color={colors.icon} />}
          onPress={navigateToPath(path)}
        />
      ))}
    </>
  );
});

const styles = StyleSheet.create({
  timer: { paddingLeft: ThemeConstants.base().sidebarHorizontalPadding, paddingRight: 4 },
});
