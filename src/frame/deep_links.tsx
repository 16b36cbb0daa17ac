import { useEffect, useState } from 'react';
import { getTeamTokens } from '@/domain/session/calls';
import { enterTeam } from '@/domain/session/enter';
import { closeScreens, startSession } from '@/domain/session/leave';
import { mayChangeAccount } from '@/domain/session/may_leave';
import { isSameAccount } from '@/domain/session/origin';
import { createAlert } from '@/core/alerts';
import { getTokenParam } from '@/core/device';
import { isRefusal } from '@/core/request';
import { signup, teamChooser } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { openPathname } from '@/domain/path_navigator';
import { LOGIN, MY_WORK } from '@/navigation/screens';
import { host } from '@/navigation';
import { links } from '@/platform/links';
import { storage } from '@/platform/storage';
import { store } from '@/store';
import type { TeamTokenEntry } from '@/store/records';
import { getCurrentTeam, getMasterToken } from '@/store/accessors';
import { Menu } from '@/ui/menu';

// Links of the app's own scheme. Any page or app can open one, so a link's account token must prove itself at the
// service before it takes the place of the session.

// Read before anything is drawn: in a browser the first screen leaves the address that it came with.
const initialLink = links.getInitial().catch(() => null);

/** What the app opens before its first screen would go with that screen's coming. */
const firstScreen = new Promise<void>((resolve) => {
  host.on('didAppear', ({ componentName }) => {
    if (componentName === LOGIN || componentName === MY_WORK) resolve();
  });
});

async function signIn(masterToken: string, teamTokens: TeamTokenEntry[]): Promise<void> {
  const [only, ...others] = teamTokens;
  if (!only || others.length) return showModal(teamChooser({ masterToken, teamTokens, standalone: true }));
  await closeScreens();
  await enterTeam({ masterToken, teamToken: only.token, teamUrl: only.team.url });
}

/** For a new account whose sign-up goes on in the app: it has no team yet. */
async function continueSignup(masterToken: string): Promise<void> {
  await closeScreens();
  await startSession({ masterToken });
  showModal(signup({ step: 'team', standalone: true }));
}

/** A path of the web app; without a team it waits until one has loaded. */
async function openPath(path: string): Promise<void> {
  if (store.getState().appMobile.hasTeamAccess && getCurrentTeam()) await openPathname(path);
  else await storage.setItem('initialRoute', path);
}

/** The account's token in a link that signs in or continues a sign-up. */
function findToken(path: string): string | undefined {
  return /^login-token\/([^/?&#]+)/.exec(path)?.[1] ?? /^signup\/team.*?token=([^&#]+)/.exec(path)?.[1];
}

const getAccount = (masterToken: string) => getTokenParam(masterToken, 'email');

interface Question {
  id: number;
  title: string;
  accept: () => void;
}

/** Follows the link that started the app and those that come while it runs. */
export function DeepLinks() {
  const [question, setQuestion] = useState<Question>();

  useEffect(() => {
    const follow = async (path: string) => {
      const isSignIn = path.startsWith('login-token/');
      if (!isSignIn && !path.startsWith('signup/team')) return openPath(path);
      const masterToken = findToken(path);
      // A browser keeps the link in its address, and follows it again with each reload.
      if (!masterToken || (isSignIn && masterToken === getMasterToken())) return;
      const { team_tokens } = await getTeamTokens(masterToken);

      const accept = () => (isSignIn ? signIn(masterToken, team_tokens) : continueSignup(masterToken));
      const current = getMasterToken();
      const isOwn = isSameAccount(current, masterToken);
      // Who goes on with a sign-up that has led to a team has nothing left to do there.
      if (isOwn && !isSignIn && team_tokens.length) return;
      if (!current || isOwn) return accept();
      const next = getAccount(masterToken) ?? 'another account';
      const title = `You are signed in as ${getAccount(current) ?? 'somebody else'}. This link is for ${next}.`;
      const change = async () => (await mayChangeAccount()) && accept();
      setQuestion({ id: Date.now(), title, accept: change });
    };
    const open = async (url: string | null) => {
      if (!url) return;
      await firstScreen;
      await follow(url.replace('zidorizu://', '')).catch((error) =>
        createAlert(
          'error',
          isRefusal(error)
            ? 'This link doesn’t work any more.'
            : 'The service can’t be reached. Open the link again in a moment.',
        ),
      );
    };

    void initialLink.then(open);
    return links.subscribe(open);
  }, []);

  return (
    question && (
      <Menu
        key={question.id}
        title={question.title}
        entries={[{ id: 'accept', text: 'Change account', onPress: question.accept }]}
        provideController={(menu) => menu?.show()}
      />
    )
  );
}
