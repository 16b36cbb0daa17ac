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
  name: string;
  namePlaceholder: string;
  onNameChange: (name: string) => void;
  searchValue: string;
  onSearchChange: (text: string) => void;
  submitText: string;
  onSubmit: () => void;
  /** the people to choose from */
  children: ReactNode;
}

/** Names something and says who belongs to it. */
export function PeopleForm({
  componentId,
  name,
  namePlaceholder,
  onNameChange,
  searchValue,
  onSearchChange,
  submitText,
  onSubmit,
  children,
}: PeopleFormProps) {
  return (
    <GenericModalScreen componentId={componentId}>
      <KeyboardAvoidingContainer>
        <View style={styles.fields}>
          <TextField
            size="large"
            value={name}
            onChangeText={onNameChange}
            placeholder={namePlaceholder}
            style={styles.field}
          />
          <View style={styles.field}>
            <SearchInput value={searchValue} onChangeText={onSearchChange} placeholder="Search by name…" />
          </View>
        </View>
        {children}
        <HiddenWhenCramped>
          <BusyButton size="large" onPress={onSubmit} style={styles.submit}>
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
  submit: { margin: 16, marginTop: 8 },
});
