import type { Platform } from '../../platform';
import type { Logger } from '../logger';
import type { KeyChain } from './key-chain';

// The sign-in services that only devices have. Each gives the credentials for the game server, and
// rejects with false where the device lacks it.

export async function askGoogle({ google }: Platform, logger: Logger) {
  if (!google) throw false;
  const { token } = await google.signIn().catch(warned(logger, 'qAuthGoogle :: Error or Cancelled login'));
  return { access_token: token };
}

export async function askApple({ apple }: Platform, logger: Logger) {
  if (!apple) throw false;
  const answer = await apple.getToken().catch(warned(logger, 'qAuthApple :: Error or Cancelled login'));
  const [access_token, auth_secret] = answer;
  return { access_token, auth_secret };
}

export async function askAmazon({ amazon }: Platform, logger: Logger) {
  if (!amazon) throw false;
  await amazon.login().catch(warned(logger, 'qAuthAmazon :: Error or Cancelled login', false));
  const answer = await amazon.getToken().catch(warned(logger, 'qAuthAmazon :: Failed to call token', false));
  const { access_token } = answer;
  return access_token === undefined
    ? warned(logger, 'qAuthAmazon :: Failed to get token', false)(answer)
    : { access_token };
}

export async function askFirebase({ firebaseAuthentication: firebase }: Platform, logger: Logger) {
  if (!firebase) throw false;
  await firebase.signInAnonymously().catch(warned(logger, 'qAuthAnon :: signInAnonymously Error'));
  const token = await firebase.getIdToken(false).catch(warned(logger, 'qAuthAnon :: getIdToken Error'));
  return { access_token: token };
}

export async function askKeyChain(keyChain: KeyChain, logger: Logger) {
  const token = await keyChain.qRefreshKeyChainEntry().catch(warned(logger, 'Unable to refresh keychain', false));
  return { access_token: token };
}

/** Warns of a failed step and passes the failure on, or the given reason in its place. */
function warned(logger: Logger, step: string, reason?: false) {
  return (failure: unknown): never => {
    logger.warn(`Auth :: ${step}`, failure);
    throw reason ?? failure;
  };
}
