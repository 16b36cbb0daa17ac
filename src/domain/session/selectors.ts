import { getTokenParam } from '@/core/device';
import type { RootState } from '@/store/root_reducer';

type Auth = RootState['auth'];

const getMasterToken = ({ masterToken }: Auth) => masterToken;
const getTeamToken = ({ teamToken, teamUrl }: Auth, url?: string) =>
  !url || url === teamUrl ? teamToken : false;
const getTeamUrl = ({ teamUrl }: Auth) => teamUrl;
// Signing in and out are over before a screen could show them, so the store doesn't keep them.
const getNothing = (_auth: Auth): undefined => undefined;
const getLoginType = ({ masterToken }: Auth) => getTokenParam(masterToken, 'sso_provider');
const getSamlRelayState = ({ masterToken }: Auth) => getTokenParam(masterToken, 'saml_relay_state');

export const makeGetMasterToken = () => getMasterToken;
/** False when the session's team is another one than the caller means. */
export const makeGetTeamToken = () => getTeamToken;
export const makeGetTeamUrl = () => getTeamUrl;
export const makeGetLoggingOut = () => getNothing;
export const makeGetSigningUp = () => getNothing;
/** The provider of a single sign-on; undefined for a password, null without a readable token. */
export const makeGetLoginType = () => getLoginType;
export const makeGetSAMLRelayState = () => getSamlRelayState;
