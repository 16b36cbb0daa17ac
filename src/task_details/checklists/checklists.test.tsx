import { act, screen } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { subtaskSingle } from '@/navigation/layouts';
import { store } from '@/store';
import type { Team } from '../../../service/world';

const findChecklist = ({ checklists }: Team) =>
  [...checklists.values()].find(({ name }) => name === 'Afterwards')!;

it('reads a checklist again of which changes may have been missed', async () => {
  let taskId = '';
  const { team } = await openAs(
    'm_mara_demo',
    () => subtaskSingle({ taskId }),
    (prepared) => (taskId = findChecklist(prepared).task_id),
  );
  await screen.findByText('Thank Priya');
  findChecklist(team).items[0].name = 'Thank Priya and Jonas'; // nobody tells of it
  act(() => void store.dispatch({ type: 'MARK_ALL_FOR_REFETCH' }));
  await screen.findByText('Thank Priya and Jonas');
});
