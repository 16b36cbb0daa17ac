import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { delay } from '@/core/utils';
import { store } from '@/store';
import { QUIET_MS } from '@/store/notify_in_bursts';
import { InlineAddInput } from './inline_add_input';

const added: string[] = [];
const renamed: string[] = [];

/** Adds items, or renames the one whose name it was given. */
function Items() {
  const [name, setName] = useState('');
  return (
    <>
      <button onClick={() => setName('Milk')}>Rename</button>
      <button onClick={() => setName('')}>Delete</button>
      <InlineAddInput
        ownerId="shop"
        value={name}
        focus={name !== ''}
        placeholder="Add"
        onSubmit={(text) => {
          (name ? renamed : added).push(text);
          setName('');
        }}
      />
    </>
  );
}

it('takes one entry after another, no blank one, and keeps what is typed while something is renamed', async () => {
  render(<Items />);
  await userEvent.type(screen.getByPlaceholderText('Add'), 'Bread{Enter}{Enter} {Enter}Eggs{Enter}Te');
  await userEvent.click(screen.getByRole('button', { name: 'Rename' }));
  await userEvent.keyboard(' and cream{Enter}a{Enter}');
  expect(renamed).toEqual(['Milk and cream']);
  expect(added).toEqual(['Bread', 'Eggs', 'Tea']);
});

it('offers a new name as an entry when what it was for has been deleted meanwhile', async () => {
  added.length = 0;
  render(<Items />);
  const field = screen.getByPlaceholderText<HTMLInputElement>('Add');
  const press = (name: string) => act(() => screen.getByRole('button', { name }).click());
  await userEvent.type(field, 'Tea');
  press('Rename');
  await userEvent.type(field, ' and cream');
  press('Delete');
  expect(field.value).toBe('Tea');
  await userEvent.type(field, '{Enter}{Enter}');
  expect(added).toEqual(['Tea', 'Milk and cream']);

  press('Rename');
  press('Delete');
  expect(field.value).toBe('');
});

it('brings back what was refused, one after the other, also when the field has been away', async () => {
  const refusals: (() => void)[] = [];
  const sent: string[] = [];
  const field = (
    <InlineAddInput
      ownerId="trip"
      placeholder="Add"
      onSubmit={(text) => {
        sent.push(text);
        return new Promise((_, reject) => refusals.push(() => reject(new Error('refused'))));
      }}
    />
  );
  const getField = () => screen.getByPlaceholderText<HTMLInputElement>('Add');
  const { unmount } = render(field);
  await userEvent.type(getField(), 'Tent{Enter}Rope{Enter}La');
  await act(async () => refusals[0]!());
  expect(getField().value).toBe('La');
  await userEvent.type(getField(), 'mp{Enter}');
  unmount();
  await act(async () => refusals.forEach((refuse) => refuse()));

  render(field);
  expect(getField().value).toBe('Tent');
  sent.length = 0;
  await userEvent.type(getField(), '{Enter}');
  await act(async () => refusals.at(-1)!());
  expect(getField().value).toBe('Rope');
  expect(sent).toEqual(['Tent']);
});

it('doesn’t bring back what the list has all the same, whose answer alone was lost', async () => {
  const me = { id: 'me', name: 'Ana' };
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: me } });
  const add = async (id: string, name: string, created_by = me.id) => {
    const task = { id, name, created_by, task: 'party', created_at: new Date().toISOString() };
    store.dispatch({ type: 'TASK_ADD_SOCKET', payload: { task } });
    await act(() => delay(2 * QUIET_MS));
  };
  const losses: (() => void)[] = [];
  const lose = () => new Promise((_, reject) => losses.push(() => reject(new Error('no answer'))));
  render(<InlineAddInput ownerId="party" placeholder="Add" onSubmit={lose} />);
  const field = screen.getByPlaceholderText<HTMLInputElement>('Add');

  await add('t0', 'Cake');
  await userEvent.type(field, 'Music{Enter}Cake{Enter}Cake{Enter}Lights{Enter}');
  await add('t1', 'Music');
  await act(async () => losses.forEach((loseOne) => loseOne()));
  expect(field.value).toBe('Cake');
  await add('t2', 'Cake', 'a colleague');
  await add('t3', 'Cake');
  expect(field.value).toBe('Cake');
  await add('t4', 'Cake');
  expect(field.value).toBe('Lights');
});
