import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useUpdatingMemo } from '@/core/utils/use_updating_memo';
import type { Handed } from '@/domain/containers';
import { getDocLastUpdate } from '@/domain/docs/members';
import { docSingle, modalStack } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { DocRecord } from '@/store/records';
import { DocEvent } from './doc_event';
import { DocTypeIcon } from './doc_icon';
import { useStyled } from '@/ui/use_styled';

const JUST_NOW_MS = 60_000;

/** A doc inside a message or a task; `DocContainer` hands it its record. */
export function DocCard(doc: Partial<Handed<DocRecord>>) {
  const { id, name, subtype, members, author, created_at, loading, error, removed } = doc;
  const styles = useStyled(makeStyles);
  const { date, userId } = getDocLastUpdate(members, author, created_at);
  const isJustNow = useUpdatingMemo(() => Date.now() - date <= JUST_NOW_MS, [date]);
  if (loading && !name) return null;

  const problem = removed ? 'This doc has been removed' : error ? 'This doc could not be loaded' : undefined;
  const content = (
    <>
      <View style={styles.main}>
        <DocTypeIcon subtype={subtype} size={36} />
        <View style={styles.texts}>
          <Text numberOfLines={2} style={[styles.name, problem && styles.problem]}>
            {problem ?? name}
          </Text>
          {!problem && (
            <DocEvent text={isJustNow ? 'Updated now by' : 'Updated on by'} date={date} userId={userId} />
          )}
        </View>
      </View>
      <Text style={styles.footer}>Docs</Text>
    </>
  );
  if (problem || !id) return <View style={styles.card}>{content}</View>;
  return (
    <Pressable
      role="button"
      aria-label={`Doc ${name ?? ''}`}
      onPress={() => showModal(modalStack(docSingle({ docId: id, standalone: true })))}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    card: {
      marginVertical: 4,
      overflow: 'hidden',
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    pressed: { opacity: 0.7 },
    main: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
    texts: { flex: 1, minWidth: 0, gap: 2 },
    name: { fontSize: 16, lineHeight: 20, color: theme['text-basic-color'] },
    problem: { color: theme['text-hint-color'] },
    footer: {
      paddingHorizontal: 12,
      paddingVertical: 4,
      fontSize: 12,
      color: theme['text-hint-color'],
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-2'],
    },
  });
