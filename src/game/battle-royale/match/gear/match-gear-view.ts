import { addLayer } from '../../../application';
import { numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import { showCount } from '../flash';
import { MatchConnectionView } from '../match-connection-view';
import type { BattleRoyalePlayer } from '../protocol';
import { tickDown } from '../tick-down';
import { Inventory } from './inventory';

// Minimum time between two purchases, so that two quick taps don't pay twice. It is longer until the server answers.
const MIN_MS_AFTER_ANSWER = 500;
const MIN_MS_WITHOUT_ANSWER = 3000;

/** Boosts for sale, each with the data of its purchase panel. */
const BOOSTS = {
  medkit: {
    section: 'battle_royale_medkit_panel',
    full: 'battle_royale_medkit_panel.medkit_full_desc',
    look: { icon: 'icon-medkit', colour: 'text-moss' },
    count: 'medKitsPurchased',
    most: 'medkitPurchaseCap',
    ids: {
      count: 'br_medkit_purchased_count',
      most: 'br_medkit_max_purchase_count',
      buy: 'br_game_medkit_init_purch',
    },
  },
  vitality: {
    section: 'battle_royale_vitality_panel',
    full: 'battle_royale_vitality_panel.vitality_full_desc',
    look: { icon: 'icon-boosts', colour: 'text-frost' },
    count: 'vitalityBoost',
    most: 'vitalityCap',
    ids: { count: 'br_vitality_boost_count', most: 'br_vitality_max_count', buy: 'br_game_vitality_init_purch' },
  },
} as const;
type Boost = keyof typeof BOOSTS;

/** States of `evading` in which the player can't run away. */
const EVADING = 1;
const COOLDOWN = 2;

/** The lower half of the match screen: boosts, items, purchases and running away. */
@view<MatchGearView>({
  events: {
    'click #br_game_medkit_use': 'useMedkitBoost',
    'click #br_game_medkit_buy': 'renderMedkitPurchasePanel',
    'click #br_game_medkit_init_purch': 'initiateMedkitPurchase',
    'click #br_game_vitality_use': 'useVitalityBoost',
    'click #br_game_vitality_buy': 'openVitalityPurchasePanel',
    'click #br_game_vitality_init_purch': 'initiateVitalityPurchase',
    'click #br_game_runaway': 'openRunawayPanel',
    'click #br_game_init_runaway': 'initRunaway',
    'click .br-game-inventory-item-slot': 'equipItem',
    'click .br-game-repair': 'repairItem',
    'click .close-panel': 'closePanel',
  },
})
export abstract class MatchGearView extends MatchConnectionView {
  protected readonly inventory = new Inventory(this, () => this.cost_values.repair);
  private readonly purchase = { asked: 0, isAnswered: true };
  /** Countdown in the run-away panel, with the state that it was started for. */
  private runawayCountdown?: { state: number; end(): void };

  // --- boosts

  useMedkitBoost(): void {
    this.emit('useMedkitBoost');
  }

  useVitalityBoost(): void {
    this.emit('useVitalityBoost');
  }

  protected updateBoosts({ medkitCount, vitalityBoost }: BattleRoyalePlayer): void {
    showCount(this.$('#br_medkit_count'), this.$('#br_added_medkit_flash'), medkitCount);
    showCount(this.$('#br_vitality_count'), this.$('#br_added_vitality_flash'), vitalityBoost);
  }

  // --- items

  equipItem({ currentTarget }: ViewEvent): void {
    const itemId = currentTarget.dataset.item_id;
    if (itemId) this.emit('equipItem', { itemId });
  }

  repairItem({ currentTarget }: ViewEvent): void {
    const itemId = currentTarget.dataset.item_id;
    if (itemId) this.requestPurchase(() => this.emit('initRepairItem', { itemId }));
  }

  // --- purchases

  renderMedkitPurchasePanel(): void {
    this.openPurchasePanel('medkit');
  }

  openVitalityPurchasePanel(): void {
    this.openPurchasePanel('vitality');
  }

  initiateMedkitPurchase(tap: ViewEvent): void {
    tap.stopPropagation();
    this.requestPurchase(() => this.emit('canPlayerBuyMedkit'));
  }

  initiateVitalityPurchase(tap: ViewEvent): void {
    tap.stopPropagation();
    this.requestPurchase(() => this.emit('canPlayerBuyVitalityBoost'));
  }

  override async pay(...purchase: Parameters<MatchConnectionView['pay']>): Promise<void> {
    await super.pay(...purchase);
    this.purchase.isAnswered = true;
    // The button is grey during the payment. Update it in case the repaired item has already arrived.
    if (this.player) this.inventory.update(this.player.inventory);
  }

  private requestPurchase(ask: () => void): void {
    const { asked, isAnswered } = this.purchase;
    if (Date.now() - asked < (isAnswered ? MIN_MS_AFTER_ANSWER : MIN_MS_WITHOUT_ANSWER)) return;
    Object.assign(this.purchase, { asked: Date.now(), isAnswered: false });
    ask();
  }

  /** Allows the next purchase. The server only reports refused purchases in the log. */
  protected allowNextPurchase(): void {
    this.purchase.isAnswered = true;
  }

  private openPurchasePanel(boost: Boost): void {
    const { player, cost_values } = this;
    if (!player) return;
    const { section, full, look, ids, ...fields } = BOOSTS[boost];
    const [count, most] = [numberIn(player[fields.count]), numberIn(player[fields.most])];
    const vars = { ...look, ids, count, most, is_full: count >= most, price: cost_values[boost] };
    this.showPanel(
      this.markup('battle_royale_boost_panel_template', section, { ...vars, full_desc: this.getText(full) }),
    );
  }

  /** Updates the open purchase panel, and closes it when the player has reached the limit. */
  protected updatePurchasePanel(player: BattleRoyalePlayer): void {
    for (const { ids, ...fields } of Object.values(BOOSTS)) {
      const shown = this.$(`#${ids.count}`);
      const [count, most] = [numberIn(player[fields.count]), numberIn(player[fields.most])];
      this.$(`#${ids.most}`).text(most);
      if (!shown.length || numberIn(shown.text()) === count) continue;
      shown.text(count);
      if (count >= most) this.closePanel();
    }
  }

  // --- running away

  openRunawayPanel(): void {
    if (!this.player) return;
    const { currentVehicle: vehicle } = this.player.inventory;
    const vars = { vehicle, price: this.cost_values.runaway };
    this.showPanel(this.markup('battle_royale_runaway_panel_template', 'battle_royale_runaway_panel', vars));
    this.updateRunawayPanel();
  }

  initRunaway(tap: ViewEvent): void {
    tap.stopPropagation();
    this.emit('runaway');
  }

  protected updateRunawayPanel(): void {
    const evading = this.player ? this.player.inventory?.evading : undefined;
    const now = numberIn(evading?.state);
    if (![EVADING, COOLDOWN].includes(now) || !this.isPanelOpen || !this.$('#br_runaway_timer').length) return;
    this.$('#br_game_init_runaway').addClass('disabled');
    if (this.runawayCountdown?.state === now) return;
    this.stopRunawayCountdown();
    if (now === COOLDOWN) this.$('#br_runaway_desc').text(this.getText('battle_royale_runaway_panel.cooldown'));
    this.$('#br_runaway_seconds').toggleClass('hide', now === COOLDOWN);
    this.$('#br_runaway_desc + .icon-time').toggleClass('hide', now !== COOLDOWN);
    const end = tickDown(numberIn(evading?.timeRemaining), (left) => {
      this.$('#br_runaway_timer').text(now === EVADING ? Math.max(0, Math.ceil(left / 1000)) : formatMinutes(left));
      if (left <= 0 && now === COOLDOWN) this.closePanel();
    });
    this.runawayCountdown = { state: now, end };
  }

  protected stopRunawayCountdown(): void {
    this.runawayCountdown?.end();
    this.runawayCountdown = undefined;
  }

  // --- the panel

  closePanel(): void {
    this.panel.addClass('translate-y-200').prop('inert', true);
    this.stopRunawayCountdown();
  }

  private showPanel(markup: string): void {
    this.stopRunawayCountdown();
    // The panel covers the log, so it needs one of its own.
    this.panel.html(markup).append('<p class="br-log"></p>').removeClass('translate-y-200').prop('inert', false);
    addLayer(this, { el: this.panel[0], close: this.closePanel });
  }

  private get panel(): JQuery {
    return this.$('#br_slide_up_panel_content');
  }

  private get isPanelOpen(): boolean {
    return !this.panel.hasClass('translate-y-200');
  }
}

function formatMinutes(left: number): string {
  const seconds = Math.max(0, Math.floor(left / 1000));
  return `${Math.floor(seconds / 60)}:${`${seconds % 60}`.padStart(2, '0')}`;
}
