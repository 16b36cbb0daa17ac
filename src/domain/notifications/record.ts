import type { NotificationRecord, PersonCard } from '@/store/records';

export const QUERY_KEY = 'notifications';

const NOBODY: PersonCard = {
  id: '',
  name: '',
  email: '',
  role: '',
  color: '',
  secondary_color: '',
  initials: '',
};

/** The whole record behind the fields that an event brings. */
export const schemifyFn = (fields: Partial<NotificationRecord>): NotificationRecord => ({
  id: '',
  created_at: new Date().toISOString(),
  created_by: '',
  type: 'system',
  action: 'alert',
  is_read: false,
  title: '',
  message: '',
  detailed_message: '',
  triggered_by: NOBODY,
  association: {
    id: '',
    type: 'Task',
    name: '',
    message_id: '',
    chat_id: '',
    parent_doc_id: '',
    entity_key: '',
    task_id: '',
    due_date: '',
    folder_stack: [],
  },
  receiver: { id: '', name: '', email: '' },
  team: { id: '', name: '', url: '', color: '', secondary_color: '', initials: '' },
  ...fields,
});
