import { act, fireEvent, render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { Text } from 'react-native';
import { SecondaryHeader, type SecondaryHeaderHandle } from '.';
import { getBarOffset } from './hide_on_scroll';

it.each([
  ['down by a step', 105, 100, -50],
  ['down by less', 104, 100, undefined],
  ['up by a step', 95, 100, 0],
  ['near the top', 49, 100, 0],
  ['back from a pull past the top', 10, -4, undefined],
  ['pulled past the top', -4, 0, undefined],
])('%s', (_case, position, previous, offset) => expect(getBarOffset(position, previous)).toBe(offset));

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const has = (name: string) => !!screen.queryByRole('button', { name });

function draw() {
  const terms: string[] = [];
  const bar = createRef<SecondaryHeaderHandle>();
  render(
    <SecondaryHeader
      ref={bar}
      onSearchTermChange={(term) => terms.push(term)}
      filterElement={<Text>Assignee</Text>}
      hasAppliedFilters
    />,
  );
  return { bar, terms };
}

it('searches until the field is left empty', () => {
  const { terms } = draw();
  press('Search');
  expect(has('Filter')).toBe(false);
  const field = screen.getByPlaceholderText('Search by name...');
  fireEvent.change(field, { target: { value: 'plan' } });
  fireEvent.blur(field);
  expect(has('Filter')).toBe(false); // the term is still in force
  fireEvent.change(field, { target: { value: '' } });
  fireEvent.blur(field);
  expect(has('Filter')).toBe(true);
  expect(terms).toEqual(['plan', '']);
});

it('ends the search when the filter is opened by hand, not when the screen opens it', () => {
  const { bar, terms } = draw();
  press('Search');
  fireEvent.change(screen.getByPlaceholderText('Search by name...'), { target: { value: 'plan' } });
  act(() => bar.current!.toggleFilter());
  screen.getByText('Assignee');
  expect(terms).toEqual(['plan']);
  act(() => bar.current!.toggleFilter());
  expect(screen.getByPlaceholderText<HTMLInputElement>('Search by name...').value).toBe('plan');

  press('Clear search');
  press('Filter');
  screen.getByText('Assignee');
  expect(has('Clear')).toBe(false);
  expect(terms).toEqual(['plan', '', '']);
});
