import { OrrinMobile } from '../../application';
import { formatShort, NARROW_LIMIT } from '../../application/formatting/number-formats';
import { type Numeric, numberIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import { showCount } from './flash';

/** Shows what the match pays: experience, the prize pool and loot chests. Each of them appears with its first value. */
export class RewardsBar {
  /** Experience for each place. Empty if the match pays none. */
  payouts: Record<string, Numeric> = {};
  /** Place whose payout was shown last. It is kept for dead players who return to watch. */
  shownPlace?: Numeric;

  constructor(private readonly match: ZEPView) {}

  /** Shows the payout for a place. Places beyond the table earn as much as its last one. */
  showPayout(place = this.shownPlace ?? Object.keys(this.payouts).length): void {
    const { payouts, match } = this;
    const last = Object.values(payouts).at(-1);
    if (last === undefined) return;
    this.shownPlace = place;
    this.reveal('#br_game_xp_payout');
    const [least, most, now] = [last, payouts[1], payouts[numberIn(place)] ?? last].map(numberIn) as Payouts;
    for (const [name, amount] of Object.entries({ min: least, max: most, now })) {
      const text = `${formatShort(amount, NARROW_LIMIT)} ${match.getText('battle_royale_game.xp')}`;
      match.$(`#br_xp_payout_${name}`).text(text);
    }
    const percent = most > least ? Math.floor((100 * (now - least)) / (most - least)) : 0;
    match.$('.br-xp-payout-progress-bar-inner').width(`${percent}%`);
  }

  showPrizePool(pool: Numeric | undefined): void {
    if (numberIn(pool) <= 0) return;
    this.match.$('#br_prize_pool_amount').text(OrrinMobile.commaSplitNumber(Math.round(numberIn(pool))));
    this.reveal('#br_game_prize_pool');
  }

  showLootChests(count: Numeric): void {
    if (numberIn(count) > 0) this.reveal('#br_game_lootchests');
    showCount(this.match.$('#br_lootchest_count'), this.match.$('#br_added_lootchest_flash'), count);
  }

  private reveal(box: string): void {
    this.match.$(`.br-game-rewards-bar, ${box}`).removeClass('hide');
  }
}
type Payouts = [least: number, most: number, now: number];
