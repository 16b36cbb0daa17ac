import { renderHook } from '@testing-library/react';
import { createInstance, type ResourceLanguage } from 'i18next';
import type { ReactNode } from 'react';
import { I18nextProvider } from 'react-i18next';
import { Provider } from 'react-redux';
import { NotificationAction, NotificationType } from '@/domain/notifications/rules';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { texts } from '@/frame/locales/en';
import type { NotificationRecord } from '@/store/records';
import { store } from '@/store';
import { useNotificationProps } from './presentation';

const i18n = createInstance({
  lng: 'en',
  interpolation: { escapeValue: false },
  resources: { en: texts as ResourceLanguage },
});
void i18n.init();

const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <I18nextProvider i18n={i18n}>
      <RolesAndPermissionsProvider>{children}</RolesAndPermissionsProvider>
    </I18nextProvider>
  </Provider>
);

const roles = [{ id: 'r1', name: 'Bookkeeper' }];
store.dispatch({ type: 'ROLES_FETCH_SUCCEEDED', payload: { roles } });
const users = [{ id: 'Lea', role: 'custom', role_id: 'r1' }];
store.dispatch({ type: 'USERS_FETCH_SUCCEEDED', payload: { users } });

const person = (name: string) => ({
  id: name,
  name,
  initials: name[0],
  color: 'red',
  secondary_color: 'blue',
});

function present(kind: string, fields: object = {}) {
  const [type, action] = kind.split('.');
  const record = {
    type,
    action,
    triggered_by: person('Ana'),
    project: { id: 'P', name: 'Boats' },
    association: { id: 'A', name: 'Paint' },
    team: { name: 'Tidewater', url: 'tidewater' },
    ...fields,
  } as unknown as NotificationRecord;
  return renderHook(() => useNotificationProps(record), { wrapper }).result.current;
}

const outside = { project: undefined };
const about = (ids: object) => ({ association: { id: 'A', ...ids } });

it.each<[kind: string, url: string | undefined, fields?: object]>([
  ['task.assign', '/P/task/A'],
  ['task.tag', '/P/task/A/comments'],
  ['task.tag', '/P/task/T/A', about({ task_id: 'T' })],
  ['task.comment', '', outside],
  ['subtask.complete', '/P/task/T/A', about({ task_id: 'T' })],
  ['task.overdue', '//task/A', outside],
  ['document.invite', '/P/documents/root/A/head'],
  ['document.tag', '/P/documents/root/D/A/E', about({ parent_doc_id: 'D', entity_key: 'E' })],
  ['file.comment', '/P/files/root/file/A/comments'],
  ['file.comment', '/my/files/file/A/comments', outside],
  ['message.create', '/P/discussion/message/M', about({ message_id: 'M' })],
  ['message.create', '#chat=A', outside],
  ['thread.tag', '#chat=C', { ...outside, ...about({ chat_id: 'C' }) }],
  ['project.archive', '/settings/project/P'],
  ['project.join', undefined, outside],
  ['system.alert', '/P/task/A', about({ type: 'Task' })],
  ['system.alert', '/settings/team', { url: 'settings/team' }],
  ['milestone.complete', undefined],
])('%s leads to %s', (kind, url, fields = {}) => {
  expect(present(kind, fields)?.url).toBe(url);
});

it.each<[text: string, kind: string, fields?: object]>([
  ['Ana assigned you to **Paint** in Boats', 'task.assign'],
  [
    'Ana and Ben replied in **Boats**: Yes',
    'thread.comment',
    { triggered_by_items: [person('Ana'), person('Ben')], message: 'Yes' },
  ],
  ['Ana replied: Yes!', 'thread.comment', { ...outside, message: 'Yes', detailed_message: 'Yes!' }],
  [
    'Ben joined **Tidewater** as diver',
    'team.join',
    { user_in_question: { ...person('Ben'), role: 'diver' } },
  ],
  [
    'Lea joined **Tidewater** as Bookkeeper',
    'team.join',
    { user_in_question: { ...person('Lea'), role: 'custom' } },
  ],
  ['Ben joined **Tidewater**', 'team.join', { user_in_question: { ...person('Ben'), role: 'custom' } }],
  ['Ana assigned you to **Paint**', 'task.assign', outside],
  ['Overdue Task: **Paint it**', 'system.alert', { message: 'Overdue Task: Paint it' }],
  // names are no markdown, messages are
  [
    String.raw`Ana commented on **\_\_init\_\_\.py**`,
    'file.comment',
    { ...outside, association: { id: 'A', name: '__init__.py' } },
  ],
  [String.raw`Overdue Task: **\[Pay\]\(now\)**`, 'system.alert', { message: 'Overdue Task: [Pay](now)' }],
  ['Ana replied: **Yes**', 'thread.comment', { ...outside, message: '**Yes**' }],
])('says "%s"', (text, kind, fields = {}) => {
  expect(present(kind, fields)?.text).toBe(text);
});

it('shows whose picture it is', () => {
  expect(present('task.assign')?.avatar).toEqual({ text: 'A', color: 'red', secondaryColor: 'blue' });
  const project = { id: 'P', logo: 'boats.png' };
  expect(present('project.join', { project })?.avatar?.image).toBe('boats.png');
  expect(present('project.join', { project: { ...project, avatar: '' } })?.avatar?.image).toBeFalsy();
  expect(present('system.alert')?.avatar?.imageSource).toBeTruthy();
});

it('has words for every kind', () => {
  for (const type of Object.values(NotificationType)) {
    for (const action of Object.values(NotificationAction)) {
      for (const fields of [{}, outside, about({ task_id: 'T' })]) {
        expect(present(`${type}.${action}`, fields)?.text ?? '').not.toMatch('activities');
      }
    }
  }
});
