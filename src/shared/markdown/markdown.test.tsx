import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import * as log from '@/core/log';
import * as navigator from '@/domain/path_navigator';
import { store } from '@/store';
import { PlenorMarkdown } from '.';
import { getParser } from './parser';

const projects = [
  { id: 'p1', nice_id: 'WEB' },
  { id: 'p2', nice_id: 'A+B' },
  { id: 'p3', nice_id: 'OLD', archived: true },
];
const users = [{ id: 'u_mara00', name: 'Mara' }];
const draw = (text: unknown) =>
  render(
    <Provider store={store}>
      <PlenorMarkdown users={users}>{text as string}</PlenorMarkdown>
    </Provider>,
  ).container;

beforeEach(() => {
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'PROJECTS_FETCH_SUCCEEDED', payload: { projects } });
  const tasks = [{ id: 't1', name: 'Bake', nice_id: 'WEB-12' }];
  store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { projectId: 'p1', tasks } });
});

// What stands in square brackets is a link.
it.each([
  ['*a* **b** ~~c~~ `d_e`', 'a b c d_e'],
  ['a\nb', 'a\nb'],
  ['a\n\nb', 'ab'],
  ['a\n\n\nb', 'a\n b'],
  ['a\n\n\n\nb', 'a\n b'],
  ['a\n\n\n\n\nb', 'a\n\n\n b'],
  ['- a\n\n\nb', '•a\n b'],
  ['> a\n\n\nb', 'a\n b'],
  ['|a|\n|-|\n|b|\n\n\nc', 'ab\n c'],
  ['a\n\n\n---\nb', 'a\n b'],
  ['\n\n\na\n\n\n', 'a'],
  ['3. a\n4. b\n   - c', '3.a4.b•c'],
  ['minutes:s :$ :tada:', 'minutes:s :$ 🎉'],
  ['<b>a</b> <i_j_k> <a*b*c>', '<b>a</b> <i_j_k> <a*b*c>'],
  ['`<a_b>` <https://a-b.c/d_e>', '<a_b> [https://a-b.c/d_e]'],
  ['**<@u_mara00>** [<@here>](https://a.org) `<@here>`', '@Mara [@here] <@here>'],
  ['www.a.org, https://b.org/x_y_z. README.md', '[www.a.org], [https://b.org/x_y_z]. README.md'],
  [
    '[a](javascript:alert) [b](tel:1) [c](zidorizu://login)',
    '[a](javascript:alert) [b] [c](zidorizu://login)',
  ],
  ['WEB-12, XWEB-12, [WEB-12](https://a.org) `WEB-12`', '[WEB-12], XWEB-12, [WEB-12] WEB-12'],
])('draws %j', (text, expected) => {
  const container = draw(text);
  for (const link of container.querySelectorAll('[role="link"]')) link.textContent = `[${link.textContent}]`;
  expect(container.textContent).toBe(expected);
});

it('takes no number for a task’s where no project has a short name', () => {
  store.dispatch({ type: 'RESET_STORE' });
  expect(draw('minus -5 and WEB-12').querySelector('[role="link"]')).toBeNull();
});

it('asks for the first tasks only when a text names hundreds', async () => {
  const dispatch = jest.spyOn(store, 'dispatch');
  const numbers = Array.from({ length: 300 }, (_, index) => `WEB-${index + 100}`);
  expect(draw(numbers.join('\n\n')).textContent).toBe(numbers.join(''));
  await act(async () => {}); // they are asked for once the text stands
  const asked = dispatch.mock.calls.filter(([{ type }]) => type === 'TASK_FETCH_REQUESTED');
  expect(asked).toHaveLength(30);
});

it('names a mentioned person also after they have left', () => {
  store.dispatch({ type: 'USERS_FETCH_SUCCEEDED', payload: { users: [{ id: 'u_gone00', removed: true }] } });
  expect(draw('Ask <@u_mara00> or <@u_gone00>').textContent).toBe('Ask @Mara or Removed User');
});

it('opens a tapped link', () => {
  const openUrl = jest.spyOn(navigator, 'openUrl').mockResolvedValue();
  draw('see www.a.org');
  fireEvent.click(screen.getByRole('link'));
  expect(openUrl).toHaveBeenCalledWith('http://www.a.org');
});

it('shows what it can’t draw as it was written, and reports it', () => {
  jest.spyOn(console, 'error').mockImplementation(); // React tells of each error too
  const report = jest.spyOn(log, 'logError').mockImplementation();
  const parse = jest.spyOn(getParser(), 'parse').mockImplementation(() => {
    throw new Error('no');
  });
  const container = draw('*a*');
  expect(container.textContent).toBe('*a*');
  expect(report.mock.calls).toEqual([['markdown', expect.any(Error), { text: '*a*' }]]);
  parse.mockRestore();
});

it('draws nothing for an empty text', () => {
  expect(draw('').childElementCount).toBe(0);
  expect(draw(null).childElementCount).toBe(0);
});
