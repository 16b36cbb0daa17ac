import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { AjaxService } from '@/core/request';
import { readKeptTexts } from '@/domain/docs/kept_steps';
import { saveAsNote } from '@/domain/docs/own_notes';
import { mayLeave } from '@/domain/session/may_leave';
import { loadTeam, stopLoad } from '@/frame/team_load';
import { openAs } from '@/frame/test_app';
import { myWork } from '@/navigation/layouts';
import { confirm } from '@/platform/confirm';

jest.mock('@/ui/editor_page', () => ({ EditorPage: () => null }));
jest.mock('@/platform/confirm', () => ({ confirm: jest.fn(async () => false) }));

const find = () => screen.findByText(/What you last wrote in “Plan” could not be saved/);
const expectClosed = () => waitFor(() => expect(screen.queryByText('Delete Text')).toBeNull());

it('shows a text that nobody takes at each start, until the user deletes it', async () => {
  const data = { method: 'POST', path: 'docs/personal', status: 403, times: 2 };
  await openAs(
    'm_guest_demo',
    () => myWork(),
    () => AjaxService({ method: 'post', url: 'test/disturb', data }),
  );
  await act(() => saveAsNote({ docId: 'gone', name: 'Plan', text: '<p>Mine</p>' }));
  await find();
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  await expectClosed();
  expect(await mayLeave()).toBe(false);

  act(() => void loadTeam());
  await find();
  stopLoad();
  fireEvent.click(screen.getByText('Delete Text'));
  expect(Object.values(await readKeptTexts())).toHaveLength(1);
  jest.mocked(confirm).mockResolvedValueOnce(true);
  fireEvent.click(screen.getByText('Delete Text'));
  await expectClosed();
  expect(await readKeptTexts()).toEqual({});
});
