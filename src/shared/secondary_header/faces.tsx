import { useState, type ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { UserFaces } from '../people/avatars';

const SIZE = 24;
/** Each covers a quarter of the one before. */
const STEP = SIZE * 0.75;
const MOST_FACES = 10;

/** As many faces as there is room for beside the bar's controls. */
export function Faces({ users }: Pick<ComponentProps<typeof UserFaces>, 'users'>) {
  const [count, setCount] = useState(MOST_FACES);
  return (
    <View
      style={styles.room}
      onLayout={({ nativeEvent: { layout } }) =>
        setCount(Math.min(MOST_FACES, Math.max(1, Math.floor((layout.width - SIZE) / STEP) + 1)))
      }
    >
      <UserFaces users={users} maxUsersCount={count} size={SIZE} />
    </View>
  );
}

const styles = StyleSheet.create({ room: { flex: 1, minWidth: 0, marginRight: 12, overflow: 'hidden' } });
