import $ from 'jquery';
import type { ViewName, ViewOf, ViewOptions } from '../../../framework/names';
import { load, OrrinMobile } from '../../application';
import { chat, inlineCard, screen } from '../../application/navigation/screens';
import type { InlineCardView } from '../../cards/inline-card-view';
import { ZEPLanguage } from '../../plugins';
import { addRows } from '../../shell';
import type { Tapped } from '../../views/purchases';
import { flagIn, isEmpty, isTruthy, listOf, type Numeric } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { BossListAnswer, BossType, RaidPassData } from '../answers';
import type { GuildRaidsView, RaidGamesView, RaidShopBannerView } from '../raids';
import type { RaidShop } from '../raids/shop/answers';
import type { BossBattleData } from '../record';
import { tabsFor } from './tabs';

const leaderboard = screen('faction_raid_leaderboard_view', 'FactionRaidLeaderboardView');

const ITEMS = '#boss_items';
/** Panels of raid events, above the bosses. */
const EVENTS = '#raid_events';

/** List of the bosses of one type. For raids, it also shows the events around them. */
@view<BattleSubView>({
  events: { 'click .show-boss-type-tab': 'applyFilter', 'click .raid-job-cta': 'raidJobCallToAction' },
})
export class BattleSubView extends ZEPView {
  private type: BossType = 'coop';
  private games?: RaidGamesView;
  private guilds?: GuildRaidsView;
  private shop?: RaidShopBannerView;

  /** Draws the list. Each panel is a view of its own, created only if the answer has data for it. */
  override render(list: BossListAnswer): void {
    const answer = withoutEmpty(list);
    OrrinMobile.setAnalyticsScreen('boss_list');
    this.setElement($('#boss_collection'));
    this.type = answer.init_type ?? this.type;
    this.drawTabs(answer);
    this.cleanChildren();
    $(ITEMS).html('<div id="raid_events"></div>');

    const { raid_bounty, raid_games, faction_raids, event_reward, totalizer, raid_ach_collect } = answer;
    const { raid_shop, turn_in_reward, leaderboard } = answer;
    const raid_pass = isTruthy(answer.raid_pass_enabled) ? (answer as RaidPassData) : undefined;
    const { guild, others } = this.splitBosses(answer);
    const hasKeys = answer.has_turn_in === true && answer.raid_keys_enabled === true;
    this.addPanel('RaidBountiesView', raid_bounty && { bounties: raid_bounty });
    this.games = this.addPanel('RaidGamesView', raid_games && { games: raid_games });
    this.guilds = this.addPanel('GuildRaidsView', faction_raids && { raids: faction_raids, bosses: guild, raid_pass });
    this.addPanel('RaidTotalizerView', (event_reward || totalizer) && { event_reward, totalizer });
    this.addPanel('RaidMedalsView', raid_ach_collect && { medals: raid_ach_collect });
    this.shop = this.addPanel('RaidShopBannerView', raid_shop && { shop: raid_shop });
    this.addPanel('KeyTradeView', hasKeys && turn_in_reward && { keys: turn_in_reward });
    if (others.length) this.drawBosses(others, raid_pass);
    else if (!guild.length) $('<p class="empty"></p>').text(this.getText('boss_list.none')).appendTo(ITEMS);
    this.addPanel('RaidStatisticsView', leaderboard && { stats: listOf(leaderboard.personal_stats) }, ITEMS);
    const vars = { hasRaids: answer.raid_active !== undefined };
    $(ITEMS).append(this.markup('boss_job_chat_template', 'boss_list', vars));
  }

  /** Opens a card that the answer asks for, unless another card is open already. */
  openPendingCards({ raid_intro }: BossListAnswer): void {
    if ($('#inline_card_container').length || this.guilds?.openRewardCard()) return;
    if (raid_intro?.enabled !== true || !raid_intro.key) return;
    // The server may announce events for which this version has no texts.
    if (ZEPLanguage.keyExists(`${raid_intro.key}_intro.intro_title`)) {
      inlineCard().render('render_raid_intro_modal', raid_intro.key);
    }
  }

  /** Loads the bosses of the tapped tab. The old tab stays marked until the answer arrives. */
  applyFilter({ currentTarget }: ViewEvent): void {
    const type = currentTarget.dataset.type as BossType;
    const show = (_: true, list: BossListAnswer) => {
      this.redraw({ init_type: type, ...list });
      // The back button leads to this type, so it is only stored after it has loaded.
      this.framework.writeString('last_boss_type', type);
    };
    this.ask(`load_bosses_new/${type}`, show, { expects: hasList });
  }

  /** Sends a purchase or payout that answers with the new list. Returns whether the server accepted it. */
  async buyList(tap: Tapped, path: 'buy_raid_pass' | 'payout_raid_lb_ach'): Promise<boolean> {
    const { type } = this;
    const isDone = await this.transact(tap, path, {
      expects: hasList,
      draw: (_, list) => type === this.type && this.redraw(list),
      refresh: () => this.refresh(),
    });
    return isDone === true;
  }

  refresh(): void {
    const { type } = this;
    const show = (_: true, list: BossListAnswer) => {
      this.render({ init_type: type, ...list });
      const hasPass = flagIn(list.can_use_pass);
      const hasReward = flagIn(list.faction_raids?.user_data?.has_collected);
      // The open card would sell a second raid pass, or offer a reward that was collected before.
      if ((hasPass && $('.raid-pass-button').length) || (hasReward && $('#bb_faction_raid_collect_reward').length))
        inlineCard().dismissCard();
    };
    this.refreshFrom(`load_bosses_new/${type}`, show, hasList);
  }

  raidJobCallToAction(): void {
    chat().render('job');
  }

  // --- for cards

  async buyRaidPass(card: InlineCardView): Promise<void> {
    if (await this.buyList(card.$('.raid-pass-button'), 'buy_raid_pass')) card.dismissCard();
  }

  /** Updates the banner of the raid shop after a purchase, and the shop itself if it is still open. */
  purchaseRaidShopOfferResponse(
    { raid_shop }: { raid_shop?: RaidShop },
    scroll: number,
    offer_id: Numeric = '',
    offer_type = '',
  ): void {
    if (isEmpty(raid_shop)) return;
    this.shop?.update(raid_shop);
    if (!$('.raid-shop-scroll-container').length) return;
    const response = { did_purchase: offer_id !== '', offer_id, offer_type };
    inlineCard().render('render_raid_shop', { data: raid_shop, response });
    $('.raid-shop-scroll-container').scrollTop(scroll);
  }

  selectRaidGamesTeam(tap: ViewEvent): void {
    this.games?.selectTeam(tap);
  }

  joinRaidGamesTeam(tap: ViewEvent): void {
    this.games?.joinTeam(tap);
  }

  enableRaidGamesTeamSwitch(tap: ViewEvent): void {
    this.games?.enableSwitch(tap);
  }

  showFactionRaidFullLeaderboard(): void {
    load('get_faction_raids_leaderboard', (page) => leaderboard().render(page));
  }

  // --- drawing

  /** Draws a new answer below the same tabs. */
  private redraw(answer: BossListAnswer): void {
    this.render(answer);
    this.openPendingCards(answer);
  }

  private drawTabs(answer: BossListAnswer): void {
    if (!this.$('.boss-tab-bar').length) {
      const tabs = tabsFor(answer, this.hasRaids()).map((tab) => ({
        ...tab,
        name: this.getText(`boss_list.${tab.type}`),
      }));
      this.$el.html(this.markup('boss_type_tab_menu', 'boss_list', { tabs }));
    }
    for (const tab of this.$('.show-boss-type-tab')) tab.classList.toggle('chosen', tab.dataset.type === this.type);
  }

  private addPanel<N extends ViewName>(
    panel: N,
    data: ViewOptions<N> | false | null | undefined,
    list = EVENTS,
  ): ViewOf<N> | undefined {
    return addRows(this, list, panel, data ? [data] : [])[0];
  }

  /** Separates the guild's raids from the others if the answer has a panel for them. */
  private splitBosses({ bosses, faction_raids }: BossListAnswer): Record<'guild' | 'others', BossBattleData[]> {
    const shown = listOf(bosses)
      .map((boss, join) => ({ ...boss, join }))
      .filter(({ type }) => type !== 'raid' || this.hasRaids());
    const isGuildBoss = (boss: BossBattleData) =>
      Boolean(this.type === 'raid' && faction_raids && flagIn(boss.is_faction_raid_boss));
    return { guild: shown.filter(isGuildBoss), others: shown.filter((boss) => !isGuildBoss(boss)) };
  }

  private drawBosses(bosses: BossBattleData[], raid_pass?: RaidPassData): void {
    if (this.type !== 'raid') {
      const rows = bosses.map((boss) => ({ boss, raid_pass }));
      addRows(this, ITEMS, 'BossBattleListView', rows);
      return;
    }
    $(ITEMS).append(this.markup('raid_list_template', []));
    const options = { raid_bosses: bosses, raid_pass_data: raid_pass };
    const raids = this.framework.getPersistentView('raid_list_view', 'RaidListView', options);
    if (raids) raids.render();
  }

  private hasRaids(): boolean {
    return Boolean(this.framework.config('raids_enabled'));
  }
}

/** Returns whether the answer has a list of bosses, which may be empty. */
const hasList = ({ bosses }: BossListAnswer): boolean => bosses !== undefined;

/** Removes events that aren't running, which the server may send as null or empty, and null fields of the others. */
const withoutEmpty = (answer: BossListAnswer): BossListAnswer =>
  Object.fromEntries(
    Object.entries(answer)
      .filter(([, part]) => typeof part !== 'object' || listOf(part).length)
      .map(([key, part]) => [key, isMap(part) ? withoutNull(part) : part]),
  );

const isMap = (part: unknown): part is object => typeof part === 'object' && !Array.isArray(part);

const withoutNull = (part: object): object =>
  Object.fromEntries(Object.entries(part).filter(([, value]) => value !== null));
