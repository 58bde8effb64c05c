import { addLayer } from '../../../application';
import { type Numeric, numberIn } from '../../../views/server-values';
import type { ZEPView } from '../../../views/zep-view';
import type { BattleRoyalePlayer } from '../protocol';
import { tickDown } from '../tick-down';

/** Boosts for sale, each with the data of its purchase panel. */
const BOOSTS = {
  medkit: {
    full: 'battle_royale_medkit_panel.medkit_full_desc',
    look: { icon: 'icon-medkit', colour: 'text-moss' },
    count: 'medKitsPurchased',
    most: 'medkitPurchaseCap',
    ids: { count: 'br_medkit_purchased_count', most: 'br_medkit_max_purchase_count' },
  },
  vitality: {
    full: 'battle_royale_vitality_panel.vitality_full_desc',
    look: { icon: 'icon-boosts', colour: 'text-frost' },
    count: 'vitalityBoost',
    most: 'vitalityCap',
    ids: { count: 'br_vitality_boost_count', most: 'br_vitality_max_count' },
  },
} as const;
type Boost = keyof typeof BOOSTS;

/** States of `evading` in which the player can't run away. */
const EVADING = 1;
const COOLDOWN = 2;

/** The panel over the player's items. It sells a boost, or lets the player run away. */
export class MatchPanel {
  /** Countdown of running away, with the state that it was started for. */
  private countdown?: { state: number; end(): void };

  constructor(private readonly match: ZEPView) {}

  /** Updates the open panel. It closes when the player has reached the limit of a boost, or is dead. */
  update(player: BattleRoyalePlayer): void {
    this.updateRunaway(player);
    this.updatePurchase(player);
    if (numberIn(player.health) <= 0) this.close();
  }

  close(): void {
    this.el.addClass('translate-y-200').prop('inert', true);
    this.stopCountdown();
  }

  private open(markup: string, act: () => void): void {
    this.stopCountdown();
    // The panel covers the log, so it needs one of its own.
    this.el.html(markup).append('<p class="br-log"></p>').removeClass('translate-y-200').prop('inert', false);
    // A tap beside the button closes the panel.
    this.el.children('.button').on('click', (tap) => {
      tap.stopPropagation();
      act();
    });
    addLayer(this.match, { el: this.el[0], close: () => this.close() });
  }

  private get el(): JQuery {
    return this.match.$('#br_slide_up_panel_content');
  }

  // --- boosts

  openPurchase(boost: Boost, player: BattleRoyalePlayer, price: Numeric | undefined, buy: () => void): void {
    const { full, look, ids, ...fields } = BOOSTS[boost];
    const [count, most] = [numberIn(player[fields.count]), numberIn(player[fields.most])];
    const full_desc = this.match.getText(full);
    const vars = { ...look, boost, ids, count, most, price, full_desc, is_full: count >= most };
    this.open(this.match.markup('battle_royale_boost_panel_template', `battle_royale_${boost}_panel`, vars), buy);
  }

  private updatePurchase(player: BattleRoyalePlayer): void {
    for (const { ids, ...fields } of Object.values(BOOSTS)) {
      const shown = this.match.$(`#${ids.count}`);
      const [count, most] = [numberIn(player[fields.count]), numberIn(player[fields.most])];
      this.match.$(`#${ids.most}`).text(most);
      if (!shown.length || numberIn(shown.text()) === count) continue;
      shown.text(count);
      if (count >= most) this.close();
    }
  }

  // --- running away

  openRunaway(player: BattleRoyalePlayer, price: Numeric | undefined, run: () => void): void {
    const vars = { vehicle: player.inventory.currentVehicle, price };
    this.open(this.match.markup('battle_royale_runaway_panel_template', 'battle_royale_runaway_panel', vars), run);
    this.updateRunaway(player);
  }

  private updateRunaway({ inventory }: BattleRoyalePlayer): void {
    const { match } = this;
    const now = numberIn(inventory?.evading?.state);
    const isOpen = !this.el.prop('inert') && match.$('#br_runaway_timer').length > 0;
    if (!isOpen || ![EVADING, COOLDOWN].includes(now)) return;
    match.$('#br_game_init_runaway').addClass('disabled');
    if (this.countdown?.state === now) return;
    this.stopCountdown();
    if (now === COOLDOWN) match.$('#br_runaway_desc').text(match.getText('battle_royale_runaway_panel.cooldown'));
    match.$('#br_runaway_seconds').toggleClass('hide', now === COOLDOWN);
    match.$('#br_runaway_desc + .icon-time').toggleClass('hide', now !== COOLDOWN);
    const end = tickDown(numberIn(inventory.evading.timeRemaining), (left) => {
      match.$('#br_runaway_timer').text(now === EVADING ? Math.max(0, Math.ceil(left / 1000)) : formatMinutes(left));
      if (left <= 0 && now === COOLDOWN) this.close();
    });
    this.countdown = { state: now, end };
  }

  stopCountdown(): void {
    this.countdown?.end();
    this.countdown = undefined;
  }
}

function formatMinutes(left: number): string {
  const seconds = Math.max(0, Math.floor(left / 1000));
  return `${Math.floor(seconds / 60)}:${`${seconds % 60}`.padStart(2, '0')}`;
}
