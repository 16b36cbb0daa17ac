import { memo, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getTextColorOn, type Theme } from '@/core/theme';
import { useLabel } from '@/domain/labels';
import type { Id } from '@/store/records';
import { useStyled } from '@/ui/use_styled';

interface LabelsListProps {
  labels?: readonly Id[] | null;
  /** stands in place of an empty row */
  emptyText?: ReactNode;
  /** gives the chips without their row, to stand among other things */
  noContainer?: boolean;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
    chip: {
      maxWidth: '100%',
      minHeight: 18,
      justifyContent: 'center',
      paddingHorizontal: 6,
      borderRadius: 4,
    },
    text: {
      fontSize: 11,
      fontWeight: '700',
      textTransform: 'uppercase',
      color: theme['text-basic-color'],
    },
  });

function Chip({ id }: { id: Id }) {
  const styles = useStyled(makeStyles);
  const label = useLabel(id);
  const color = label?.color?.trim();
  const hasColor = !!color && color !== 'transparent';
  return (
    <View style={[styles.chip, hasColor && { backgroundColor: color }]}>
      <Text numberOfLines={1} style={[styles.text, hasColor && { color: getTextColorOn(color) }]}>
        {label?.name}
      </Text>
    </View>
  );
}

/** A row of small chips, one for each label, in the given order. */
export const LabelsList = memo(function LabelsList({ labels, emptyText, noContainer }: LabelsListProps) {
  const styles = useStyled(makeStyles);
  if (!labels?.length) return emptyText;
  const chips = labels.map((id) => <Chip key={id} id={id} />);
  return noContainer ? chips : <View style={styles.row}>{chips}</View>;
});
