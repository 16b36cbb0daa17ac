import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { isTempId } from '@/core/utils';
import { updateChecklistItem } from '@/domain/checklists/actions';
import { getSortedItems, makeGetChecklist } from '@/domain/checklists/selectors';
import type { ChecklistItemRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { TaskListItem } from '@/tasks/list/task_row';
import type { RowHandle } from '@/ui/reorderable_list';

interface ChecklistItemProps extends RowHandle {
  checklistId: Id;
  id: Id;
  /** for those who may rename and remove the item */
  onMenu?: (item: ChecklistItemRecord) => void;
}

const getChecklist = makeGetChecklist();

/** It reads its item itself, so that a change redraws no other row. */
export const ChecklistItem = memo(function ChecklistItem({
  checklistId,
  id,
  onMenu,
  isDragging,
  onLongPress,
  onMove,
}: ChecklistItemProps) {
  const findItems = ({ checklists }: RootState) =>
    getSortedItems(getChecklist(checklists.items, checklistId)?.items);
  const item = useSelector((state: RootState) => findItems(state).find((one) => one.id === id));
  const isFirst = useSelector((state: RootState) => findItems(state)[0]?.id === id);
  if (!item) return <View />;

  const isKnown = !isTempId(id);
  const tick = (completed: boolean) => () =>
    void updateChecklistItem(checklistId, id, { completed }).catch(alreadyTold);
  return (
    <TaskListItem
      isChecklistItem
      id={id}
      name={item.name.trim()}
      isFirst={isFirst}
      completed={item.completed}
      dragging={isDragging}
      onPress={isKnown && onMenu ? () => onMenu(item) : undefined}
      onLongPress={isKnown ? onLongPress : undefined}
      onMove={isKnown ? onMove : undefined}
      onComplete={tick(true)}
      onUncomplete={tick(false)}
    />
  );
});
