import { setUserTrackingProp, trackEvent, trackSignup } from '@/core/tracking';
import { delay } from '@/core/utils';
import { main, teamChooser } from '@/navigation/layouts';
import { push, setRoot } from '@/navigation/openers';
import type { TeamTokenEntry } from '@/store/records';

import * as calls from './calls';
import { startSession } from './leave';
import type { SessionValues } from './session';

/** Signs in to the team, for the next starts too, and shows it. */
export async function enterTeam(session: SessionValues): Promise<void> {
  await startSession(session);
  setRoot(main());
}

/** Enters the account's only team, or lets the user choose one on the stack of that component. */
export async function enterAccount(
  componentId: string,
  masterToken: string,
  teamTokens: TeamTokenEntry[] = [],
): Promise<void> {
  const [only, ...others] = teamTokens;
  if (only && others.length === 0)
    await enterTeam({ masterToken, teamToken: only.token, teamUrl: only.team.url });
  else await push(componentId, teamChooser({ masterToken, teamTokens }));
}

/** Creates an account and signs it in, as yet without a team. */
export async function signup({ workRole, ...account }: calls.NewAccount & { workRole?: string }) {
  const { email, code, name, password, avatar } = account;
  const answer = await calls.signup({ email, code, name, password, avatar });
  await startSession({ masterToken: answer.master_token });
  trackSignup(answer.id, name, email);
  setUserTrackingProp('workRole', workRole);
  await trackEvent('ACCOUNT.CREATE', { email, name });
  await delay(150);
  return answer;
}
