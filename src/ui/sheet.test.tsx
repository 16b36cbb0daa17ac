import { screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { BusyButton } from './busy_button';
import { Select } from './select';
import { SheetOverlay } from './sheet_overlay';
import { renderInHost } from './test_host';

function Page() {
  const [open, setOpen] = useState(false);
  return (
    <>
      <BusyButton onPress={() => setOpen(true)}>Edit</BusyButton>
      {open && (
        <SheetOverlay onClosed={() => setOpen(false)}>
          <Select label="Owner" options={[{ id: 'a', text: 'Ada' }]} onSelect={() => {}} />
        </SheetOverlay>
      )}
    </>
  );
}

it('leaves one sheet at a time by the keyboard, each time to where the user was', async () => {
  await renderInHost(<Page />);
  const edit = screen.getByRole('button', { name: 'Edit' });
  await userEvent.click(edit);
  const owner = await screen.findByRole('combobox', { name: 'Owner' });
  await userEvent.click(owner);
  const ada = await screen.findByRole('checkbox', { name: 'Ada' });
  await userEvent.tab();
  expect(document.activeElement).toBe(ada);

  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(document.activeElement).toBe(owner));
  expect(screen.getAllByRole('dialog')).toHaveLength(1);
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(document.activeElement).toBe(edit));
  expect(screen.queryByRole('dialog')).toBeNull();
});

function Choice({ onDone }: { onDone: (count: number) => void }) {
  const [count, setCount] = useState(0);
  return (
    <SheetOverlay onClosed={() => {}} footer={<BusyButton onPress={() => onDone(count)}>Done</BusyButton>}>
      <BusyButton onPress={() => setCount(count + 1)}>One more</BusyButton>
    </SheetOverlay>
  );
}

it('ends with what has been chosen in it', async () => {
  const onDone = jest.fn();
  await renderInHost(<Choice onDone={onDone} />);
  await userEvent.click(await screen.findByRole('button', { name: 'One more' }));
  await userEvent.click(screen.getByRole('button', { name: 'Done' }));
  expect(onDone).toHaveBeenCalledWith(1);
});
