import { useMemo } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { isTempId } from '@/core/utils';
import { CanUser, useCanUser } from '@/domain/permissions/can_user';
import type { Id, LabelRecord } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { useStyled } from '@/ui/use_styled';
import { ColorBlock } from './color_block';

interface LabelSelectorProps {
  /** in their order */
  labels: readonly LabelRecord[];
  assignedLabels: readonly Id[];
  onLabelClick: (id: Id) => void;
  onLabelEditClick: (id: Id) => void;
  onCreateClick: () => void;
}

type Row = LabelRecord | 'Default Tags' | 'Custom Tags' | 'create';

/** Longer lists are drawn in plain colours. */
const MOST_GRADIENTS = 100;

const getRows = (labels: readonly LabelRecord[]): Row[] => {
  const builtIn = labels.filter((label) => label.default);
  const own = labels.filter((label) => !label.default);
  return [
    ...(builtIn.length ? (['Default Tags', ...builtIn] as const) : []),
    ...(own.length ? (['Custom Tags', ...own] as const) : []),
    'create',
  ];
};
const getKey = (row: Row) => (typeof row === 'string' ? row : row.id);

/** The team's tags, with those that are put on, and the way to a new one. */
export function LabelSelector({ labels, assignedLabels, ...handlers }: LabelSelectorProps) {
  const styles = useStyled(makeStyles);
  const rows = useMemo(() => getRows(labels), [labels]);
  const { onLabelClick, onLabelEditClick, onCreateClick } = handlers;
  return (
    <FlatList
      data={rows}
      extraData={assignedLabels}
      keyExtractor={getKey}
      initialNumToRender={14}
      keyboardShouldPersistTaps="handled"
      renderItem={({ item }) => {
        if (item === 'create')
          return (
            <CanUser type="createLabel">
              <BusyButton appearance="ghost" onPress={onCreateClick} style={styles.create}>
                + Create a new tag
              </BusyButton>
            </CanUser>
          );
        if (typeof item === 'string')
          return (
            <Text role="heading" aria-level={2} style={styles.head}>
              {item}
            </Text>
          );
        return (
          <LabelBlock
            label={item}
            selected={assignedLabels.includes(item.id)}
            useGradient={rows.length < MOST_GRADIENTS}
            onClick={onLabelClick}
            onEditClick={onLabelEditClick}
          />
        );
      }}
    />
  );
}

interface LabelBlockProps {
  label: LabelRecord;
  selected: boolean;
  useGradient: boolean;
  onClick: (id: Id) => void;
  onEditClick: (id: Id) => void;
}

/** A tag that the service doesn't know yet can't be put on: nothing would ever find it again by that id. */
function LabelBlock({ label: { id, name, color, created_by }, onClick, ...block }: LabelBlockProps) {
  const styles = useStyled(makeStyles);
  const canEdit = useCanUser('editLabel', created_by);
  const isKnown = !isTempId(id);
  return (
    <View style={[styles.label, !isKnown && styles.unknown]}>
      <ColorBlock
        {...block}
        id={id}
        name={name}
        color={color || 'transparent'} // the service may know of none
        editable={canEdit && isKnown}
        onClick={isKnown ? onClick : undefined}
      />
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    head: {
      paddingHorizontal: 16,
      paddingTop: 16,
      paddingBottom: 4,
      fontSize: 13,
      fontWeight: '500',
      color: theme['text-hint-color'],
    },
    label: { flexDirection: 'row', paddingHorizontal: 16 },
    unknown: { opacity: 0.5 },
    create: { alignSelf: 'flex-start', marginTop: 8 },
  });
