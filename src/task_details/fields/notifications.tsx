import { useSelector } from 'react-redux';
import { showFailure } from '@/core/errors';
import { useTheme } from '@/core/theme';
import { dispatchPromise } from '@/store';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ActivityIcon } from '@/ui/icon';
import { ActionItem, RowText } from '@/ui/action_item';

// Who follows a record gets its notifications. `association` is the path word of the record's kind, such as "tasks".

export const subscribe = (association: string, association_id: Id): Promise<unknown> =>
  dispatchPromise({ type: 'SUBSCRIBE_REQUESTED', payload: { association, association_id } });

export const unsubscribe = (association: string, association_id: Id): Promise<unknown> =>
  dispatchPromise({ type: 'UNSUBSCRIBE_REQUESTED', payload: { association, association_id } });

export function TaskNotifications({ id }: { id: Id }) {
  const hint = useTheme()['text-hint-color'];
  const isSubscribed = useSelector(({ subscriptions }: RootState) => subscriptions.items.includes(id));
  const toggle = () => void (isSubscribed ? unsubscribe : subscribe)('tasks', id).catch(showFailure);
  return (
    <ActionItem title="Notifications" icon={<ActivityIcon size={16} color={hint} />} onPress={toggle}>
      <RowText prompt>{isSubscribed ? 'Unsubscribe' : 'Subscribe'}</RowText>
    </ActionItem>
  );
}
