import { act, fireEvent, screen } from '@testing-library/react';
import { AjaxService } from '@/core/request';
import { fetchCustomFields } from '@/domain/custom_fields/actions';
import { store } from '@/store';
import { openAs } from '@/frame/test_app';
import { myWork } from '@/navigation/layouts';

const disturb = (trouble: { path: string; status?: number; delay?: number }) => () => {
  store.dispatch({ type: 'SET_HAS_TEAM_ACCESS', payload: { hasTeamAccess: true } });
  return AjaxService({ method: 'post', url: 'test/disturb', data: { ...trouble, times: 1 } });
};

it('says that the personal to-dos are missing, and brings them on demand', async () => {
  await openAs('m_mara_demo', () => myWork(), disturb({ path: 'tasks/personal', status: 500 }));
  await screen.findByText('Some tasks couldn’t be loaded.');
  fireEvent.click(screen.getByText('Try again'));
  await screen.findAllByText(/Book the train to Gothenburg/);
});

it('begins with the personal to-dos, however late they come', async () => {
  await openAs('m_mara_demo', () => myWork(), disturb({ path: 'tasks/personal', delay: 300 }));
  await screen.findByRole('heading', { name: /^Overdue/ });
  expect(screen.getAllByRole('heading', { name: /^(Personal|Overdue)/ })[0]!.textContent).toMatch(
    /^Personal/,
  );
});

it('brings the completed to-dos too when they are to be shown', async () => {
  await openAs(
    'm_mara_demo',
    () => myWork(),
    ({ tasks }) => {
      const todo = [...tasks.values()].find(({ name }) => name.startsWith('Book the train'))!;
      Object.assign(todo, { name: 'Bought the tickets', completed: true });
    },
  );
  await screen.findByLabelText(/^Group By/);
  fireEvent.click(screen.getByLabelText('Filter'));
  expect(screen.queryByText('Show Archived')).toBeNull(); // nobody can ask for those of one user
  fireEvent.click(screen.getByText('Show Completed'));
  await screen.findAllByText('Bought the tickets');
});

it('offers a first task to who has none', async () => {
  await openAs(
    'm_mara_demo',
    () => myWork(),
    ({ tasks }) => tasks.clear(),
  );
  fireEvent.click(await screen.findByText('Create Task'));
  await screen.findByText('Add a New Task');
});

it('offers a guest no filter by a field that is hidden from guests', async () => {
  await openAs(
    'm_guest_demo',
    () => myWork(),
    ({ fields }) => {
      const channel = [...fields.values()].find(({ name }) => name === 'Channel')!;
      fields.set('f_hidden', { ...channel, id: 'f_hidden', name: 'Margin', hidden: ['client'] });
    },
  );
  await act(fetchCustomFields);
  await screen.findByLabelText(/^Group By/); // the filter of the skeleton does nothing
  fireEvent.click(await screen.findByLabelText('Filter'));
  await screen.findByLabelText(/Channel$/);
  expect(screen.queryByLabelText(/Margin$/)).toBeNull();
});
