import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { root } from '@/frame/root_worker';
import { setRoot } from '@/navigation/openers';
import { AjaxService } from '@/core/request';
import { startWorkers, store } from '@/store';
import type { TeamRecord } from '@/store/records';

import { findOwnChoice, TeamChooserScreen } from './team_chooser';
import { renderPage } from './test_page';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/navigation/layouts', () => ({ main: () => 'main' }));
jest.mock('@/navigation/openers', () => ({ setRoot: jest.fn() }));

const service = jest.mocked(AjaxService);
const acme: TeamRecord = { id: 't1', url: 'acme', name: 'Acme' };
const globex: TeamRecord = { id: 't2', url: 'globex', name: 'Globex' };
const teamTokens = [{ token: 'team', team: acme }];

/** What the service says by the call's address; an answer may still be under way. */
const answer = (bodies: Record<string, unknown>) =>
  service.mockImplementation(async ({ url }: any) => ({ data: await bodies[url] }));

const open = () =>
  renderPage(<TeamChooserScreen componentId="chooser" masterToken="account" teamTokens={teamTokens} />);

startWorkers(root);
beforeEach(() => jest.clearAllMocks());

const token = (claims: object) => `x.${btoa(JSON.stringify(claims))}.x`;
const saml = { ...globex, saml_enabled: true, saml_relay_state: 'g' };

it.each([
  ['the only team', [acme], {}, acme],
  ['the team that was signed on to', [acme, saml], { saml_relay_state: 'g' }, saml],
  ['none after another sign-on', [acme, saml], { saml_relay_state: 'other' }, undefined],
  ['none of several', [acme, { ...saml, saml_relay_state: undefined }], {}, undefined],
  ['none where there is none', [], {}, undefined],
])('chooses %s by itself', (_case, teams, claims, choice) =>
  expect(findOwnChoice(teams, token(claims))).toBe(choice),
);

it("opens a linked account's team with that account, whatever is known of the user's own", async () => {
  answer({
    'users/me': { name: 'Ana Ferreira' },
    teams: { items: [acme, globex] },
    'teams/linked_teams': [{ master_token: 'linked', teams: [{ ...acme, name: 'Acme, as a guest' }] }],
  });
  open();
  fireEvent.click(await screen.findByText('Acme, as a guest'));
  await waitFor(() => expect(setRoot).toHaveBeenCalledWith('main'));
  expect(store.getState().auth).toEqual({ masterToken: 'linked', teamUrl: 'acme' });
  screen.getByText('Welcome back, Ana!');
});

it('does not choose for a user who has chosen', async () => {
  let answerLinked = (_accounts: object[]) => {};
  const linked = new Promise((resolve) => (answerLinked = resolve));
  answer({ 'users/me': {}, teams: { items: [acme] }, 'teams/linked_teams': linked });
  open();
  fireEvent.click(await screen.findByText('Acme'));
  await waitFor(() => expect(setRoot).toHaveBeenCalledTimes(1));
  await act(async () => answerLinked([]));
  expect(setRoot).toHaveBeenCalledTimes(1);
});

it('offers another try when the teams cannot be fetched', async () => {
  service.mockRejectedValue({ response: { status: 500 } });
  open();
  const button = await screen.findByText('Try again');
  expect(screen.queryByText('You don’t belong to any workspaces.')).toBeNull();
  answer({ teams: { items: [] }, 'teams/linked_teams': [] });
  fireEvent.click(button);
  await screen.findByText('You don’t belong to any workspaces.');
});
