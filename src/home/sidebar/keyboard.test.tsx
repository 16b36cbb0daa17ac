import { act, render, screen } from '@testing-library/react';
import { TextInput } from 'react-native';
import { host } from '@/navigation/host';
import { dismissKeyboard } from './keyboard';
import { SidebarSearch } from './search';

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
