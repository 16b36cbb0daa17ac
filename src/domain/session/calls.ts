import { get, post, restCall } from '@/api/requests/call';
import { convertToFormData } from '@/core/utils';
import type { LocalFile } from '@/platform/types';
import type { Id, TeamTokenEntry } from '@/store/records';

// None of these shows an alert: each screen says in its own place what went wrong.
const quiet = true;

/** A refusal may come inside a successful answer; it rejects with the service's text. */
const unlessRefused = <Body>(body: Body & { error?: { details?: { message?: string } } }): Body => {
  if (body.error) throw body.error.details?.message ?? body.error;
  return body;
};

export interface SignInAnswer {
  /** the account's token */
  master_token: string;
  team_tokens: TeamTokenEntry[];
  /** set when the account wants an authenticator code too */
  additionalAuth?: unknown;
}

export const login = restCall(({ email, password }: { email: string; password: string }) =>
  post<SignInAnswer>('auth/signin', { email, password }, { quiet, read: unlessRefused }),
);

/** The second step of a sign-in: `token` is the authenticator's code. */
export const loginWithToken = restCall(
  ({ token, email, password }: { token: string; email: string; password: string }) =>
    post<SignInAnswer>('auth/signin/2fa_token', { token, email, password }, { quiet, read: unlessRefused }),
);

interface AppleCredential {
  email?: string;
  name?: string;
  idToken: string;
  nonce: string;
}

export const loginWithApple = restCall(({ email, name, idToken, nonce }: AppleCredential) =>
  post<{ token: string; signup?: boolean }>(
    'auth/apple',
    { email, name, idToken, nonce },
    { quiet, read: unlessRefused },
  ),
);

/** A token for every team of the account; `masterToken` asks for another account than the signed-in one. */
export const getTeamTokens = restCall((masterToken?: string) =>
  get<{ team_tokens: TeamTokenEntry[] }>('auth/tokens', undefined, {
    account: true,
    token: masterToken,
    quiet,
  }),
);

/** Makes tokens worthless. `teamToken` signs the request, since the session may be gone by then. */
export const logout = restCall((tokens: string[], teamToken?: string, teamUrl = '') =>
  post('auth/logout', { expire_tokens: tokens }, { token: teamToken, headers: { url: teamUrl }, quiet }),
);

interface CodeRequest {
  email: string;
  recaptchaToken?: string;
  device_code?: string;
  campaign?: string;
}

/** Mails a code that proves the address. */
export const createCode = restCall(({ email, recaptchaToken, device_code, campaign }: CodeRequest) =>
  post('verify', { email, recaptcha_token: recaptchaToken, device_code, campaign }, { quiet }),
);

export const verifyCode = restCall((code: string, email: string) =>
  post<unknown>('verify/check', { code, email }, { quiet, read: (body) => body.data }),
);

export interface NewAccount {
  email: string;
  code: string;
  name: string;
  password: string;
  avatar?: LocalFile | null;
  webex_token?: string;
  zoom_user_id?: string;
  language?: string;
  time_format?: string;
  theme?: string;
}

export const signup = restCall((account: NewAccount) => {
  const { email, code, webex_token, zoom_user_id, name, password, avatar } = account;
  const { language, time_format, theme } = account;
  return post<{ id: Id; master_token: string }>(
    'auth/signup',
    convertToFormData({
      email,
      code,
      webex_token,
      zoom_user_id,
      name,
      password,
      avatar,
      language,
      time_format,
      theme,
    }),
    { quiet },
  );
});

export const forgottenPassword = restCall((request: { email: string }) =>
  post('auth/password/forgot', request, { quiet }),
);

export const createCodeFromInvite = restCall((email: string) => post('verify/invited', { email }, { quiet }));

export const resetPassword = restCall((password: string, token: string, email: string) =>
  post('auth/password/reset', { password, token, email }, { quiet }),
);

export const loginWithMicrosoft = restCall((code: string) => get('auth/microsoft', { code }, { quiet }));

interface AcceptedInvitation {
  name: string;
  email?: string;
  password: string;
  token: string;
  code?: string;
  theme?: string;
  language?: string;
  time_format?: string;
}

export const acceptInvite = restCall((invitation: AcceptedInvitation) => {
  const { name, email, password, token, code, theme, language, time_format } = invitation;
  return post(
    'auth/invite/accept',
    { name, email: email || undefined, password, token, code, theme, language, time_format },
    { quiet },
  );
});

/** Resolves when the address is free. */
export const checkEmail = restCall((email: string) =>
  post(
    'auth/check_email',
    { email },
    {
      quiet,
      read: (body) => {
        if (unlessRefused<{ used?: boolean }>(body).used) {
          throw 'This email is already in use. Please try another email or sign in to your account.';
        }
        return body;
      },
    },
  ),
);

export const checkInviteToken = restCall((token: string) => post('auth/invite/check', { token }, { quiet }));

export const authenticateSlack = restCall((slackToken: string, masterToken: string) =>
  post('auth/slack', { slackToken }, { token: masterToken, quiet }),
);
