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

/** Milliseconds from one target to the next while an arrow is held. */
const PACE = (times: number): number => (times <= 3 ? 250 : 100);

/** Each with the boost that brings it back. */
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

/** A match, as the player sees it. */
@view<BattleRoyaleGameView>({
  events: {
    'click #br_game_attack': 'attack',
    'click .br-game-select-target': 'selectTarget',
    'click .br-game-exit-button': 'showLeaveConfirmation',
  },
})
export class BattleRoyaleGameView extends MatchGearView {
  private readonly targets = new TargetList(this);
  /** The place whose payout was shown last: it stays for the dead who come back to watch. */
  private place?: Numeric;
  private endStartTimer = () => {};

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
      for (const arrow of this.$(id)) repeatWhileHeld(arrow, () => this.targets.step(way), PACE);
    }
    enterContext(this, 'inline', 'battle_royale_game_view');
    // Nobody leaves a match by the device's back button without being asked.
    addLayer(this, { close: this.showLeaveConfirmation, leave: () => {}, isScreen: true });
    this.updateXPPayoutUI(this.place ?? Object.keys(xp_payouts || {}).length);
    this.askForState();
  }

  showLeaveConfirmation(): void {
    inlineCard().render('battle_royale_leave_game');
  }

  // --- what the server says

  renderViews({ player, fightList, startTimeRemaining }: BattleRoyaleGameState): void {
    this.player = player;
    this.targets.rivals = listOf(player.rivalList);
    this.targets.draw(fightList.targets, fightList.targetsNumHash);
    this.updateStanding(player);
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

  /** What the server leaves out is as it was. */
  updatePlayer(news: BattleRoyalePlayer): void {
    if (news.gameId) this.battle_royale_engine?.setGameId(news.gameId);
    const player = { ...this.player, ...news };
    this.player = player;
    this.targets.rivals = listOf(player.rivalList);
    this.updateRunawayPanel();
    this.updateStanding(player);
    if (news.inventory) this.inventory.update(news.inventory);
  }

  updateDeadTarget(kill: KillRecord): void {
    if (kill) this.targets.bury(kill);
  }

  renderBattleLogMsg(message: string): void {
    const isBlow = `${message}`.includes('You dealt');
    this.$('.br-log').text(message).toggleClass('red', !isBlow);
    if (!isBlow) this.endAsking();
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

  // --- how the player is doing

  private updateStanding(player: BattleRoyalePlayer): void {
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
    // The dead buy nothing.
    if (isOut) this.closePanel();
  }

  private showVital(vital: 'health' | 'vitality', now: Numeric, most: Numeric): void {
    // The dead may have less than nothing.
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

  // --- what the match pays

  /** What the player would get now. After their death it stays. */
  updateXPPayoutUI(place: Numeric): void {
    const box = this.$('#br_game_xp_payout');
    const isOut = !this.player || numberIn(this.player.health) <= 0;
    if (!this.xp_payouts || (isOut && !box.hasClass('hide'))) return;
    this.place = place;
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

  // --- before it begins

  spawnConnectionCard(): void {
    this.endStartTimer();
    this.showOverlay('battle_royale_game.connecting');
  }

  private startGameStartingTimer(time: number): void {
    this.endStartTimer();
    this.endStartTimer = tickDown(time, (left) => {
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
    this.endStartTimer();
    this.$('#br_start_timer_overlay').addClass('hide');
  }

  cleanupTimers(): void {
    this.endRunaway();
    this.endStartTimer();
  }

  override cleanup(): void {
    super.cleanup();
    this.targets.selected = undefined;
    this.place = undefined;
  }
}
