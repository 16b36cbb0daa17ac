import { useRef } from 'react';
import { StyleSheet, useWindowDimensions, View, type TextInput } from 'react-native';
import { formatPrice } from '@/core/utils';
import { computeFieldValue } from '@/domain/custom_fields/compute';
import { useAssociationDatesForCustomField } from '@/domain/custom_fields/hooks';
import { RowText } from '@/ui/action_item';
import { keepAmount, writeAmount, writeResult } from './amounts';
import { FieldFrame, type FieldRowProps } from './field_row';
import { EditButton, ValueBox } from './text_rows';
import { toText, useTypedValue } from '@/ui/use_typed_value';

const compute = ({ field, values, allFields, trackedTime }: FieldRowProps) =>
  computeFieldValue(field.id, { resourceFields: values, allFields, trackedTime });

export function FormulaRow(props: FieldRowProps) {
  const text = writeResult(compute(props));
  return (
    <FieldFrame field={props.field} copiedValue={text}>
      <RowText>{text}</RowText>
    </FieldFrame>
  );
}

export function DatesDifferenceRow({ field, values, allFields, association, associationId }: FieldRowProps) {
  const associationDates = useAssociationDatesForCustomField(association, associationId);
  const text = toText(computeFieldValue(field.id, { resourceFields: values, allFields, associationDates }));
  return (
    <FieldFrame field={field} copiedValue={text}>
      <RowText>{text}</RowText>
    </FieldFrame>
  );
}

const HOURS_WIDTH = 56;

export function BudgetRow(props: FieldRowProps) {
  const { field, value, onChange } = props;
  const box = useRef<TextInput>(null);
  const { fontScale } = useWindowDimensions();
  const { text, type, save } = useTypedValue(value, { clean: keepAmount, onSave: onChange });
  const amount = writeAmount(compute(props), field.currency);
  if (field.tracking_type !== 'manual')
    return (
      <FieldFrame field={field} copiedValue={amount}>
        <RowText>{amount}</RowText>
      </FieldFrame>
    );
  return (
    <FieldFrame
      field={field}
      accessory={onChange && <EditButton name={field.name} onPress={() => box.current?.focus()} />}
    >
      <View style={styles.line}>
        <ValueBox
          ref={box}
          aria-label={`${field.name}, hours`}
          inputMode="decimal"
          readOnly={!onChange}
          placeholder="x"
          value={text}
          onChangeText={type}
          onBlur={save}
          style={[styles.hours, { flexBasis: HOURS_WIDTH * fontScale }]}
        />
        <RowText>{`h * ${formatPrice(field.cost_per_hour ?? 0)} = ${amount}`}</RowText>
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  line: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 4 },
  // Without a basis of its own the box has no width in a browser.
  hours: { flexGrow: 0, flexShrink: 0, flexBasis: HOURS_WIDTH },
});
