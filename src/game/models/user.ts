import Backbone from 'backbone';
import type { NoData } from '../../framework/events';
import type { Framework } from '../../framework/index';
import type { ObjectOf } from '../../framework/names';
import { OrrinMobile } from '../application';
import { ZEPLanguage } from '../plugins';
import { isEmpty, isSameId, listOf, numberIn } from '../views/server-values';
import type { CompletedDailyQuest, GatedFeatures, PiggyBank, PlayerRecord } from './player-record';
import { readRecord } from './read-record';

declare module '../../framework/names' {
  interface SharedObjects {
    user: User;
  }
}
declare module '../../framework/events' {
  interface GoalsEvents {
    set_loot_chest_count: number;
    daily_quest_complete: NoData;
    faction_quest_increment: NoData;
  }
  interface AppUserEvents {
    skill_point_updated: number;
    gated_features_updated: GatedFeatures | false;
    slider_updated: { piggy_bank: PiggyBank };
  }
  interface EventChannels {
    goals: GoalsEvents;
    app_user: AppUserEvents;
  }
}

type Tutorial = ObjectOf<'FTUERouter'>;
export interface SetOptions extends Backbone.ModelSetOptions {
  unset?: boolean;
  /** False if the record comes with an answer that opens no screen. A new stage of the tutorial then opens its own. */
  draws_screen?: boolean;
  /** Number of the request whose answer contained the record. */
  request?: number;
}

/** Types of quests whose completion is shown elsewhere, such as joining a guild. */
const SUPPRESSED_DAILY_QUESTS = [12];

export const isShownElsewhere = ({ types }: CompletedDailyQuest): boolean =>
  listOf(types).some((type) => SUPPRESSED_DAILY_QUESTS.includes(numberIn(type)));

/**
 * The player. The `user` of every answer is stored here. Events for a new record are sent before it is stored, so their
 * listeners still read the old values. Handlers of `change` events run after that.
 */
export class User extends Backbone.Model<PlayerRecord> {
  framework: Framework | null = null;
  /** The tutorial. It is kept afterwards, to ignore late answers that name one of its stages. */
  ftue_router: Tutorial | null = null;

  override defaults(): Partial<PlayerRecord> {
    return {
      admin: false,
      user_id: '',
      access_token: '',
      signed_request: '',
      expiration_time: '',
      is_valid: false,
      platform: null,
    };
  }

  /** Called again for each player who signs in. */
  postInit(_options: object): void {
    this.stopListening(this);
    this.listenTo(this, {
      'change:lvl': this.levelUp,
      'change:points_spent': this.logPointSpend,
      'change:points_earned': this.logPointsEarned,
      'change:in_faction': this.joinFaction,
      'change:user_fb_events': this.handleUserFacebookEvent,
    });
  }

  override set<A extends keyof PlayerRecord>(
    first: A | Partial<PlayerRecord>,
    second?: PlayerRecord[A] | SetOptions,
    options?: SetOptions,
  ): this {
    // When attributes are cleared, Backbone also passes an object.
    const isUpdate = typeof first === 'object' && !(second as SetOptions | undefined)?.unset;
    // The base constructor calls this before the framework is set.
    const update = isUpdate ? readRecord(first) : {};
    // Ignore an id that only differs in its type, or it would look like another player's.
    if (isSameId(update.u_id, this.get('u_id'))) delete update.u_id;
    if (this.framework) this.announce(this.framework, update, second as SetOptions | undefined);
    super.set(isUpdate ? update : first, second, options);
    // Trigger this even if nothing has changed: energy that had refilled on the page may have been spent again.
    return isUpdate ? this.trigger('record', update) : this;
  }

  /** Also ends the tutorial, because the next player has their own or none. */
  override clear(options?: Backbone.Silenceable): this {
    this.endTutorial();
    return super.clear(options);
  }

  /**
   * Returns whether a player is signed in to the game server. `framework.isAuthenticated()` only knows the sign-in
   * network, whose token may outlive that session.
   */
  isSignedIn(): boolean {
    return this.get('is_valid') === true;
  }

  // --- the tutorial

  isInFtue(): boolean {
    return this.ftue_router?.isInFtue() ?? false;
  }

  isOnFTUEStep(step: string | number): boolean {
    return this.ftue_router !== null && isSameId(this.ftue_router.getCurrentStep(), step);
  }

  getCurrentFtueStep(): string {
    return this.ftue_router?.getCurrentStep() ?? '';
  }

  /** Returns the tutorial's highlight for the screen that is being drawn. */
  getFTUEPostRenderObject(): ReturnType<Tutorial['getFTUEPostRenderObject']> {
    return this.ftue_router?.getFTUEPostRenderObject() ?? false;
  }

  setFTUEPostRenderObject(...args: Parameters<Tutorial['setFTUEPostRenderObject']>): void {
    this.ftue_router?.setFTUEPostRenderObject(...args);
  }

  logFTUEStage(name: string): void {
    this.ftue_router?.doLogFunnelStage(name);
  }

  /** Returns whether to suggest equipping this item. Only the first strong item is suggested. */
  shouldDisplayArmingModal({ att, def }: { att?: unknown; def?: unknown }): boolean {
    const { framework } = this;
    if (!framework || framework.isFlagSet('arm_modal_displayed')) return false;
    return integerIn(att) + integerIn(def) >= framework.config('trigger_arm_prompt');
  }

  /** Shows finished daily quests on cards, one after the other. The record may come directly from an answer. */
  handleDailyQuestCompletion({ daily_quest_complete, loot_chest_count }: Partial<PlayerRecord>): void {
    const { framework } = this;
    const quests = listOf(daily_quest_complete);
    if (!framework || !quests.length) return;
    if (loot_chest_count !== undefined) framework.notify('set_loot_chest_count', 'goals', loot_chest_count);
    // The first record arrives before the views exist.
    const card = framework.fetchView('inline_card');
    for (const quest of quests) {
      const data = ZEPLanguage.extend('daily_quest', {
        ...cardVariables(quest),
        loot_chest_quantity: loot_chest_count,
      });
      if (card) card.progress?.announce('daily_quest_complete', data);
      framework.notify('daily_quest_complete', 'goals');
    }
  }

  // --- after a change

  levelUp(): void {
    const { framework } = this;
    const lvl = this.get('lvl');
    if (!framework || lvl === undefined || this.get('lvl_up') !== true) return;
    OrrinMobile.logAnalyticsEvent('level_up', { level: lvl, character: this.get('char_id') });
    OrrinMobile.setAnalyticsUserProperty('level', lvl);
    framework.plugin('ZEPFacebook', 'logEvent', ['fb_mobile_level_achieved']);
    const leaderboard = OrrinMobile.getLeaderboardId('level');
    if (leaderboard) framework.plugin('ZEPGame', 'submitLeaderboardScore', [leaderboard, lvl]);
    // Achievements are named after the level that the player has completed.
    const achievement = OrrinMobile.getAchievementId(`level_${lvl - 1}`);
    if (achievement) framework.plugin('ZEPGame', 'unlockAchievement', [achievement]);
  }

  joinFaction(): void {
    if (this.get('in_faction') === true) OrrinMobile.logAnalyticsEvent('join_faction', { level: this.get('lvl') });
  }

  logPointSpend(): void {
    const { offer_type, offer_cost } = this.get('points_spent') ?? {};
    if (offer_type === undefined || offer_cost === undefined) return;
    const value = integerIn(offer_cost);
    const event = { virtual_currency_name: 'points', item_name: offer_type, value };
    OrrinMobile.logAnalyticsEvent('spend_virtual_currency', event);
    this.framework?.plugin('ZEPFacebook', 'logEvent', ['fb_mobile_spent_credits', {}, value]);
  }

  logPointsEarned(): void {
    const { points } = this.get('points_earned') ?? {};
    if (points === undefined) return;
    const event = { virtual_currency_name: 'points', value: integerIn(points) };
    OrrinMobile.logAnalyticsEvent('earn_virtual_currency', event);
  }

  /** Sends the game server's events to Facebook. The same list may arrive more than once. */
  handleUserFacebookEvent(): void {
    const events = this.get('user_fb_events');
    if (!Array.isArray(events)) return;
    for (const event of events) {
      if (event.is_sent === true) continue;
      const { name, params, value_to_sum } = event;
      const value = Number(value_to_sum);
      const sum = params && !Number.isNaN(value) ? value : undefined;
      this.framework?.plugin('ZEPFacebook', 'logEvent', [name, params, sum]);
      event.is_sent = true;
    }
  }

  // --- before a record is stored

  private announce(framework: Framework, record: Partial<PlayerRecord>, options?: SetOptions): void {
    const daily_quest_complete = record.daily_quest_complete?.filter((quest) => !isShownElsewhere(quest));
    this.handleDailyQuestCompletion({ ...record, daily_quest_complete });
    this.routeTutorial(framework, record, options);

    const { fq_prog_inc, skl, gated_features, piggy_bank } = record;
    if (Number(fq_prog_inc) === 1) framework.notify('faction_quest_increment', 'goals');
    if (skl !== undefined && !isSameId(skl, this.get('skl'))) framework.notify('skill_point_updated', 'app_user', skl);
    if (gated_features !== undefined) framework.notify('gated_features_updated', 'app_user', gated_features);
    if (!isEmpty(piggy_bank) && isNewBank(piggy_bank, this.get('piggy_bank')))
      this.showPiggyBank(framework, piggy_bank);
  }

  private routeTutorial(framework: Framework, record: Partial<PlayerRecord>, options?: SetOptions): void {
    const { ftue_key, name = false } = record;
    if (ftue_key === undefined) return;
    this.ftue_router ??= newTutorial(framework);
    const { draws_screen = true, request } = options ?? {};
    const isOver = this.ftue_router?.doRoute(ftue_key, { from_launch: false, draws_screen, request, name }) === false;
    // Don't store a finished stage: the tutorial would start again when the player reloads the screen.
    if (isOver) delete record.ftue_key;
  }

  private endTutorial(): void {
    this.ftue_router?.destroy();
    this.ftue_router = null;
  }

  private showPiggyBank(framework: Framework, piggy_bank: PiggyBank): void {
    const shop = framework.getPersistentView('shop_sub_view', 'ShopSubView');
    if (shop) shop.updatePiggyBankProgressBar(piggy_bank);
    if (!this.isInFtue()) framework.notify('slider_updated', 'app_user', { piggy_bank });
  }
}

/** Returns the integer at the start of a value's text, or 0. */
const integerIn = (value: unknown): number => Number.parseInt(String(value).replaceAll(',', ''), 10) || 0;

function newTutorial(framework: Framework): Tutorial | null {
  const router = framework.newObject('FTUERouter');
  if (!router) return null;
  router.init(framework);
  return router;
}

function cardVariables({ name, subname, progress, rewards }: CompletedDailyQuest): object {
  const [reward] = listOf(rewards);
  return {
    quest_name: name,
    quest_subname: subname,
    quest_progress_string: progress?.string_p2,
    quest_progress_percent: progress?.percent,
    quest_progress_string_count: progress?.string_p1,
    reward_name: reward?.name,
    reward_image: reward?.image,
    reward_quantity: reward?.quantity,
    reward_level: reward?.level,
  };
}

/**
 * Returns whether the amount or picture of the piggy bank has changed. Incomplete records don't count as a change.
 */
function isNewBank(bank: PiggyBank, stored?: PiggyBank): boolean {
  if (!stored) return true;
  const parts = ['amount', 'icon_image'] as const;
  return (
    parts.every((part) => part in bank && part in stored) && parts.some((part) => !isSameId(bank[part], stored[part]))
  );
}
