import { act, fireEvent, screen } from '@testing-library/react';
import { useEffect } from 'react';
import { useForm } from 'react-hook-form';
import { Provider } from 'react-redux';
import { store } from '@/store';
import { renderInHost } from '../test_host';
import { Field, type FieldProps, FormField, GenericForm, SmartForm, translateSize, translateStatus } from '.';

let getValues: () => Record<string, unknown>;

function TestForm({ field, values }: { field: Partial<FieldProps>; values?: Record<string, unknown> }) {
  const formMethods = useForm({ defaultValues: values });
  useEffect(() => {
    getValues = () => formMethods.getValues();
  }, [formMethods]);
  return (
    <SmartForm formMethods={formMethods}>
      <FormField label="Field">
        <Field name="a" {...field} />
      </FormField>
    </SmartForm>
  );
}
const draw = (field: Partial<FieldProps>, a?: unknown) =>
  renderInHost(
    <Provider store={store}>
      <TestForm field={field} values={a === undefined ? undefined : { a }} />
    </Provider>,
  );
const options = [
  { label: 'First', options: [{ value: 'x', label: 'Plum' }] },
  { value: 'y', label: 'Pumpkin' },
];

it('keeps an emptied text empty, and tells of the typing at once and after a pause', async () => {
  const onChange = jest.fn();
  const onDebouncedChange = jest.fn();
  await draw({ onChange, onDebouncedChange, defaultValue: 'no' }, 'yes');
  jest.useFakeTimers();
  const input = screen.getByLabelText<HTMLInputElement>('Field');
  for (const value of ['a', 'ab', '']) fireEvent.change(input, { target: { value } });
  expect([input.value, getValues().a, onChange.mock.calls.length]).toEqual(['', '', 3]);
  act(() => jest.advanceTimersByTime(499));
  expect(onDebouncedChange).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(1));
  expect(onDebouncedChange.mock.calls).toEqual([['']]);
  jest.useRealTimers();
});

it.each<['checkbox' | 'radio', unknown, unknown]>([
  ['checkbox', 'x', 'x'],
  ['radio', undefined, true],
])('ticks a %s and unsets it again', async (type, value, ticked) => {
  const onChange = jest.fn();
  await draw({ type, value, onChange, content: 'Agree' }, ticked);
  const box = screen.getByRole(type, { name: 'Agree' });
  for (const expected of [undefined, ticked]) {
    fireEvent.click(box);
    expect(getValues().a).toEqual(expected ?? null);
    expect(box.getAttribute('aria-checked')).toBe(String(!!expected));
    expect(onChange).toHaveBeenLastCalledWith(expected);
  }
});

it('chooses several options of all groups', async () => {
  await draw({ type: 'select', options, multiple: true, placeholder: 'Which?' });
  const select = screen.getByRole('combobox', { name: 'Field' });
  expect(select.textContent).toBe('Which?');
  fireEvent.click(select);
  fireEvent.click(await screen.findByRole('checkbox', { name: 'Pumpkin' }));
  fireEvent.click(screen.getByRole('checkbox', { name: 'Plum' }));
  expect(getValues().a).toEqual(['y', 'x']);
  fireEvent.click(screen.getByRole('checkbox', { name: 'Pumpkin' }));
  expect(getValues().a).toEqual(['x']);
  expect(select.textContent).toBe('Plum');
});

it.each<[string, Partial<FieldProps>, unknown, unknown]>([
  ['takes the first option by itself', { options, autoselect: true }, 'gone', 'x'],
  ['keeps a chosen option', { options, autoselect: true }, 'y', 'y'],
  ['keeps a value that no option has', { options }, 'gone', 'gone'],
  ['lets go of its value without options', { options: [] }, 'x', null],
])('a select %s', async (_case, props, before, after) => {
  await draw({ type: 'select', ...props }, before);
  expect(getValues().a).toBe(after);
});

it('opens a date at the given time of day, stores what is confirmed, and takes it back', async () => {
  await draw({ type: 'date', placeholder: 'When?', defaultTime: 17 * 3600 });
  const field = screen.getByRole('button', { name: 'Field' });
  for (const button of ['Cancel', 'Confirm']) {
    expect(getValues().a).toBeUndefined();
    fireEvent.click(field);
    const choice = await screen.findByRole('button', { name: button });
    await act(async () => fireEvent.click(choice));
  }
  expect(getValues().a).toEqual(new Date(new Date().setHours(17, 0, 0, 0)));
  fireEvent.click(screen.getByRole('button', { name: 'Remove field' }));
  expect(getValues().a).toBeNull();
});

it('shows nothing for a type that it doesn’t know, and a hidden value in the form alone', async () => {
  await draw({ type: 'hidden', value: 'b' });
  expect(getValues().a).toBe('b');
  await draw({ type: 'sound' as never });
  expect(screen.queryByRole('textbox')).toBeNull();
});

it('sends a small form once its rules are kept', async () => {
  const onSubmit = jest.fn();
  await renderInHost(
    <GenericForm fields={[{ name: 'a', label: 'Name', rules: { required: true } }]} onSubmit={onSubmit} />,
  );
  const submit = () => act(async () => fireEvent.click(screen.getByRole('button', { name: 'Submit' })));
  await submit();
  expect(onSubmit).not.toHaveBeenCalled();
  fireEvent.change(screen.getByLabelText('Name'), { target: { value: 'Plum' } });
  await submit();
  expect(onSubmit).toHaveBeenCalledWith({ a: 'Plum' });
});

it('reads the words for sizes and states', () => {
  expect(['xxsmall', 'large', 'huge', undefined].map(translateSize)).toEqual([
    'small',
    'large',
    'medium',
    'medium',
  ]);
  expect(['alternative', 'attention', 'transparent', undefined].map(translateStatus)).toEqual([
    'info',
    'warning',
    'control',
    'basic',
  ]);
});
