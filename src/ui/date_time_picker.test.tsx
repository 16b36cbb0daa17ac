import { fireEvent, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { DateTimePicker, type DateTimePickerProps } from './date_time_picker';
import { renderInHost } from './test_host';

const value = new Date(2024, 4, 3, 9, 30);

async function pick(entry: string, button: string, limits?: Partial<DateTimePickerProps>) {
  const onConfirm = jest.fn();
  const onCancel = jest.fn();
  await renderInHost(
    <DateTimePicker
      visible
      mode="date"
      value={value}
      onConfirm={onConfirm}
      onCancel={onCancel}
      {...limits}
    />,
  );
  fireEvent.change(await screen.findByLabelText(/^Date/), { target: { value: entry } });
  await userEvent.click(screen.getByRole('button', { name: button }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  return { confirmed: onConfirm.mock.calls.flat(), cancelled: onCancel.mock.calls.length };
}

it.each<[string, string, Partial<DateTimePickerProps>, Date]>([
  ['a day keeps the hour', '2024-05-07', {}, new Date(2024, 4, 7, 9, 30)],
  ['a day and an hour', '2024-05-07T18:05', { mode: 'datetime' }, new Date(2024, 4, 7, 18, 5)],
  ['not before the limit', '2024-05-01', { min: value }, value],
  ['an emptied field counts as untouched', '', {}, value],
])('%s', async (_case, entry, props, expected) => {
  expect(await pick(entry, 'Confirm', props)).toEqual({ confirmed: [expected], cancelled: 0 });
});

it('changes nothing when cancelled', async () => {
  expect(await pick('2024-05-07', 'Cancel')).toEqual({ confirmed: [], cancelled: 1 });
});
