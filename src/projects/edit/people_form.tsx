import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyButton } from '@/ui/busy_button';
import { KeyboardAvoidingContainer } from '@/ui/keyboard_avoiding_container';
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
          <TextField size="large" value={name} onChangeText={onNameChange} placeholder={namePlaceholder} />
          <SearchInput value={searchValue} onChangeText={onSearchChange} placeholder="Search by name…" />
        </View>
        {children}
        <BusyButton size="large" onPress={onSubmit} style={styles.submit}>
          {submitText}
        </BusyButton>
      </KeyboardAvoidingContainer>
    </GenericModalScreen>
  );
}

const styles = StyleSheet.create({
  fields: { gap: 12, padding: 16, paddingBottom: 8 },
  submit: { margin: 16 },
});
