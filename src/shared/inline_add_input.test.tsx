import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { InlineAddInput } from './inline_add_input';

const added: string[] = [];
const renamed: string[] = [];

/** Adds items, or renames the one whose name it was given. */
function Items() {
  const [name, setName] = useState('');
  return (
    <>
      <button onClick={() => setName('Milk')}>Rename</button>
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
