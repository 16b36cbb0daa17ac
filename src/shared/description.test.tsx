import { act, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { store as appStore } from '@/store';
import { userStorage } from '@/store/user_storage';
import { DescriptionPane } from './description';

jest.mock('@/store/accessors', () => ({
  getCurrentTeamUrl: () => 'acme',
  getCurrentUserId: () => 'me',
}));

/** Stands for the store, which shows each change at once, whatever the service will say. */
let store: (text: string | null) => void;
let sent: (string | null)[];
let refuses: boolean;
let answer: Promise<void> | undefined;

function Host({ first }: { first: string | null }) {
  const [value, setValue] = useState(first);
  useEffect(() => {
    store = (text) => act(() => setValue(text));
  }, []);
  const save = async (text: string | null) => {
    sent.push(text);
    setValue(text);
    await answer;
    if (refuses) throw new Error('refused');
  };
  return <DescriptionPane title="Description" value={value} onChange={save} draftKey="draft" />;
}

const draw = (first: string | null) => {
  sent = [];
  refuses = false;
  answer = undefined;
  return render(
    <Provider store={appStore}>
      <Host first={first} />
    </Provider>,
  );
};
beforeEach(() => userStorage.set('draft', undefined));
const getField = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Description' });
const type = (text: string) => fireEvent.change(getField(), { target: { value: text } });
/** A button, or the text itself. */
const press = (name: string | RegExp) =>
  userEvent.click(screen.queryByRole('button', { name }) ?? screen.getByText(name));

it('saves a changed text once, though the field is left too', async () => {
  draw('Beans');
  await press('Beans');
  expect(document.activeElement).toBe(getField());
  type('Beans and milk');
  await press('Save');
  expect(screen.queryByRole('textbox')).toBeNull();
  expect(screen.getByText('Beans and milk')).toBeTruthy();
  expect(sent).toEqual(['Beans and milk']);
});

it.each<[string, string | null, string, (string | null)[]]>([
  ['an unchanged text is not sent', 'Beans', 'Beans', []],
  ['an emptied text is sent as none', 'Beans', ' \n', [null]],
  ['blanks in an empty field are nothing', null, '  ', []],
  ['what is typed into an empty field', null, ' Beans ', [' Beans ']],
])('%s', async (_case, first, typed, expected) => {
  draw(first);
  if (first) await press(first);
  type(typed);
  fireEvent.blur(getField());
  expect(sent).toEqual(expected);
});

it('shows what a colleague writes, and keeps it beside what the user is writing', async () => {
  draw(null);
  store('Beans\nCups');
  await press(/Beans/);
  type('Dark beans\nCups');
  store('Beans\nCups\nLids');
  await press('Save');
  expect(sent).toEqual(['Dark beans\nCups\nLids']);
});

it('keeps a refused text for another try, also when the store has the old one again', async () => {
  draw('Beans');
  refuses = true;
  await press('Beans');
  type('Milk');
  await press('Save');
  expect(await screen.findByText('Not saved yet')).toBeTruthy();
  store('Beans');
  expect(getField().value).toBe('Milk');

  refuses = false;
  await press('Save');
  expect(sent).toEqual(['Milk', 'Milk']);
  expect(screen.queryByText('Not saved yet')).toBeNull();
  expect(screen.getByText('Milk')).toBeTruthy();
});

it('saves what is being typed when the screen closes', async () => {
  const { unmount } = draw('Beans');
  await press('Beans');
  type('Milk');
  unmount();
  expect(sent).toEqual(['Milk']);
});

it('keeps a refused text that the user has gone on with meanwhile', async () => {
  draw('Beans');
  let answerNow = () => {};
  answer = new Promise((resolve) => (answerNow = resolve));
  refuses = true;
  await press('Beans');
  type('Beans\nMilk');
  await press('Save');
  await press(/Milk/);
  type('Beans\nMilk\nCups');
  await act(async () => answerNow());
  store('Beans');
  await press('Save');
  expect(sent.at(-1)).toBe('Beans\nMilk\nCups');
});

it('keeps what was saved last, though an earlier text turns out to be lost only then', async () => {
  let lose = (_error: Error) => {};
  draw('Beans');
  answer = new Promise((_, reject) => (lose = reject));
  await press('Beans');
  type('Beans and milk');
  await press('Save');
  answer = undefined;
  await press('Beans and milk');
  type('Beans, milk and sugar');
  await press('Save');
  await act(async () => lose(new Error('Network Error')));
  expect(screen.queryByRole('textbox')).toBeNull();
  expect(screen.getByText('Beans, milk and sugar')).toBeTruthy();
});

it('keeps a newer text on the device while only the one before it has been saved', async () => {
  let finish = () => {};
  draw('Beans');
  answer = new Promise((resolve) => (finish = resolve));
  await press('Beans');
  type('Beans and milk');
  await press('Save');
  answer = new Promise(() => {});
  await press('Beans and milk');
  type('Beans, milk and sugar');
  await press('Save');
  await act(async () => finish());
  expect(await userStorage.get('draft')).toMatchObject({ text: 'Beans, milk and sugar' });
});

it('keeps a text on the device until it has been saved, also when the user looks at it again', async () => {
  draw('Beans');
  answer = new Promise(() => {});
  await press('Beans');
  type('Beans and milk');
  await press('Save');
  await press('Beans and milk');
  fireEvent.blur(getField());
  expect(await userStorage.get('draft')).toMatchObject({ base: 'Beans', text: 'Beans and milk' });
});

it('sends nothing for a user who only looks, though an earlier visit has left a text', async () => {
  await userStorage.set('draft', { base: 'Beans', text: 'Milk' });
  const { unmount } = draw('Beans');
  await act(() => userStorage.get('draft'));
  const isStoredShown = !!screen.queryByText('Beans');
  unmount();
  expect(sent).toEqual([]);
  expect(isStoredShown).toBe(true);
});

it('brings back what was being typed when the app ended, until it is saved', async () => {
  const { container } = draw('Beans');
  await press('Beans');
  type('Milk');
  container.remove(); // without leaving the screen
  const visit = draw('Beans');
  await screen.findByText(/“Milk”/);
  await press('Beans'); // and away again without a word
  visit.unmount();

  const next = draw('Beans');
  await screen.findByText(/“Milk”/);
  await press('Go on');
  expect(getField().value).toBe('Milk');
  await press('Save');
  expect(sent).toEqual(['Milk']);
  next.unmount();

  draw('Cups');
  await act(() => userStorage.get('draft'));
  expect(screen.getByText('Cups')).toBeTruthy();
});
