import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyButton } from '@/ui/busy_button';
import { KeyboardAvoidingContainer } from '@/ui/keyboard_avoiding_container';
import { HiddenWhenCramped } from '@/ui/keyboard_room';
import { SearchInput } from '@/ui/search_input';
import { GenericModalScreen } from '@/ui/screen';
import { TextField } from '@/ui/text_field';

interface PeopleFormProps {
  componentId: string;
  /** adds a field for the name of what the people are chosen for */
  name?: { value: string; placeholder: string; onChange: (text: string) => void };
  searchValue: string;
  searchPlaceholder?: string;
  onSearchChange: (text: string) => void;
  submitText: string;
  loading?: boolean;
  disabled?: boolean;
  onSubmit: () => void;
  /** the people to choose from */
  children: ReactNode;
}

/** A screen on which people are looked for and chosen. Both they and the button stay above the keyboard. */
export function PeopleForm({
  componentId,
  name,
  searchValue,
  searchPlaceholder = 'Search by name…',
  onSearchChange,
  submitText,
  loading,
  disabled,
  onSubmit,
  children,
}: PeopleFormProps) {
  return (
    <GenericModalScreen componentId={componentId}>
      <KeyboardAvoidingContainer>
        <View style={styles.fields}>
          {name && (
            <TextField
              size="large"
              value={name.value}
              onChangeText={name.onChange}
              placeholder={name.placeholder}
              style={styles.field}
            />
          )}
          <View style={styles.field}>
            <SearchInput value={searchValue} onChangeText={onSearchChange} placeholder={searchPlaceholder} />
          </View>
        </View>
        <View style={styles.people}>{children}</View>
        <HiddenWhenCramped>
          <BusyButton
            size="large"
            loading={loading}
            disabled={disabled}
            onPress={onSubmit}
            style={styles.submit}
          >
            {submitText}
          </BusyButton>
        </HiddenWhenCramped>
      </KeyboardAvoidingContainer>
    </GenericModalScreen>
  );
}

const styles = StyleSheet.create({
  // Beside each other where there is room: on a phone that lies on its side little height is left for the people.
  fields: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    paddingBottom: 8,
  },
  field: { flexGrow: 1, flexBasis: 240 },
  people: { flex: 1 },
  submit: { margin: 16, marginTop: 8 },
});
