import { StyleSheet, type TextStyle } from 'react-native';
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

/** A long name has several lines on the screen, but none has a break of its own. */
const toOneLine = (text: string) => text.replace(/\s*[\r\n]+\s*/g, ' ');

/** The doc's name, to be changed in place. What others call it meanwhile waits until the user has left the field. */
export function DocNameField({ id, isFetched }: { id: Id; isFetched: boolean }) {
  const doc = useSelector(({ docs }: RootState) => getDoc(docs.items, id));
  const mayEdit = getTextPermission(doc?.members, useCurrentUserId()) === 'edit';
  const name = doc?.name === UNNAMED ? '' : doc?.name;
  const { text, type, save } = useTypedValue(name, {
    clean: toOneLine,
    onSave: (typed) => updateDoc(id, { name: typed || UNNAMED }),
  });

  return (
    <TextField
      plain
      multiline
      value={text}
      placeholder="Give it a name"
      aria-label="Name of the doc"
      // What the store has may be old, and then the user would change a name that the doc no longer has.
      editable={mayEdit && isFetched}
      returnKeyType="done"
      // Browsers leave the field with the return key only when both are given.
      blurOnSubmit
      onSubmitEditing={save}
      onChangeText={type}
      onBlur={save}
      style={styles.field}
      textStyle={styles.text}
    />
  );
}

const styles = StyleSheet.create({
  field: { paddingHorizontal: 16 },
  text: {
    // Four lines at most: the doc needs its room beside the keyboard.
    minHeight: 44,
    maxHeight: 4 * 28 + 16,
    paddingVertical: 8,
    fontSize: 22,
    lineHeight: 28,
    fontWeight: '700',
    // Browsers let a field grow with its text only on demand, phones always.
    fieldSizing: 'content',
  } as TextStyle,
});
