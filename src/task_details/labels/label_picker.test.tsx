import { screen } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { labelPicker } from '@/navigation/layouts';

it('offers a tag without a colour beside all others', async () => {
  await openAs(
    'm_mara_demo',
    () => labelPicker({ taskId: 't_photos_demo' }),
    ({ labels }) => ([...labels.values()].find(({ name }) => name === 'Supplier')!.color = null),
  );
  await screen.findByRole('checkbox', { name: 'Supplier' });
  await screen.findByRole('checkbox', { name: 'Texts' });
});
