import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { updateDoc } from '@/domain/docs/actions';
import { getTextPermission } from '@/domain/docs/members';
import { makeGetDoc } from '@/domain/docs/selectors';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { TextField } from '@/ui/text_field';
import { useTypedValue } from '@/ui/use_typed_value';

const getDoc = makeGetDoc();
const UNNAMED = 'Untitled';

/** The doc's name, to be changed in place. What others call it meanwhile waits until the user has left the field. */
export function DocNameField({ id, isFetched }: { id: Id; isFetched: boolean }) {
  const doc = useSelector(({ docs }: RootState) => getDoc(docs.items, id));
  const mayEdit = getTextPermission(doc?.members, useCurrentUserId()) === 'edit';
  const name = doc?.name === UNNAMED ? '' : doc?.name;
  const { text, type, save } = useTypedValue(name, {
    onSave: (typed) => updateDoc(id, { name: typed || UNNAMED }),
  });

  return (
    <TextField
      plain
      value={text}
      placeholder="Give it a name"
      aria-label="Name of the doc"
      // What the store has may be old, and then the user would change a name that the doc no longer has.
      editable={mayEdit && isFetched}
      returnKeyType="done"
      onChangeText={type}
      onBlur={save}
      style={styles.field}
      textStyle={styles.text}
    />
  );
}

const styles = StyleSheet.create({
  field: { paddingHorizontal: 16 },
  text: { fontSize: 22, fontWeight: '700' },
});
