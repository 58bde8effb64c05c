import type {
  AmazonLogin,
  AppleSignIn,
  FacebookLogin,
  FacebookLoginAnswer,
  FirebaseAuthentication,
  GoogleSignIn,
} from '../../../src/platform/sign-in';
import { facts } from './facts';
import { logAction } from './log-action';

let refusal: unknown;

export function failNextSignIn(reason: unknown): void {
  refusal = reason;
}

/** Signs in successfully, unless `failNextSignIn` was called. */
async function signIn<T>(answer: T): Promise<T> {
  const reason = refusal;
  refusal = undefined;
  if (reason !== undefined) throw reason;
  return answer;
}

/** Returns a token that is always the same for this device and service. */
const tokenOf = (service: string): string => `${service}-${facts.uuid}`;

const facebookAccount: FacebookLoginAnswer = {
  authResponse: { accessToken: tokenOf('facebook'), userID: facts.uuid, expiresIn: 5_184_000 },
};
let facebookAnswer: FacebookLoginAnswer = {};

export const facebook: FacebookLogin = {
  async login() {
    facebookAnswer = await signIn(facebookAccount);
    return facebookAnswer;
  },
  status: async () => facebookAnswer,
  async logout() {
    facebookAnswer = {};
  },
  graph: async () => ({ data: [] }),
  dialog: async (options) => logAction('Facebook dialog', options),
  inviteDialog: async (options) => logAction('Facebook invitations', options),
  setAdvertiserTracking: async () => {},
  logAppEvent: async (name, params, valueToSum) => logAction('Facebook event', name, params, valueToSum),
};

export const google: GoogleSignIn = { signIn: () => signIn({ token: tokenOf('google') }) };

export const apple: AppleSignIn = { getToken: () => signIn([tokenOf('apple'), 'secret']) };

export const amazon: AmazonLogin = {
  login: () => signIn(undefined),
  getToken: async () => ({ access_token: tokenOf('amazon') }),
};

export const firebaseAuthentication: FirebaseAuthentication = {
  signInAnonymously: () => signIn(undefined),
  getIdToken: async () => tokenOf('guest'),
};
