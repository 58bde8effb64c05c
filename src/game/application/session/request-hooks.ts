import type { FailureKind } from '../../../framework/network';
import { platform } from '../../../platform';
import type { PlayerRecord } from '../../models/player-record';
import type { SetOptions } from '../../models/user';
import { isSameId } from '../../views/server-values';
import type { Envelope, Notifications } from '../answers';
import { definedFields } from '../defined-fields';
import type { Orrin } from '../orrin';
import { player } from './player';

/** Folders of the game server for each platform. */
const FOLDERS = { ios: 'ios/', android: 'and/', 'amazon-fireos': 'amz/', web: 'web/' };

/** Adds common fields to every request, and handles the common fields of every answer. */
export const requestHooks = {
  setDataObjectModificationFn(this: Orrin): void {
    this.framework.setDataObjectModificationFn((data) => ({ ...data, ...commonFields(this) }));
  },

  /** Runs before the caller sees the answer. */
  setResponseCallbackFn(this: Orrin): void {
    this.framework.setResponseCallbackFn(
      (answer, path, options) => {
        // If one of these answers begins a lesson of the tutorial, nothing else draws the screen of that lesson.
        const draws_screen = options.called_off !== true && path !== 'load_home_new/';
        const origin = { draws_screen, request: options.rb_request_count };
        if (typeof answer === 'object' && answer !== null) applyEnvelope(this, answer, path, origin);
        if (path && options.dont_track !== true) this.setAnalyticsScreen(`ajax_${firstSegmentOf(path)}`);
      },
      (status: FailureKind, path) => {
        if (path) this.logAnalyticsEvent('request_error', { screen: firstSegmentOf(path), status });
      },
    );
  },

  setSleepFn(this: Orrin): void {
    this.sleeping_fn = () => this.isSleeping();
    this.framework.setApplicationSleepStatusFn(this.sleeping_fn);
  },

  isSleeping(this: Orrin): boolean {
    const { framework } = this;
    return !framework.config('base_url') || !framework.isConnected() || window.isAppBackgrounded;
  },

  /** Sets the address of the game server. Call it again when the player may have signed in on another network. */
  modifyBaseURL(this: Orrin): void {
    const { framework } = this;
    const network = framework.getNetwork() === 'fb' ? 'fb' : '';
    const folder = FOLDERS[framework.currentTarget()];
    framework.setConfig('base_url', `${framework.config('framework.base_url')}${network}${folder}mobile/`);
  },

  setTemplateBaseObject(this: Orrin): void {
    const { framework } = this;
    const cdn_path = framework.config('framework.cdn_url');
    framework.setBaseTemplateVariableObject({
      protocol: location.protocol === 'https:' ? 'https:' : 'http:',
      is_fb_network: framework.getNetwork() === 'fb',
      alt_img_path: cdn_path + framework.config('user_img'),
      cdn_path,
      graph_access_token: framework.config('graph_access_token') || '',
    });
  },

  updateTemplateBaseObj(this: Orrin): void {
    const { framework } = this;
    const is_fb_network = framework.getNetwork() === 'fb';
    framework.setBaseTemplateVariableObject({ ...framework.getBaseTemplateVariableObject(), is_fb_network });
  },

  /** Reads whether a staff account plays as another player. This ends when the page is loaded again. */
  checkAltLoginId(this: Orrin): void {
    const id = Number.parseInt(this.framework.getString('alt_login_id') || '', 10);
    this.framework.deleteItem('alt_login_id');
    if (!Number.isNaN(id)) this.alt_login_id = id;
  },
};

/** Returns the first segment of a path: "do_quest/7" gives "do_quest". */
const firstSegmentOf = (path: string): string => path.split('/', 1)[0] ?? path;

function commonFields(orrin: Orrin): Record<string, unknown> {
  const { framework } = orrin;
  const { device } = platform;
  const { t_1, t_2, tag } = framework.getDeepLinkParams() || {};
  if (tag) orrin.setReferralTag(String(tag));
  return definedFields({
    advertisingId: framework.plugin('ZEPAttribution', 'getAdvertisingId'),
    access_token: framework.getAccessToken(),
    auth_secret: framework.getAuthSecret(),
    signed_request: framework.getSignedRequest(),
    auth_network: framework.getNetwork(),
    tessel_force_uid: orrin.alt_login_id,
    oauth2_v3: framework.currentTarget() === 'android',
    client_version: framework.config('version'),
    device_platform: device?.platform,
    device_version: device?.version,
    device_manufacturer: device?.manufacturer,
    device_model: device?.model,
    t_1: t_2 && t_1,
    t_2: t_1 && t_2,
    tag,
  });
}

function applyEnvelope(orrin: Orrin, answer: Envelope, path: string, origin: SetOptions): void {
  const { framework } = orrin;
  const { user, notifications, signed_request } = answer;
  // Without a session, only the request for the player's record can be refused: anything else is a late answer.
  const hasSession = path === 'load_user/' || player().isSignedIn();
  if (answer.invalid === true) hasSession && refuseSession(orrin, answer);
  else if (user && typeof user === 'object' && (path === 'load_user/' || isOwnRecord(user))) player().set(user, origin);
  if (notifications) updateBadges(orrin, notifications);
  if (signed_request) framework.refreshSignedRequest(signed_request);
  if ('network_updates' in answer) orrin.doNetworkUpdates();
  if ('abort_execution' in answer) orrin.display404Card();
}

function updateBadges({ framework }: Orrin, notifications: Notifications): void {
  const badges = framework.fetchObject('badges');
  if (badges) badges.updatePolledData({ notifications });
}

/** Returns whether a record is the player's own. Some answers contain another player's record in the same field. */
function isOwnRecord({ u_id }: Partial<PlayerRecord>): boolean {
  const own = player().get('u_id');
  return !u_id || !own || isSameId(u_id, own);
}

function refuseSession(orrin: Orrin, { expired_token }: Envelope): void {
  orrin.endSession();
  if (expired_token === true && orrin.framework.getNetwork() === 'fb') orrin.displayFacebookReloginPrompt();
  else orrin.askLogin('invalid_server_response');
}
