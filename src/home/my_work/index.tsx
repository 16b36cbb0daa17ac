import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ScreenProps } from '@/navigation/layouts';
import type { MY_WORK } from '@/navigation/screens';
import type { RootState } from '@/store/root_reducer';
import { DocIcon, TaskIcon } from '@/ui/icon';
import { KeptPlaces } from '@/ui/kept_places';
import { BottomTabs } from '@/shared/bottom_tabs';
import { PersonalDocsScreen } from './notes';
import { MyTasksScreen } from './tasks';

const TABS = [
  { id: 'tasks', module_id: 'tasks', name: 'Tasks', icon: TaskIcon, Screen: MyTasksScreen },
  { id: 'docs', module_id: 'docs', name: 'Notes', icon: DocIcon, Screen: PersonalDocsScreen },
];

/** The user's own area, and the first screen of the app. */
export function MyWorkScreen({ componentId, initialModuleId = 'tasks' }: ScreenProps<typeof MY_WORK>) {
  const hasTeamAccess = useSelector(({ appMobile }: RootState) => appMobile.hasTeamAccess);
  const [activeId, setActiveId] = useState(initialModuleId);
  const active = TABS.find(({ id }) => id === activeId);
  // All of the team is drawn at this moment: this much comes bit by bit.
  const isReady = useDeferredValue(hasTeamAccess);
  if (!hasTeamAccess || !isReady) return null;
  return (
    <View style={styles.screen}>
      <View style={styles.screen}>
        <KeptPlaces page={activeId}>{active && <active.Screen componentId={componentId} />}</KeptPlaces>
      </View>
      <BottomTabs items={TABS} activeId={activeId} onTabPress={setActiveId} />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
