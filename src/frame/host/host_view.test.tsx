import { act, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Text } from 'react-native';
import { HostView } from '@/frame/host/host_view';
import { host, setMotion, type ComponentLayout, type Options } from '@/navigation';

const noteDrawing = jest.fn();

function Page({ componentId, text }: { componentId: string; text?: string }) {
  noteDrawing(componentId);
  return <Text>{text ?? `Content of ${componentId}`}</Text>;
}
const Part = ({ screenId }: { screenId: string }) => <Text role="button">{`Star ${screenId}`}</Text>;

const page = (id: string, topBar?: Options['topBar']): ComponentLayout => ({
  component: { id, name: 'Page', options: { topBar: { title: { text: `Title ${id}` }, ...topBar } } },
});
const getTitle = () => screen.getByRole('heading').textContent;
const press = (name: string) => userEvent.click(screen.getByRole('button', { name }));

beforeAll(() => {
  host.register('Page', () => Page);
  host.register('Part', () => Part);
  setMotion(false);
});

async function show(...pages: ComponentLayout[]) {
  render(<HostView />);
  await act(() => host.setRoot({ root: { stack: { id: 'main', children: pages } } }));
}

it('shows the top screen with its bar, and the way back', async () => {
  await show(page('a'));
  expect(screen.queryByRole('button', { name: 'Back' })).toBeNull();
  await act(() => host.push('main', page('b')));
  expect(getTitle()).toBe('Title b');
  await press('Back');
  await waitFor(() => expect(getTitle()).toBe('Title a'));
  expect(screen.queryByText('Content of b')).toBeNull();
});

it('draws parts in the bar, and reports presses of plain buttons and what is searched', async () => {
  const events: unknown[] = [];
  const stops = [
    host.on('buttonPressed', (event) => events.push(event)),
    host.on('searchChanged', (event) => events.push(event)),
  ];
  await show(
    page('a', {
      leftButtons: [{ id: 'dismiss', text: 'Close', icon: 'close' }],
      rightButtons: [{ id: 'star', component: { name: 'Part' } }],
      searchBar: { visible: true, focus: true, placeholder: 'Search anything...' },
    }),
  );
  screen.getByRole('button', { name: 'Star a' });
  await press('Close');
  await userEvent.keyboard('x');
  await userEvent.type(screen.getByRole('searchbox', { name: 'Search anything...' }), 'y');
  expect(events).toEqual([
    { componentId: 'a', buttonId: 'dismiss' },
    { componentId: 'a', text: 'y' },
  ]);
  stops.forEach((stop) => stop());
});

it('draws a screen again for its own properties alone', async () => {
  await show(page('a'), page('b'));
  noteDrawing.mockClear();
  await act(async () => host.mergeOptions('b', { topBar: { title: { text: 'New title' } } }));
  expect(getTitle()).toBe('New title');
  await act(() => host.showOverlay({ component: { id: 'o', name: 'Part' } }));
  expect(noteDrawing).not.toHaveBeenCalled();
  await act(() => host.updateProps('b', { text: 'New text' }));
  screen.getByText('New text');
  expect(noteDrawing.mock.calls).toEqual([['b']]);
  await act(() => host.dismissOverlay('o'));
});

it("goes back by the browser's own Back, and stays where it is refused", async () => {
  await show(page('a'));
  await act(() => host.push('main', page('b')));
  let isAsked = false;
  let stop = () => {};
  act(() => {
    stop = host.onBack('b', () => (isAsked = true));
  });
  await waitFor(() => expect(window.history.state).toEqual({ depth: 2 }));

  window.history.back();
  await waitFor(() => expect(isAsked).toBe(true));
  await waitFor(() => expect(window.history.state).toEqual({ depth: 2 }));
  expect(getTitle()).toBe('Title b');

  act(() => stop());
  await waitFor(() => expect(window.history.state).toEqual({ depth: 1 }));
  window.history.back();
  await waitFor(() => expect(getTitle()).toBe('Title a'));
});
