import { act, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { rootReducer } from '@/store/root_reducer';
import { TaskCompleteToggle, type TaskCompleteToggleProps } from './task_complete_toggle';
import { renderInHost } from '@/ui/test_host';

const project = 'p1';
const items = [
  { id: 'g2', name: 'Doing', order: 2, project },
  { id: 'g1', name: 'To do', order: 1, project },
  { id: 'g3', name: 'Old', order: 3, project, archived: true },
];

/** Shows what has been changed, as a task does. */
function Toggle({ onChange, ...props }: TaskCompleteToggleProps) {
  const [completed, setCompleted] = useState(props.completed);
  const change: typeof onChange = (next, ...taskGroup) => {
    setCompleted(next);
    onChange?.(next, ...taskGroup);
  };
  return <TaskCompleteToggle {...props} completed={completed} onChange={change} />;
}

async function draw(props: TaskCompleteToggleProps) {
  const state = rootReducer(undefined, { type: 'START' });
  const store = legacy_createStore(rootReducer, {
    ...state,
    taskGroups: { ...state.taskGroups, items },
  } as any);
  const changes: unknown[] = [];
  await renderInHost(
    <Provider store={store}>
      <Toggle {...props} onChange={(...change) => changes.push(change)} />
    </Provider>,
  );
  const checkbox = await screen.findByRole('checkbox');
  return { checkbox, changes };
}

async function tap(props: TaskCompleteToggleProps) {
  const { checkbox, changes } = await draw(props);
  await userEvent.click(checkbox);
  return changes;
}

it.each<[string, TaskCompleteToggleProps, unknown[]]>([
  ['finishes an open task', { projectId: project }, [[true]]],
  ['opens a personal task again', { completed: true }, [[false]]],
  [
    'opens one whose list stays',
    { completed: true, projectId: project, selectListDisabled: true },
    [[false]],
  ],
])('%s', async (_case, props, changes) => expect(await tap(props)).toEqual(changes));

it.each<TaskCompleteToggleProps>([
  { disabled: true },
  { locked: true },
  { dependantOn: { type: 'task', id: 't1' } },
])('takes no change with %p', async (props) => {
  const { checkbox } = await draw(props);
  expect(checkbox.getAttribute('aria-disabled')).toBe('true');
});

it('asks which list a finished task comes back into', async () => {
  const changes = await tap({ completed: true, projectId: project });
  await userEvent.click(await screen.findByRole('button', { name: 'Cancel' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(changes).toEqual([]);

  await userEvent.click(screen.getByRole('checkbox'));
  await screen.findByRole('button', { name: 'Cancel' });
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual([
    'To do',
    'Doing',
    'Cancel',
  ]);
  await userEvent.click(screen.getByRole('button', { name: 'Doing' }));
  expect(changes).toEqual([[false, 'g2']]);

  // Finished again, it asks nothing.
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  await userEvent.click(screen.getByRole('checkbox'));
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  expect(screen.queryByRole('dialog')).toBeNull();
});
