import $ from 'jquery';
import { addLayer, enterContext, OrrinMobile } from '../../application';
import { header, inlineCard } from '../../application/navigation/screens';
import { repeatWhileHeld } from '../../shell';
import { listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { showCount } from './flash';
import { MatchGearView } from './gear/match-gear-view';
import { glowFor } from './glow';
import { payoutsFor } from './payout';
import type { BattleRoyaleGameState, BattleRoyalePlayer, GameStateDiff, KillRecord } from './protocol';
import { TargetList } from './targets/target-list';
import { tickDown } from './tick-down';

/** Milliseconds between two steps through the targets while an arrow is held. */
const stepDelay = (times: number): number => (times <= 3 ? 250 : 100);

/** Health and vitality, each with the boost that restores it. */
const VITALS = [
  {
    vital: 'health',
    icon: 'icon-health',
    colour: 'blood',
    boost: 'medkit',
    boost_icon: 'icon-medkit',
    button: 'moss',
    name: 'battle_royale_game.medkit',
    price: 'medkit_buy',
  },
  {
    vital: 'vitality',
    icon: 'icon-energy',
    colour: 'frost',
    boost: 'vitality',
    boost_icon: 'icon-boosts',
    button: 'frost',
    name: 'battle_royale_game.vitality',
    price: 'vitality_buy',
  },
] as const;

/** The match screen. */
@view<BattleRoyaleGameView>({
  events: {
    'click #br_game_attack': 'attack',
    'click .br-game-select-target': 'selectTarget',
    'click .br-game-exit-button': 'showLeaveConfirmation',
  },
})
export class BattleRoyaleGameView extends MatchGearView {
  private readonly targets = new TargetList(this);
  /** Place whose payout was shown last. It is kept for dead players who return to watch. */
  private shownPlace?: Numeric;
  private stopStartTimer = () => {};

  override render(): void {
    const { cost_values, xp_payouts } = this;
    const vars = {
      is_still: OrrinMobile.shouldDisableAnimations(),
      vitals: VITALS.map(({ name, price, ...look }) => ({
        ...look,
        name: this.getText(name),
        can_buy: numberIn(cost_values[price]) > 0,
      })),
    };
    header().setTitle(this.getText('home.battle_royale'));
    $('#game_content').html(this.markup('battle_royale_game_template', 'battle_royale_game', vars));
    this.setElement($('#br_match'));
    for (const [id, way] of [
      ['#br_game_select_up', 'previousElementSibling'],
      ['#br_game_select_down', 'nextElementSibling'],
    ] as const) {
      for (const arrow of this.$(id)) repeatWhileHeld(arrow, () => this.targets.step(way), stepDelay);
    }
    enterContext(this, 'inline', 'battle_royale_game_view');
    // The device's back button must ask before the player leaves the match.
    addLayer(this, { close: this.showLeaveConfirmation, leave: () => {}, isScreen: true });
    this.updateXPPayoutUI(this.shownPlace ?? Object.keys(xp_payouts || {}).length);
    this.requestState();
  }

  showLeaveConfirmation(): void {
    inlineCard().render('battle_royale_leave_game');
  }

  // --- updates from the server

  renderViews({ player, fightList, startTimeRemaining }: BattleRoyaleGameState): void {
    this.player = player;
    this.targets.rivals = listOf(player.rivalList);
    this.targets.draw(fightList.targets, fightList.targetsNumHash);
    this.updateVitals(player);
    this.inventory.draw(player.inventory);
    this.renderFightListStats(fightList.activePlayers, fightList.totalPlayers);
    this.updateXPPayoutUI(fightList.activePlayers);
    this.startGameStartingTimer(numberIn(startTimeRemaining));
  }

  handleGameStateDiff(diff: GameStateDiff): void {
    this.hideOverlay();
    const parts: { [K in keyof GameStateDiff]-?: (part: NonNullable<GameStateDiff[K]>) => void } = {
      player: (player) => this.updatePlayer(player),
      targets: (targets) => {
        for (const target of listOf(targets)) this.targets.update(target);
      },
      pool: (pool) => this.updatePrizePool(pool),
    };
    for (const [key, part] of Object.entries(diff)) {
      if (part && Object.hasOwn(parts, key)) (parts[key as keyof GameStateDiff] as (part: unknown) => void)(part);
    }
  }

  /** Merges the changes into the player's record. Missing fields keep their values. */
  updatePlayer(news: BattleRoyalePlayer): void {
    if (news.gameId) this.battle_royale_engine?.setGameId(news.gameId);
    const player = { ...this.player, ...news };
    this.player = player;
    this.targets.rivals = listOf(player.rivalList);
    this.updateRunawayPanel();
    this.updateVitals(player);
    if (news.inventory) this.inventory.update(news.inventory);
  }

  updateDeadTarget(kill: KillRecord): void {
    if (kill) this.targets.showKillRewards(kill);
  }

  renderBattleLogMsg(message: string): void {
    const isBlow = `${message}`.includes('You dealt');
    this.$('.br-log').text(message).toggleClass('red', !isBlow);
    if (!isBlow) this.allowNextPurchase();
  }

  // --- the opponents

  selectTarget({ currentTarget }: ViewEvent): void {
    this.targets.select(currentTarget);
  }

  attack(): void {
    const targetId = this.targets.selected;
    if (!this.player || targetId === undefined) return;
    this.emit('attackPlayer', { fromId: this.player.id, targetId });
    this.closePanel();
    this.targets.flash();
  }

  // --- the player's state

  private updateVitals(player: BattleRoyalePlayer): void {
    const { health, maxHealth, vitality, maxVitality } = player;
    const { name, opacity } = glowFor(player);
    this.$('#br_vitals_glow_overlay').attr('class', name).css({ opacity });
    this.updateBoosts(player);
    this.showVital('health', health, maxHealth);
    this.showVital('vitality', vitality, maxVitality);
    this.updatePurchasePanel(player);
    this.updateLootchestCount(numberIn(player.lootchestCount));
    this.$('#br_kill_count_stats').text(listOf(player.killedPlayerData).length);
    const isOut = numberIn(health) <= 0;
    this.$el.toggleClass('out', isOut);
    // Dead players can't buy anything.
    if (isOut) this.closePanel();
  }

  private showVital(vital: 'health' | 'vitality', now: Numeric, most: Numeric): void {
    // The server sends negative health for dead players.
    const left = Math.max(0, numberIn(now));
    const percent = numberIn(most) && Math.floor((100 * left) / numberIn(most));
    this.$(`#br_${vital}_bar`).width(`${percent}%`);
    this.$(`#br_${vital}_now`).text(OrrinMobile.formatNumber(left));
    this.$(`#br_${vital}_most`).text(OrrinMobile.formatNumber(most));
  }

  renderFightListStats(active: Numeric, total: Numeric): void {
    this.$('#br_body_count_stats')
      .text(active)
      .append($('<small>').text(` / ${total}`))
      .closest('header')
      .toggleClass('long', numberIn(total) >= 1000);
  }

  // --- rewards

  /** Shows the experience that the player's current place would earn. It no longer changes once they are dead. */
  updateXPPayoutUI(place: Numeric): void {
    const box = this.$('#br_game_xp_payout');
    const isOut = !this.player || numberIn(this.player.health) <= 0;
    if (!this.xp_payouts || (isOut && !box.hasClass('hide'))) return;
    this.shownPlace = place;
    const { least, most, now, percent } = payoutsFor(this.xp_payouts, place);
    const unit = this.getText('battle_royale_game.xp');
    this.reveal(box);
    this.$('#br_xp_payout_least').text(`${least} ${unit}`);
    this.$('#br_xp_payout_most').text(`${most} ${unit}`);
    this.$('#br_xp_payout_now').text(`${now} ${unit}`);
    this.$('.br-xp-payout-progress-bar-inner').width(`${percent}%`);
  }

  private updatePrizePool(pool: Numeric): void {
    if (numberIn(pool) <= 0) return;
    this.$('#br_prize_pool_amount').text(OrrinMobile.commaSplitNumber(Math.round(numberIn(pool))));
    this.reveal(this.$('#br_game_prize_pool'));
  }

  private updateLootchestCount(count: number): void {
    if (count > 0) this.reveal(this.$('#br_game_lootchests'));
    showCount(this.$('#br_lootchest_count'), this.$('#br_added_lootchest_flash'), count);
  }

  private reveal(box: JQuery): void {
    box.add(this.$('.br-game-rewards-bar')).removeClass('hide');
  }

  // --- start of the match

  spawnConnectionCard(): void {
    this.stopStartTimer();
    this.showOverlay('battle_royale_game.connecting');
  }

  private startGameStartingTimer(time: number): void {
    this.stopStartTimer();
    this.stopStartTimer = tickDown(time, (left) => {
      if (left > 0) this.showOverlay('battle_royale_game.match_begins_in', Math.floor(left / 1000));
      else this.hideOverlay();
    });
  }

  private showOverlay(title: 'battle_royale_game.connecting' | 'battle_royale_game.match_begins_in', seconds?: number) {
    const overlay = this.$('#br_start_timer_overlay').removeClass('hide');
    overlay.children('h2').text(this.getText(title));
    overlay
      .children('.clock')
      .text(seconds ?? '')
      .toggleClass('hide', seconds === undefined);
    overlay.children('.spinner').toggleClass('hide', seconds !== undefined);
  }

  private hideOverlay(): void {
    this.stopStartTimer();
    this.$('#br_start_timer_overlay').addClass('hide');
  }

  cleanupTimers(): void {
    this.stopRunawayCountdown();
    this.stopStartTimer();
  }

  override cleanup(): void {
    super.cleanup();
    this.targets.selected = undefined;
    this.shownPlace = undefined;
  }
}
