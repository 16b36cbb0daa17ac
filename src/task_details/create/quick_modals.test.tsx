import { fireEvent, screen } from '@testing-library/react';
import { dismissModal } from '@/navigation/openers';
import { drawTeam, settle, team, writes } from '../test_team';
import { TaskEditScreen } from './quick_modals';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
jest.mock('@/navigation/openers', () => ({
  ...jest.requireActual('@/navigation/openers'),
  dismissModal: jest.fn(async () => undefined),
}));
jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: String }) }));

const typeName = (name: string) =>
  fireEvent.change(screen.getByPlaceholderText('Give it a name...'), { target: { value: name } });

beforeEach(() => jest.mocked(dismissModal).mockClear());

it('stays open with the name after a refusal, and sends two fast taps once', async () => {
  const refusal = { status: 500, message: 'Down' };
  const task = { id: 't1', name: 'Paint' };
  await drawTeam('regular', [task], <TaskEditScreen componentId="c1" taskId="t1" />, refusal);
  typeName('Paint the door');
  fireEvent.click(screen.getByText('Update'));
  fireEvent.click(screen.getByText('Update'));
  await settle();
  expect(writes).toHaveLength(1);
  expect(dismissModal).not.toHaveBeenCalled();

  team.refusal = undefined;
  fireEvent.click(screen.getByText('Update'));
  await settle();
  expect(writes.slice(1)).toEqual([['put tasks/t1', expect.objectContaining({ name: 'Paint the door' })]]);
  expect(dismissModal).toHaveBeenCalledWith('c1');
});
