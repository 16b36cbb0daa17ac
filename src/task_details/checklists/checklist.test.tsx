import { screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { openAs } from '@/frame/test_app';
import { subtaskSingle } from '@/navigation/layouts';

it('puts a new item below all others, which may have gaps between them', async () => {
  const findList = ({ checklists }: Awaited<ReturnType<typeof openAs>>['team']) =>
    [...checklists.values()].find(({ task_id }) => task_id === 't_photos_demo')!;
  const { team } = await openAs(
    'm_mara_demo',
    () => subtaskSingle({ taskId: 't_photos_demo' }),
    (prepared) => {
      Object.assign(prepared.tasks.get('t_photos_demo')!, { task: 't_invoice_demo', task_group: null });
      findList(prepared).items.at(-1).order = 20;
    },
  );
  await userEvent.type(await screen.findByPlaceholderText('Add checklist item…'), 'Dust the lens{Enter}');
  await waitFor(() =>
    expect(findList(team).items.at(-1)).toMatchObject({ name: 'Dust the lens', order: 21 }),
  );
});
