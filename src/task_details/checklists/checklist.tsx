import { useCallback, useRef, useState } from 'react';
import { Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { getStatus } from '@/core/request';
import type { Theme } from '@/core/theme';
import {
  createChecklistItems,
  fetchChecklist,
  removeChecklist,
  removeChecklistItem,
  updateChecklist,
  updateChecklistItem,
} from '@/domain/checklists/actions';
import { getSortedItems, makeGetChecklist } from '@/domain/checklists/selectors';
import { useFetchedRecord } from '@/domain/fetch_missing';
import type { ChecklistItemRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { AddForm } from '@/ui/add_form';
import { Failed } from '@/ui/failed';
import { ListIcon } from '@/ui/icon';
import { InlineAddInput } from '@/shared/inline_add_input';
import { Menu, type MenuController } from '@/ui/menu';
import { ReorderableList, type RowHandle } from '@/ui/reorderable_list';
import type { SheetHandle } from '@/ui/sheet';
import { SheetOverlay } from '@/ui/sheet_overlay';
import { useStyled } from '@/ui/use_styled';
import { Progress } from '../rows/progress';
import { useRowOrder } from '../rows/use_row_order';
import { ChecklistItem } from './checklist_item';

type Named = Pick<ChecklistItemRecord, 'id' | 'name'>;

const getChecklist = makeGetChecklist();
const findChecklist = ({ checklists }: RootState, id: Id) => getChecklist(checklists.items, id);

/** One checklist with its items, to tick off, to sort and to add to. */
export function Checklist({ id, canEdit }: { id: Id; canEdit: boolean }) {
  const styles = useStyled(makeStyles);
  const checklist = useFetchedRecord(id, findChecklist, fetchChecklist);

  const items = getSortedItems(checklist?.items);
  const { ids, onDragStart, onDrop } = useRowOrder(items, (itemId, order) =>
    updateChecklistItem(id, itemId, { order }),
  );

  const itemMenu = useRef<MenuController>(null);
  const chosen = useRef<Named>(null);
  const [toRename, setToRename] = useState<Named | null>(null);
  const renamed = toRename && items.some((item) => item.id === toRename.id) ? toRename : null; // it may have been deleted
  const openItemMenu = useCallback((item: Named) => {
    chosen.current = item;
    itemMenu.current?.show();
  }, []);
  const renderRow = useCallback(
    (itemId: Id, handle: RowHandle) => (
      <ChecklistItem checklistId={id} id={itemId} onMenu={canEdit ? openItemMenu : undefined} {...handle} />
    ),
    [id, canEdit, openItemMenu],
  );
  const submit = (name: string) => {
    // Deleted items leave gaps, and moved ones stand between two others.
    const last = Math.max(0, ...items.map(({ order }) => Number(order) || 0));
    if (!renamed) return createChecklistItems(id, [{ name, order: last + 1 }]);
    setToRename(null);
    return updateChecklistItem(id, renamed.id, { name }).catch((error) => {
      if (error?.response && getStatus(error) === 404) throw error; // deleted: the field offers the name as a new item's
      setToRename((next) => next ?? { ...renamed, name });
    });
  };

  const field = useRef<View>(null);

  if (!checklist || (checklist.loading && !checklist.items)) return null;
  if (checklist.error)
    return (
      <Failed
        text="This checklist could not be loaded."
        tryAgain={() => void fetchChecklist(id).catch(alreadyTold)}
      />
    );
  return (
    <View onLayout={() => keepInView(field.current)}>
      <View style={styles.head}>
        <ChecklistName id={id} name={checklist.name ?? ''} canEdit={canEdit} />
        <Progress rows={items} />
      </View>
      <ReorderableList
        nested
        draggable
        ids={ids}
        renderRow={renderRow}
        onDragStart={onDragStart}
        onDrop={onDrop}
        onTap={(itemId) => {
          const item = items.find((one) => one.id === itemId);
          if (canEdit && item) openItemMenu(item);
        }}
      />
      {canEdit && (
        <>
          <View ref={field} style={styles.field}>
            <InlineAddInput
              ownerId={id}
              value={renamed?.name}
              focus={!!renamed}
              placeholder={renamed ? 'Set item name' : 'Add checklist item…'}
              onSubmit={submit}
            />
          </View>
          <Menu
            title="Checklist item"
            provideController={itemMenu}
            entries={[
              { id: 'edit', text: 'Edit Name', onPress: () => setToRename(chosen.current) },
              {
                id: 'delete',
                text: 'Delete',
                destructive: true,
                onPress: () => void removeChecklistItem(id, chosen.current!.id).catch(alreadyTold),
              },
            ]}
          />
        </>
      )}
    </View>
  );
}

/** A new item pushes the field down. By itself a browser follows only with the next letter. */
function keepInView(field: unknown) {
  if (Platform.OS !== 'web') return;
  const { activeElement } = document;
  if ((field as HTMLElement | null)?.contains(activeElement))
    activeElement!.scrollIntoView({ block: 'nearest' });
}

function ChecklistName({ id, name, canEdit }: Named & { canEdit: boolean }) {
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  const sheet = useRef<SheetHandle>(null);
  const [isNaming, setNaming] = useState(false);
  const rename = (newName: string) => {
    updateChecklist(id, { name: newName }).catch(alreadyTold);
    sheet.current?.close();
  };
  return (
    <>
      <Pressable
        role={canEdit ? 'button' : undefined}
        disabled={!canEdit}
        onPress={() => menu.current?.show()}
        style={({ pressed }) => [styles.name, pressed && styles.pressed]}
      >
        <ListIcon size={16} />
        <Text style={styles.nameText}>{name}</Text>
      </Pressable>
      <Menu
        title={name}
        provideController={menu}
        entries={[
          { id: 'edit', text: 'Edit Name', onPress: () => setNaming(true) },
          {
            id: 'delete',
            text: 'Delete',
            destructive: true,
            onPress: () => void removeChecklist(id).catch(alreadyTold),
          },
        ]}
      />
      {isNaming && (
        <SheetOverlay ref={sheet} title="Edit Name" onClosed={() => setNaming(false)}>
          <AddForm value={name} btnText="Update" onSubmit={rename} />
        </SheetOverlay>
      )}
    </>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    head: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingRight: 16 },
    name: {
      flex: 1,
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingLeft: 16,
      paddingVertical: 4,
    },
    pressed: { opacity: 0.5 },
    nameText: { flex: 1, minWidth: 0, fontSize: 15, fontWeight: '500', color: theme['text-basic-color'] },
    field: { paddingHorizontal: 16 },
  });
