import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { List, type ListProps } from '.';

interface Doc {
  id: string;
  text?: string;
  url?: string;
}
const items: Doc[] = [
  { id: 'a', text: 'Plan' },
  { id: 'b', text: 'Notes' },
  { id: 'c', url: 'example.com' },
];
const draw = (props: Partial<ListProps<Doc>>) => render(<List items={items} {...props} />);
const press = (text: string) => fireEvent.click(screen.getByText(text));
const getRows = () => screen.getAllByRole('checkbox').map((row) => row.textContent);

afterEach(() => jest.useRealTimers());

it('keeps the selection, and reports it after every press', () => {
  const onChange = jest.fn();
  draw({ selectable: true, forRemove: ['b'], fallbackTextKey: 'url', onChange });
  press('Plan');
  press('Notes');
  expect(getRows()).toEqual(['PlanSelected', 'NotesRemove', 'example.comSelect']);
  press('Plan');
  expect(onChange.mock.calls).toEqual([[['a']], [['a', 'b']], [['b']]]);
});

it('takes over a new list of selected rows, and keeps what the user chose while the list is the same', () => {
  const first = ['a'];
  function Page() {
    const [selected, setSelected] = useState(first);
    const [, redraw] = useState(0);
    return (
      <>
        <List items={items} selectable selected={selected} />
        <button onClick={() => redraw(1)}>Redraw</button>
        <button onClick={() => setSelected(['c'])}>Replace</button>
      </>
    );
  }
  render(<Page />);
  press('Notes');
  press('Redraw');
  expect(getRows()).toEqual(['PlanSelected', 'NotesSelected', 'Select']);
  press('Replace');
  expect(getRows()).toEqual(['PlanSelect', 'NotesSelect', 'Selected']);
});

it('draws slow rows a few at a time, and then all of them', async () => {
  const many = Array.from({ length: 40 }, (_, index) => ({ id: `r${index}`, text: `Row ${index}` }));
  draw({ items: many, hasSlowRows: true, progress: { status: 'failed', tryAgain: () => {} } });
  expect(screen.queryByText('Row 20')).toBeNull();
  expect(screen.queryByText(/could not be loaded/)).toBeNull(); // it would stand among the rows
  await screen.findByText('Row 39');
  screen.getByText(/could not be loaded/);
  expect(screen.getAllByText(/^Row/)).toHaveLength(40);
});

it('refreshes once for each pull, and again after the refresh has ended', async () => {
  jest.useFakeTimers();
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const ends: (() => void)[] = [];
  draw({ refresh: () => new Promise<void>((resolve) => ends.push(resolve)) });
  const list = screen.getByText('Plan');
  const pull = async () => {
    const at = (pageY: number) => {
      const touches = [{ identifier: 0, pageY }];
      return { touches, changedTouches: touches };
    };
    fireEvent.touchStart(list, at(100));
    for (const pageY of [150, 200, 300]) {
      fireEvent.touchMove(list, at(pageY));
      await pass(50);
    }
    fireEvent.touchEnd(list, { ...at(300), touches: [] });
    await pass(400);
  };
  await pull();
  expect(ends).toHaveLength(1);
  await pull();
  expect(ends).toHaveLength(1);
  await act(async () => ends[0]!());
  await pull();
  expect(ends).toHaveLength(2);
});
