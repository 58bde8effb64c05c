import type { Platform } from '../../platform';
import type { Config } from '../config';
import type { EventNotifier } from '../event-notifier';
import type { LocalStorage } from '../local-storage';
import type { Logger } from '../logger';
import type { Network, RequestOptions } from '../network';
import { parseJson } from '../secrets';
import { optionTrue } from '../util';
import { Facebook } from './facebook';
import { KeyChain } from './key-chain';
import { askAmazon, askApple, askFirebase, askGoogle, askKeyChain } from './services';

/** Facebook, Google, Apple, guest (also used for Amazon) and the publisher's portal. */
export type AuthNetwork = 'fb' | 'gg' | 'aa' | 'anon' | 'pass';

/** A sign-in service's answer. Its credentials have the game server's field names; other fields are unchanged. */
interface AuthResponse {
  access_token?: string;
  auth_secret?: string;
  signed_request?: string;
}

/** The last sign-in on each network. The next start repeats the newest one without asking the player. */
type SavedSignIns = Partial<Record<AuthNetwork, { network: AuthNetwork; response: AuthResponse; ts: number }>>;

/** Signs the player in and out, and holds their credentials. */
export class Auth {
  network: AuthNetwork | false = false;
  access_token: string | false = false;
  auth_secret: string | false = false;
  signed_request: string | false = false;
  private readonly facebook: Facebook;
  private readonly keyChain: KeyChain;

  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
    private readonly events: EventNotifier,
    private readonly requests: Network,
  ) {
    this.facebook = new Facebook(platform, config, logger);
    this.keyChain = new KeyChain(platform, config, logger, storage);
  }

  getNetwork(): AuthNetwork | false {
    return this.network;
  }

  getAccessToken(): string | false {
    return this.access_token;
  }

  getAuthSecret(): string | false {
    return this.auth_secret;
  }

  getSignedRequest(): string | false {
    return this.signed_request;
  }

  isAuthenticated(network?: AuthNetwork): boolean {
    return network ? network === this.network : this.network !== false;
  }

  // --- saved sign-ins

  /** Repeats the newest saved sign-in. If nothing was ever saved, the device may be signed in to Facebook. */
  async qCheckAuthStatus(): Promise<boolean> {
    const saved = this.savedSignIns();
    if (!saved) {
      this.handleAuthResponse('fb', await this.facebook.status(), true);
      return this.isAuthenticated('fb');
    }
    const [newest] = Object.values(saved).sort((a, b) => b.ts - a.ts);
    if (newest) this.handleAuthResponse(newest.network, newest.response, true);
    return this.isAuthenticated();
  }

  async qAuthSaved(network: AuthNetwork): Promise<boolean> {
    const known = this.savedSignIns()?.[network];
    if (known && !this.isAuthenticated(network)) this.handleAuthResponse(network, known.response);
    return this.isAuthenticated(network);
  }

  /** Stores the new signed request that the game server sends with an answer. */
  refreshSignedRequest(value: string): void {
    this.signed_request = value;
    const saved = this.savedSignIns();
    const current = this.network && saved?.[this.network];
    if (!saved || !current) return;
    current.response.signed_request = value;
    this.storage.writeObject('saved_auth', saved);
    this.logger.log(`Auth :: Refreshed saved ${this.network} signed request.`);
  }

  // --- signing in and out

  /** Loads Facebook's script on web pages. Devices have their own Facebook login. */
  async qInitFB(): Promise<true> {
    if (this.config.target() === 'web') await this.facebook.loadScript();
    return true;
  }

  async qAuthFB(): Promise<boolean> {
    this.logger.log('Auth :: qAuthFB :: Attempting to login via Facebook');
    return this.signIn('fb', await this.facebook.login());
  }

  async qAuthGoogle(): Promise<boolean> {
    return this.signIn('gg', await askGoogle(this.platform, this.logger));
  }

  async qAuthApple(): Promise<boolean> {
    return this.signIn('aa', await askApple(this.platform, this.logger));
  }

  /** Signs in with Amazon's token. The game server treats these players as guests. */
  async qAuthAmazon(): Promise<true> {
    if (this.config.target() !== 'amazon-fireos') throw false;
    this.handleAuthResponse('anon', await askAmazon(this.platform, this.logger));
    return true;
  }

  async qAuthAnon(): Promise<true> {
    const target = this.config.target();
    if (target === 'web') throw false;
    const asked = target === 'ios' ? askKeyChain(this.keyChain, this.logger) : askFirebase(this.platform, this.logger);
    this.handleAuthResponse('anon', await asked);
    return true;
  }

  /** Signs in at the publisher's portal. The password is sent with this request only, and never stored. */
  async qAuthPass(
    address: string,
    user: string,
    pass: string,
    extraOptions: RequestOptions & { absolute_url: true },
  ): Promise<boolean> {
    this.logger.log('Auth :: Validating User / Password Combination');
    const options = { method: 'POST', dont_parse: true, dont_track: true, data: { user, pass }, ...extraOptions };
    const refuse = (error: unknown) => {
      this.logger.log('Auth :: Unable to validate User / Pass Combination', error);
      this.notifyFailure('pass', error);
    };
    let answer: unknown;
    try {
      answer = parseJson(await this.requests.qAjaxRequest<string>(address, options));
    } catch (failure) {
      refuse(failure);
      throw failure;
    }
    if (!optionTrue(answer, 'result')) {
      refuse('login_failed');
      return false;
    }
    this.logger.log('Auth :: Logged in via qAuthPass');
    this.handleAuthResponse('pass', answer);
    return this.isAuthenticated('pass');
  }

  /** Signs out of every network and deletes all saved sign-ins. */
  async qLogout(): Promise<true> {
    if (this.savedSignIns()?.fb) this.facebook.logout();
    this.network = this.access_token = this.auth_secret = this.signed_request = false;
    this.storage.deleteItem('saved_auth');
    this.events.notify('user_logout', 'app');
    return true;
  }

  qWriteKeyChainEntry(key: string, namespace: string, value: string): Promise<boolean> {
    return this.keyChain.qWriteKeyChainEntry(key, namespace, value);
  }

  /** Signs the player in if the service's answer has a token. The game server checks whether it is valid. */
  handleAuthResponse(network: AuthNetwork, answer: unknown, quiet = false): void {
    this.logger.log(`Auth :: handleAuthResponse ${network}`);
    const response = withServerNames(answer);
    if ('access_token' in response) {
      this.network = network;
      this.access_token = response.access_token ?? false;
      this.auth_secret = response.auth_secret ?? false;
      this.signed_request = response.signed_request ?? false;
      this.storage.writeObject('saved_auth', {
        ...this.savedSignIns(),
        [network]: { response, network, ts: Date.now() },
      });
      this.events.notify('user_authenticated', 'app');
      this.logger.log(`Auth :: Logged Into ${network}`);
    } else if (!quiet) {
      this.notifyFailure(network, 'invalid_token');
      this.logger.log(`Auth :: Login failed ${network}`);
    }
  }

  /** Returns whether the service's answer signed the player in. If not, the sign-in screen is notified. */
  private signIn(network: AuthNetwork, answer: unknown): boolean {
    this.handleAuthResponse(network, answer);
    if (!this.isAuthenticated(network)) this.notifyFailure(network);
    return this.isAuthenticated(network);
  }

  private notifyFailure(network: AuthNetwork, error?: unknown): void {
    this.events.notify('auth_fail', 'app', { login_type: network, event: 'auth_fail', error });
  }

  private savedSignIns(): SavedSignIns | undefined {
    return this.storage.getObject<SavedSignIns>('saved_auth') || undefined;
  }
}

const SERVER_NAMES = { accessToken: 'access_token', authSecret: 'auth_secret', signedRequest: 'signed_request' };

function withServerNames(answer: unknown): AuthResponse {
  const response: Record<string, unknown> = typeof answer === 'object' ? { ...answer } : {};
  for (const [name, serverName] of Object.entries(SERVER_NAMES)) {
    if (!(name in response) || serverName in response) continue;
    response[serverName] = response[name];
    delete response[name];
  }
  return response;
}
