import { screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { Select } from './select';
import { renderInHost } from './test_host';

const options = [
  { id: 'a', text: 'Ada' },
  { id: 'b', text: 'Ben' },
  { id: 'c', text: 'Chloe' },
];
const getMarked = () =>
  screen.getAllByRole('checkbox', { checked: true }).map((option) => option.textContent);

function Assignees() {
  const [selected, setSelected] = useState(['b']);
  const toggle = (id: string) =>
    setSelected(selected.includes(id) ? selected.filter((other) => other !== id) : [...selected, id]);
  return (
    <Select
      label="Assignees"
      multiple
      options={options}
      selected={selected}
      onSelect={({ id }) => toggle(id)}
    />
  );
}

it('keeps the open list in step with its owner while several are chosen', async () => {
  await renderInHost(<Assignees />);
  await userEvent.click(screen.getByRole('combobox', { name: 'Assignees' }));
  await userEvent.click(await screen.findByRole('checkbox', { name: 'Chloe' }));
  expect(getMarked()).toEqual(['Ben', 'Chloe']);
  await userEvent.click(screen.getByRole('checkbox', { name: 'Ben' }));
  expect(getMarked()).toEqual(['Chloe']);
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.getByRole('combobox').textContent).toBe('Chloe'));
});

it('says that choices are missing, and asks for them again', async () => {
  const tryAgain = jest.fn();
  await renderInHost(
    <Select
      label="Status"
      options={options.slice(0, 1)}
      progress={{ status: 'failed', tryAgain }}
      onSelect={() => {}}
    />,
  );
  await userEvent.click(screen.getByRole('combobox', { name: 'Status' }));
  await screen.findByText('Some choices could not be loaded.');
  await userEvent.click(screen.getByRole('button', { name: 'Try again' }));
  expect(tryAgain).toHaveBeenCalled();
});

it('offers at once what undoes a choice, however long the list is', async () => {
  const tasks = Array.from({ length: 120 }, (_, id) => ({ id, text: `Task ${id}` }));
  const untie = { id: 'untie', text: 'Untie', destructive: true };
  await renderInHost(<Select label="Task" options={[...tasks, untie]} onSelect={() => {}} />);
  await userEvent.click(screen.getByRole('combobox', { name: 'Task' }));
  await screen.findByRole('checkbox', { name: 'Untie' });
  await userEvent.click(screen.getByRole('button', { name: 'Show more (70)' }));
  await userEvent.click(screen.getByRole('button', { name: 'Show more (20)' }));
  expect(screen.getAllByRole('checkbox')).toHaveLength(121);
  expect(screen.queryByRole('button', { name: /^Show more/ })).toBeNull();
});
