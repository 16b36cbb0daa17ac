import { render, screen } from '@testing-library/react';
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
