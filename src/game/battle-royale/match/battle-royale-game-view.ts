import $ from 'jquery';
import type { Callback } from '../../../framework/callback';
import { addLayer, enterContext, OrrinMobile } from '../../application';
import { goHome } from '../../application/navigation/router-requests';
import { battleRoyale, header, inlineCard } from '../../application/navigation/screens';
import { listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { MatchData } from '../answers';
import type { BattleRoyaleEngine } from './battle-royale-engine';
import { showCount } from './flash';
import { Inventory } from './gear/inventory';
import { MatchPanel } from './gear/match-panel';
import { Purchases } from './gear/purchases';
import { glowFor } from './glow';
import { MatchConnection } from './match-connection';
import type { BattleRoyaleGameState, BattleRoyalePlayer, GameStateDiff, PlayerCount } from './protocol';
import { RewardsBar } from './rewards-bar';
import { StartOverlay } from './start-overlay';
import { TargetList } from './targets/target-list';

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
    'click .br-game-select-target': 'selectTarget',
    'click #br_game_attack': 'attack',
    'click #br_game_runaway': 'openRunawayPanel',
    'click #br_game_medkit_use': 'useMedkitBoost',
    'click #br_game_medkit_buy': 'renderMedkitPurchasePanel',
    'click #br_game_vitality_use': 'useVitalityBoost',
    'click #br_game_vitality_buy': 'openVitalityPurchasePanel',
    'click .br-game-inventory-item-slot': 'equipItem',
    'click .br-game-repair': 'repairItem',
    'click .close-panel': 'closePanel',
    'click .br-game-exit-button': 'showLeaveConfirmation',
  },
})
export class BattleRoyaleGameView extends ZEPView {
  cost_values: MatchData['cost_values'] = {};
  /** The player's latest record from the server. */
  player: BattleRoyalePlayer | false = false;
  private connection?: MatchConnection;
  private readonly overlay = new StartOverlay(this);
  private readonly rewards = new RewardsBar(this);
  private readonly targets = new TargetList(this);
  private readonly inventory = new Inventory(this, () => this.cost_values.repair);
  private readonly panel = new MatchPanel(this);
  private readonly purchases = new Purchases(this, () => this.battle_royale_engine);

  /** Null if the player is in no match. */
  get battle_royale_engine(): BattleRoyaleEngine | null {
    return this.connection?.engine ?? null;
  }

  // --- joining and leaving

  /** Connects to the match, unless it is connected already. Returns false if the data is incomplete. */
  init(data: MatchData | undefined): boolean {
    if (!data?.sr || !data.cost_values) return false;
    this.cost_values = data.cost_values;
    this.rewards.payouts = data.xp_payouts || {};
    if (!this.battle_royale_engine?.isConnected()) this.connect(data.sr);
    return true;
  }

  private connect(sr: string): void {
    this.connection?.close();
    this.connection = new MatchConnection(this, sr, {
      getGameStateResponse: (state) => this.renderViews(state),
      gameStateDiff: (diff) => this.handleGameStateDiff(diff),
      playerKilledResponse: (kill) => {
        if (kill) this.targets.showKillRewards(kill);
        this.cleanupTimers();
      },
      targetKilledResponse: (count) => this.renderFightListStats(count),
      gameError: ({ message }) => this.renderBattleLogMsg(message),
      medkitPurchaseInitResponse: () => this.purchases.pay('#br_game_medkit_init_purch', 'buy_medkit'),
      vitalityPurchaseInitResponse: () => this.purchases.pay('#br_game_vitality_init_purch', 'buy_vitality_boost'),
      itemLockResponse: async (id) => {
        await this.purchases.pay(`.br-game-repair[data-item_id="${CSS.escape(id)}"]`, 'buy_repair', id);
        // The button is grey during the payment. Update it in case the repaired item has already arrived.
        if (this.player) this.inventory.update(this.player.inventory);
      },
      onLoss: () => this.overlay.showConnecting(),
      onReload: (data) => this.init(data),
      onLeave: () => this.cleanup(),
    });
  }

  showLeaveConfirmation(): void {
    inlineCard().render('battle_royale_leave_game');
  }

  /** Leaves the match. `then` closes the card that asked for confirmation. */
  leaveGame(then?: Callback): void {
    then?.execute();
    const isDead = this.player && numberIn(this.player.health) <= 0;
    if (this.connection) this.connection.leave(isDead ? 'leave_game' : 'disconnectSocket');
    else if (this.el.isConnected) goHome();
    // The card with the last result can be open on another screen. Then there is no match to leave.
    else if (battleRoyale().page_override) battleRoyale().loadBattleRoyale();
  }

  /** Runs when the player's session ends. The match must not continue for the next player. */
  override clean(): void {
    this.cleanup();
    super.clean();
  }

  /** Closes the connection and forgets the match. */
  cleanup(): void {
    this.connection?.close();
    this.connection = undefined;
    this.cleanupTimers();
    this.cost_values = {};
    this.player = false;
    this.targets.selected = undefined;
    this.rewards.shownPlace = undefined;
  }

  private cleanupTimers(): void {
    this.panel.stopCountdown();
    this.overlay.stopCountdown();
  }

  // --- drawing

  override render(): void {
    const vars = {
      is_still: OrrinMobile.shouldDisableAnimations(),
      vitals: VITALS.map(({ name, price, ...look }) => ({
        ...look,
        name: this.getText(name),
        can_buy: numberIn(this.cost_values[price]) > 0,
      })),
    };
    header().setTitle(this.getText('home.battle_royale'));
    $('#game_content').html(this.markup('battle_royale_game_template', 'battle_royale_game', vars));
    this.setElement($('#br_match'));
    this.targets.connectArrows();
    enterContext(this, 'inline', 'battle_royale_game_view');
    // The device's back button must ask before the player leaves the match.
    addLayer(this, { close: this.showLeaveConfirmation, leave: () => {}, isScreen: true });
    this.rewards.showPayout();
    this.connection?.requestState();
  }

  renderViews({ player, fightList, startTimeRemaining }: BattleRoyaleGameState): void {
    this.drawPlayer(player);
    this.targets.draw(fightList.targets, fightList.targetsNumHash);
    this.inventory.draw(player.inventory);
    this.renderFightListStats(fightList);
    this.overlay.countDown(numberIn(startTimeRemaining));
  }

  /** Applies the changes in the order of their keys. */
  handleGameStateDiff(diff: GameStateDiff): void {
    this.overlay.hide();
    for (const key of Object.keys(diff)) {
      if (key === 'player' && diff.player) this.updatePlayer(diff.player);
      if (key === 'targets') for (const target of listOf(diff.targets)) this.targets.update(target);
      if (key === 'pool') this.rewards.showPrizePool(diff.pool);
    }
  }

  /** Merges the changes into the player's record. Missing fields keep their values. */
  updatePlayer(news: BattleRoyalePlayer): void {
    this.drawPlayer({ ...this.player, ...news });
    if (news.inventory) this.inventory.update(news.inventory);
  }

  private drawPlayer(player: BattleRoyalePlayer): void {
    this.player = player;
    this.targets.rivals = listOf(player.rivalList);
    const { name, opacity } = glowFor(player);
    this.$('#br_vitals_glow_overlay').attr('class', name).css({ opacity });
    showCount(this.$('#br_medkit_count'), this.$('#br_added_medkit_flash'), player.medkitCount);
    showCount(this.$('#br_vitality_count'), this.$('#br_added_vitality_flash'), player.vitalityBoost);
    this.drawVital('health', player.health, player.maxHealth);
    this.drawVital('vitality', player.vitality, player.maxVitality);
    this.rewards.showLootChests(player.lootchestCount);
    this.$('#br_kill_count_stats').text(listOf(player.killedPlayerData).length);
    this.$el.toggleClass('out', numberIn(player.health) <= 0);
    this.panel.update(player);
  }

  private drawVital(vital: 'health' | 'vitality', now: Numeric, most: Numeric): void {
    // The server sends negative health for dead players.
    const left = Math.max(0, numberIn(now));
    const percent = numberIn(most) && Math.floor((100 * left) / numberIn(most));
    this.$(`#br_${vital}_bar`).width(`${percent}%`);
    this.$(`#br_${vital}_now`).text(OrrinMobile.formatNumber(left));
    this.$(`#br_${vital}_max`).text(OrrinMobile.formatNumber(most));
  }

  /** Shows how many players are left, and what the player's place would earn. */
  renderFightListStats({ activePlayers, totalPlayers }: PlayerCount): void {
    this.$('#br_body_count_stats')
      .text(activePlayers)
      .append($('<small>').text(` / ${totalPlayers}`))
      .closest('header')
      .toggleClass('long', numberIn(totalPlayers) >= 1000);
    // The payout of dead players doesn't change any more.
    if (this.player && numberIn(this.player.health) > 0) this.rewards.showPayout(activePlayers);
  }

  renderBattleLogMsg(message: string): void {
    const isBlow = `${message}`.includes('You dealt');
    this.$('.br-log').text(message).toggleClass('red', !isBlow);
    // The server only reports refused purchases in the log.
    if (!isBlow) this.purchases.isAnswered = true;
  }

  // --- taps

  selectTarget({ currentTarget }: ViewEvent): void {
    this.targets.select(currentTarget);
  }

  attack(): void {
    const targetId = this.targets.selected;
    if (!this.player || targetId === undefined) return;
    this.battle_royale_engine?.emit('attackPlayer', { fromId: this.player.id, targetId });
    this.closePanel();
    this.targets.flash();
  }

  useMedkitBoost(): void {
    this.battle_royale_engine?.emit('useMedkitBoost');
  }

  useVitalityBoost(): void {
    this.battle_royale_engine?.emit('useVitalityBoost');
  }

  equipItem({ currentTarget }: ViewEvent): void {
    const itemId = currentTarget.dataset.item_id;
    if (itemId) this.battle_royale_engine?.emit('equipItem', { itemId });
  }

  repairItem({ currentTarget }: ViewEvent): void {
    const itemId = currentTarget.dataset.item_id;
    if (itemId) this.purchases.request('initRepairItem', { itemId });
  }

  renderMedkitPurchasePanel(): void {
    const buy = () => this.purchases.request('canPlayerBuyMedkit');
    if (this.player) this.panel.openPurchase('medkit', this.player, this.cost_values.medkit, buy);
  }

  openVitalityPurchasePanel(): void {
    const buy = () => this.purchases.request('canPlayerBuyVitalityBoost');
    if (this.player) this.panel.openPurchase('vitality', this.player, this.cost_values.vitality, buy);
  }

  openRunawayPanel(): void {
    const run = () => this.battle_royale_engine?.emit('runaway');
    if (this.player) this.panel.openRunaway(this.player, this.cost_values.runaway, run);
  }

  closePanel(): void {
    this.panel.close();
  }
}
