import { act, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { setAuthDetails, setMasterToken } from '@/domain/session/session';
import { dismissAllModals, setRoot, showModal } from '@/navigation/openers';
import { AjaxService, RequestError } from '@/core/request';
import { startWorkers, store } from '@/store';
import { Gate } from './gate';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/utils', () => ({ ...jest.requireActual('@/core/utils'), delay: async () => {} }));
jest.mock('@/navigation/layouts', () => ({
  auth: () => 'sign-in',
  teamPolicyRestricted: ({ text }: { text: string }) => text,
}));
jest.mock('@/navigation/openers', () => ({
  dismissAllModals: jest.fn(),
  setRoot: jest.fn(),
  showModal: jest.fn(),
}));

const token = `x.${btoa(JSON.stringify({ team_id: 't1', member_id: 'm1' }))}.x`;
const answer = (data: object) => jest.mocked(AjaxService).mockResolvedValue({ data });
const open = () =>
  render(
    <Provider store={store}>
      <Gate>The team</Gate>
    </Provider>,
  );

startWorkers(root);
beforeEach(async () => {
  jest.clearAllMocks();
  await setAuthDetails({ masterToken: 'account', teamUrl: 'acme' });
});

it('lets in without closing what has opened meanwhile', async () => {
  answer({ has_access: true, token });
  open();
  await screen.findByText('The team');
  expect(dismissAllModals).not.toHaveBeenCalled();
  expect(store.getState().auth.teamToken).toBe(token);
});

it.each([0, 429, 502, 401])('asks again unless the service itself has refused: after %i', async (status) => {
  answer({ has_access: true, token });
  jest.mocked(AjaxService).mockRejectedValueOnce(new RequestError('no', { status }));
  open();
  if (status === 401) await waitFor(() => expect(setRoot).toHaveBeenCalledWith('sign-in'));
  else await screen.findByText('The team');
  expect(jest.mocked(setRoot).mock.calls).toHaveLength(status === 401 ? 1 : 0);
});

it("covers the team until the account meets the team's policy", async () => {
  answer({ has_access: false, reason: 'TFA' });
  open();
  await waitFor(() => expect(showModal).toHaveBeenCalledWith(expect.stringMatching('Two Factor')));
  expect(screen.queryByText('The team')).toBeNull();

  answer({ has_access: true, token });
  await act(() => setMasterToken('account with a second factor'));
  await screen.findByText('The team');
  expect(dismissAllModals).toHaveBeenCalledTimes(1);
});
