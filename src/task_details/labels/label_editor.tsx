import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS } from '@/core/constants';
import type { Theme } from '@/core/theme';
import { useLabel } from '@/domain/labels';
import type { Id, LabelRecord } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { LongForm } from '@/ui/long_form';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { ColorBlock } from './color_block';

export type LabelFields = Pick<LabelRecord, 'name' | 'color'>;

interface LabelEditorProps {
  /** without it a new tag is made */
  labelId?: Id;
  onSave: (fields: LabelFields) => void;
  onCancel: () => void;
}

const OFFERED = Object.keys(COLORS).filter((color) => COLORS[color]!.selectable);

/** The name and the colour of a tag. */
export function LabelEditor({ labelId, onSave, onCancel }: LabelEditorProps) {
  const styles = useStyled(makeStyles);
  const label = useLabel(labelId);
  const [name, setName] = useState(label?.name ?? '');
  const [color, setColor] = useState(label?.color ?? OFFERED[0]!);
  return (
    <LongForm
      style={styles.page}
      button={
        <View style={styles.buttons}>
          <BusyButton status="basic" onPress={onCancel} style={styles.button}>
            Cancel
          </BusyButton>
          <BusyButton onPress={() => onSave({ name, color })} style={styles.button}>
            {labelId ? 'Update' : 'Save'}
          </BusyButton>
        </View>
      }
    >
      <Text role="heading" aria-level={2} style={styles.caption}>
        {labelId ? 'EDIT TAG' : 'CREATE A TAG'}
      </Text>
      <TextField autoFocus value={name} onChangeText={setName} placeholder="Type a name…" />
      <Text role="heading" aria-level={2} style={styles.caption}>
        SELECT A COLOR
      </Text>
      <View role="radiogroup" aria-label="Color" style={styles.colors}>
        {OFFERED.map((one) => (
          <View key={one} style={styles.color}>
            <ColorBlock color={one} selected={one === color.trim()} onClick={setColor} />
          </View>
        ))}
      </View>
    </LongForm>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    page: { gap: 8 },
    caption: { fontSize: 13, fontWeight: '500', color: theme['text-hint-color'] },
    colors: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -4 },
    color: { width: '50%', flexDirection: 'row', paddingHorizontal: 4 },
    buttons: { flexDirection: 'row', gap: 8 },
    button: { flex: 1 },
  });
