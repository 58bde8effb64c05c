import $ from 'jquery';
import type { NoData } from '../../../framework/events';
import type { Framework } from '../../../framework/index';
import type { ViewKey } from '../../../framework/names';
import { platform } from '../../../platform';
import type { GatedFeatures, PlayerRecord } from '../../models/player-record';
import type { User } from '../../models/user';
import { ZEPViewManager } from '../../plugins/zep-view-manager';
import { reportUnreadable } from '../../views/requests';
import { isEmpty, isSameId } from '../../views/server-values';
import type { LoadUserAnswer } from '../answers';
import { definedFields } from '../defined-fields';
import { type Orrin, OrrinMobile } from '../orrin';

declare module '../../../framework/events' {
  interface AppEvents {
    user_obj_loaded: NoData;
    /**
     * Sent before the player's screens are cleaned. The views in `SHARED_VIEWS` forget the player when they receive it.
     */
    session_over: NoData;
  }
}

/** The record while nobody is signed in. */
const SIGNED_OUT = {
  admin: false,
  user_id: '',
  is_valid: false,
  platform: null,
  access_token: '',
  signed_request: '',
};

/** Views that belong to the page or tell why the session is over. All others are cleaned when a session ends. */
const SHARED_VIEWS: ViewKey[] = [
  'card',
  'footer',
  'full_modal',
  'gated_features_view',
  'generic_response_view',
  'goals',
  'header',
  'inline_card',
  'login_view',
  'menu',
  'panel',
  'profile_modal',
  'top_notification',
];

/** The last sign-in on a network from this device. */
interface SavedSignIn {
  level: number | undefined;
  user_id: number | string | undefined;
  network: string;
  device_uuid: string;
  platform: string;
}

/** Returns the player. Before the sign-in, their `is_valid` is false. */
export function player(): User {
  const user = OrrinMobile.framework.fetchObject('user', 'User');
  if (!user) throw new Error('There is no player on the page');
  return user;
}

/** Loads, stores and forgets the player. */
export const session = {
  /** Runs after every sign-in, even if another player was signed in. */
  startSession(this: Orrin): void {
    const { framework } = this;
    // Requests from before the sign-in are refused by the server. The late refusals would end the new session, too.
    this.resetUser();
    this.awaitPlayer();
    $('#login_content').hide();
    $('#game_content').empty();
    if (framework.getNetwork() === 'fb') framework.setFlag('fb_previous_login');
    this.updateTemplateBaseObj();
    this.loadUser('user_loaded');
    this.qWakeChat();
  },

  async loadUser(this: Orrin, trigger: string): Promise<void> {
    const { framework } = this;
    this.modifyBaseURL();
    const data = { trackingEnabled: await mayTrack(framework), ...deviceFields(this) };
    // While another request is running, this one would be dropped and the page would stay empty.
    const ignore_lock = !framework.isNetworkUnlocked();
    const options = { repeats: true, dont_track: true, ignore_lock, data };
    const request = framework.qAjaxRequest('load_user/', options);
    const answer = await request.catch((reason) => reportUnreadable(reason));
    if (!answer) {
      framework.err('OrrinMobile :: Unable to load user');
      this.resetUser();
      this.askLogin('load_user_error');
      return;
    }
    // The login screen is already open if the answer ended the session.
    if (answer.invalid !== true) this.setUser(answer, trigger);
  },

  setUser(this: Orrin, { char_data, new_install, user }: LoadUserAnswer, trigger?: string): void {
    const { framework } = this;
    if (char_data) framework.storeObject('char_data', char_data);
    if (isEmpty(user)) {
      framework.log('OrrinMobile :: The answer holds no user');
      this.resetUser();
      this.askLogin('no_user_server_response');
      return;
    }
    const record = withDefaults(user);
    if (record.u_id) this.setUserProperties(record, new_install === true);
    disconnectChat(framework);
    const own = player();
    own.postInit({});
    own.unset('gated_features');
    // The response hook has already stored this record. Don't announce its news twice: achievements that no card has
    // taken yet are still in `alert`.
    own.set({ ...record, alert: own.get('alert') ?? [], daily_quest_complete: [] });
    // Crash reports get a hash, so that they can tell players apart without identifying them.
    platform.crashReports?.setScope({ userId: String(this.hashCode(record.user_id)) });
    // This draws the first screen.
    framework.trigger('user_saved');
    if (trigger) framework.trigger(trigger);
    updateGatedFeatures(framework, own.get('gated_features'));
    own.handleUserFacebookEvent();
    reportVisit(framework, record.user_id);
    framework.notify('user_obj_loaded', 'app');
    this.trackAccountSigninChanges();
  },

  /** Ends the session after a logout, or when the server refuses it. */
  endSession(this: Orrin): void {
    // Cards of the game would cover the login screen. Only the card for an app update is locked, and stays.
    const card = this.framework.fetchView('card');
    if (card && !card.locked) card.dismissCardNoRedir();
    this.resetUser();
  },

  /** Forgets everything that the page knows about the player. */
  resetUser(this: Orrin): void {
    this.framework.abandonRequests();
    disconnectChat(this.framework);
    player().clear({ silent: true });
    player().set(SIGNED_OUT, { silent: true });
    this.framework.notify('session_over', 'app');
    ZEPViewManager.cleanPersistentViews(SHARED_VIEWS);
    platform.crashReports?.setScope({});
  },

  /** Tells the game server when a different account signs in on the same network. */
  trackAccountSigninChanges(this: Orrin): void {
    const { framework } = this;
    const network = framework.getNetwork();
    if (!network) return;
    const { lvl, user_id } = player().attributes;
    const saved = framework.getObject<Record<string, SavedSignIn>>('saved_signin') || {};
    const old_data = saved[network];
    const new_data: SavedSignIn = {
      level: lvl,
      user_id,
      network,
      device_uuid: platform.device?.uuid ?? '',
      platform: framework.currentTarget(),
    };
    if (old_data && isSameId(old_data.user_id, new_data.user_id)) return;
    if (old_data) this.logGraylogNotice('OrrinMobile :: new account signin on same network', { new_data, old_data });
    framework.writeObject('saved_signin', { ...saved, [network]: new_data });
  },
};

/** Returns whether the player allows tracking. Only iOS asks them. */
async function mayTrack(framework: Framework): Promise<boolean> {
  if (framework.currentTarget() !== 'ios') return true;
  return framework.qPlugin('ZEPAttribution', 'qGetTrackingStatus').catch(() => false);
}

function deviceFields(orrin: Orrin): Record<string, unknown> {
  const { framework } = orrin;
  const deviceToken = framework.plugin('ZEPFirebaseMessaging', 'getDeviceToken');
  const { utc_offset, dst_offset } = orrin.getStartupLocalTimezone() || {};
  const hasZone = utc_offset !== undefined && dst_offset !== undefined;
  return definedFields({
    advertisingId: framework.plugin('ZEPAttribution', 'getAdvertisingId'),
    deviceToken,
    deviceTokenType: deviceToken && 'fcm',
    deviceUUID: platform.device?.uuid,
    userAgent: navigator.userAgent,
    ...(hasZone && { utc_offset, dst_offset }),
    test_group: framework.getAssignedABGroup('login_view'),
  });
}

/** Adds defaults for fields that the server leaves out. */
function withDefaults(user: Partial<PlayerRecord>): Partial<PlayerRecord> {
  const { u_id } = user;
  if (!u_id) return { is_valid: true, ...user };
  return {
    user_id: u_id,
    is_valid: true,
    sex: 'U',
    third_party_id: u_id,
    loyalty_tier: 0,
    t1t2_custom_dimension: '',
    app_t1t2_custom_dimension: '',
    in_faction: false,
    ...user,
  };
}

function disconnectChat(framework: Framework): void {
  const chat = framework.fetchObject('chat_engine');
  // Disconnect even while offline, so that the next player doesn't end up in this player's room.
  if (chat) chat.disconnect();
}

function updateGatedFeatures(framework: Framework, gated_features?: GatedFeatures | false): void {
  if (gated_features) {
    framework.getPersistentView('gated_features_view', 'GatedFeaturesView', { gated_features });
    return;
  }
  const gates = framework.fetchView('gated_features_view');
  if (gates) gates.reset();
}

/** Reports the visit to the attribution service, with the link that opened the game. */
function reportVisit(framework: Framework, uid: PlayerRecord['user_id'] | undefined): void {
  // This leaves the link in the storage, because it is followed after the home screen has opened.
  framework.checkDeepLink(false);
  const { t_1, t_2, campaign_id } = framework.getDeepLinkParams() || {};
  const did = platform.device?.uuid ?? '';
  const nid = framework.getNetwork() === 'fb' ? 1 : 2;
  const visit = { did, uid, nid, ...definedFields({ t1: t_1, t2: t_2, campaign_id }) };
  framework.plugin('ZEPAttribution', 'trackEvent', ['ATTRIBUTION_EVENT_OPEN_DELAYED', visit]);
}
