import { useEffect, useRef, useState, type ReactNode } from 'react';
import { useSelector } from 'react-redux';
import { getSAMLUrl, getTeamAccess } from '@/api/teams';
import { setAuthDetails, setTeamToken, storeLoginDetails } from '@/domain/session/session';
import { createAlert, createToast, hideAlert } from '@/core/alerts';
import { getTokenParam } from '@/core/device';
import { auth, teamPolicyRestricted } from '@/navigation/layouts';
import { debugLog, logError } from '@/core/log';
import { isRefusal } from '@/core/request';
import { dismissAllModals, setRoot, showModal } from '@/navigation/openers';
import { delay } from '@/core/utils';
import { setHasTeamAccess } from '@/domain/app/actions';
import { links } from '@/platform/links';
import { store } from '@/store';
import type { RootState } from '@/store/root_reducer';
import i18n from './translations';

// Toasts wait until the sign-in screen has taken the place of the team.
const TOAST_DELAY_MS = 1000;
const RETRY_MS = 2000;
const DAY_MS = 24 * 60 * 60 * 1000;

/** What an answer leads to. A notice stands over the app and offers nothing but signing out. */
type Outcome = 'granted' | 'refused' | keyof typeof NOTICES;

const NOTICES = {
  signingInElsewhere: 'Please finish logging in from IDP...',
  needsSingleSignOn: 'This team requires you to Sign in via SSO',
  needsTwoFactor:
    'This team requires Two Factor Authentication to be enabled for your account. Please use the web app to enable that.',
};

const REFUSALS: Record<string, { kind: string; text: string }> = {
  NotFound: { kind: 'info', text: 'errors:access.notFound' },
  NotJoined: { kind: 'info', text: 'errors:access.notJoined' },
  Removed: { kind: 'error', text: 'errors:access.removed' },
  IP: { kind: 'error', text: 'errors:access.ip' },
  SAML: { kind: 'error', text: 'errors:access.saml' },
};

/** Whether the stored team token can stay in use beside a fresh one for the same member. */
function isStillGood(stored: string | undefined, fresh: string): boolean {
  const claims = getTokenParam(stored);
  const { team_id, member_id } = getTokenParam(fresh) ?? {};
  return claims?.exp * 1000 >= Date.now() && claims.team_id === team_id && claims.member_id === member_id;
}

/** Asks until the service answers. Meanwhile nothing else says why the screens are empty. */
async function askForAccess(teamUrl: string, masterToken: string, isNewest: () => boolean) {
  let isTold = false;
  try {
    for (;;) {
      try {
        return await getTeamAccess(teamUrl, masterToken);
      } catch (error) {
        if (isRefusal(error) || !isNewest()) throw error;
        if (!isTold)
          createAlert('error', 'The service can’t be reached. Trying again…', { duration: DAY_MS });
        isTold = true;
        await delay(RETRY_MS);
      }
    }
  } finally {
    if (isTold) hideAlert();
  }
}

async function refuse(teamUrl: string, reason: string, details: unknown): Promise<Outcome> {
  if (reason === 'SSO' && details) return 'needsSingleSignOn';
  if (reason === 'TFA') return 'needsTwoFactor';
  if (reason === 'SAML') {
    const page = await getSAMLUrl(teamUrl).catch(() => undefined);
    if (page?.saml_login_url) {
      links.open(page.saml_login_url).catch((error) => logError('open-url', error));
      return 'signingInElsewhere';
    }
  }
  const toast = REFUSALS[reason];
  if (toast) setTimeout(() => createToast(toast.kind, i18n.t(toast.text)), TOAST_DELAY_MS);
  return 'refused';
}

async function testAccess(
  masterToken: string,
  teamUrl: string,
  isNewest: () => boolean,
): Promise<Outcome | undefined> {
  const answer = await askForAccess(teamUrl, masterToken, isNewest);
  if (!isNewest()) return undefined;
  if (!answer.has_access) setAuthDetails({ teamUrl, masterToken, teamToken: null });
  if (answer.reason) return refuse(teamUrl, answer.reason, answer.additional_info);

  const fresh = answer.token;
  if (!answer.has_access || !fresh || !getTokenParam(fresh)) return 'refused';

  const { teamToken } = store.getState().auth;
  const token = isStillGood(teamToken, fresh) ? teamToken : fresh;
  if (token !== teamToken) await setTeamToken(teamUrl, fresh);
  // The next start needs all three, and whoever chose the team may not have had its token yet.
  storeLoginDetails({ masterToken, teamUrl, teamToken: token }).catch((error) => logError('general', error));
  return 'granted';
}

/** Shows its children only to an account that may enter the current team; everybody else is told why not. */
export function Gate({ children }: { children: ReactNode }) {
  const masterToken = useSelector((state: RootState) => state.auth.masterToken);
  const teamUrl = useSelector((state: RootState) => state.auth.teamUrl);
  // Nothing until the first answer; later ones take the place of the one before.
  const [outcome, setOutcome] = useState<Outcome>();
  const isGranted = outcome === 'granted';

  useEffect(() => {
    let isNewest = true;
    const end = (next: Outcome | undefined) => isNewest && setOutcome(next);
    if (masterToken && teamUrl) {
      debugLog('[AUTH GATE] Testing access...');
      testAccess(masterToken, teamUrl, () => isNewest).then(end, () => end('refused'));
    } else {
      debugLog('[AUTH GATE] No master token or team url...');
      end('refused');
    }
    return () => {
      isNewest = false;
    };
  }, [masterToken, teamUrl]);

  useEffect(() => setHasTeamAccess(isGranted), [isGranted]);

  const hasNotice = useRef(false);
  useEffect(() => {
    // Other modals stay: a new team's first form opens before the answer is there.
    if (outcome === 'granted' && hasNotice.current) dismissAllModals();
    hasNotice.current = outcome !== undefined && outcome in NOTICES;
    if (outcome === 'refused') setRoot(auth());
    else if (outcome && outcome !== 'granted') showModal(teamPolicyRestricted({ text: NOTICES[outcome] }));
  }, [outcome]);

  return isGranted ? children : null;
}
