import { act, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import { host } from '@/navigation/host';
import { dismissKeyboard } from './keyboard';
import { SearchingContext, SidebarSearch } from './search';

jest.useFakeTimers();
Element.prototype.scrollIntoView = () => {}; // jsdom has none

const draw = () =>
  render(
    <>
      <SidebarSearch onChange={() => {}} />
      <TextInput aria-label="Elsewhere" />
    </>,
  );
const goTo = (field: HTMLElement) => {
  act(() => field.focus());
  act(() => jest.advanceTimersByTime(50));
  return document.activeElement === field;
};

it('takes the keyboard from the screens below the menu, and from nobody else', () => {
  draw();
  const below = screen.getByLabelText('Elsewhere');
  act(() => below.focus());
  dismissKeyboard();
  expect(goTo(below)).toBe(false);
  expect(goTo(screen.getByPlaceholderText('Search…'))).toBe(true);

  dismissKeyboard();
  act(() => host.tree.set({ ...host.tree.get() })); // another screen opens, here with the same field
  expect(goTo(below)).toBe(true);
});

it('leaves room for what is found also when the other page is searched next', () => {
  function Pages() {
    const [field, setField] = useState<string>();
    return (
      <SearchingContext value={setField}>
        {field && <Text>room</Text>}
        <SidebarSearch placeholder="Projects" onChange={() => {}} />
        <SidebarSearch placeholder="Chats" onChange={() => {}} />
      </SearchingContext>
    );
  }
  render(<Pages />);
  goTo(screen.getByPlaceholderText('Projects'));
  const chats = screen.getByPlaceholderText('Chats');
  goTo(chats);
  act(() => jest.advanceTimersByTime(1000));
  screen.getByText('room');
  act(() => chats.blur());
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.queryByText('room')).toBeNull();
});
