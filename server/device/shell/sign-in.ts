import type {
  AmazonLogin,
  AppleSignIn,
  FacebookLogin,
  FacebookLoginAnswer,
  FirebaseAuthentication,
  GoogleSignIn,
} from '../../../src/platform/sign-in';
import { facts } from './facts';
import { say } from './say';

let refusal: unknown;

export function failNextSignIn(reason: unknown): void {
  refusal = reason;
}

/** The player agrees, unless the next sign-in is to fail. */
async function signIn<T>(answer: T): Promise<T> {
  const reason = refusal;
  refusal = undefined;
  if (reason !== undefined) throw reason;
  return answer;
}

/** The same device gives the same account of each service. */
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
  dialog: async (options) => say('Facebook dialog', options),
  inviteDialog: async (options) => say('Facebook invitations', options),
  setAdvertiserTracking: async () => {},
  logAppEvent: async (name, params, valueToSum) => say('Facebook event', name, params, valueToSum),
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
