import type { Platform } from '../../platform';
import type { Logger } from '../logger';
import type { KeyChain } from './key-chain';

// Sign-in services that only devices have. Each function returns the credentials for the game server, and rejects with
// false if the device doesn't have the service.

export async function askGoogle({ google }: Platform, logger: Logger) {
  if (!google) throw false;
  const { token } = await google.signIn().catch(warnAndRethrow(logger, 'qAuthGoogle :: Error or Cancelled login'));
  return { access_token: token };
}

export async function askApple({ apple }: Platform, logger: Logger) {
  if (!apple) throw false;
  const answer = await apple.getToken().catch(warnAndRethrow(logger, 'qAuthApple :: Error or Cancelled login'));
  const [access_token, auth_secret] = answer;
  return { access_token, auth_secret };
}

export async function askAmazon({ amazon }: Platform, logger: Logger) {
  if (!amazon) throw false;
  await amazon.login().catch(warnAndRethrow(logger, 'qAuthAmazon :: Error or Cancelled login', false));
  const answer = await amazon.getToken().catch(warnAndRethrow(logger, 'qAuthAmazon :: Failed to call token', false));
  const { access_token } = answer;
  return access_token === undefined
    ? warnAndRethrow(logger, 'qAuthAmazon :: Failed to get token', false)(answer)
    : { access_token };
}

export async function askFirebase({ firebaseAuthentication: firebase }: Platform, logger: Logger) {
  if (!firebase) throw false;
  await firebase.signInAnonymously().catch(warnAndRethrow(logger, 'qAuthAnon :: signInAnonymously Error'));
  const token = await firebase.getIdToken(false).catch(warnAndRethrow(logger, 'qAuthAnon :: getIdToken Error'));
  return { access_token: token };
}

export async function askKeyChain(keyChain: KeyChain, logger: Logger) {
  const token = await keyChain
    .qRefreshKeyChainEntry()
    .catch(warnAndRethrow(logger, 'Unable to refresh keychain', false));
  return { access_token: token };
}

/** Returns an error handler that logs the failed step, and then throws the given reason or else the error itself. */
function warnAndRethrow(logger: Logger, step: string, reason?: false) {
  return (failure: unknown): never => {
    logger.warn(`Auth :: ${step}`, failure);
    throw reason ?? failure;
  };
}
