import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { chooseAmount, type Pace } from '../../shell';
import { isEmpty, type Numeric } from '../../views/server-values';
import type { LobbyData } from '../answers';

/** Speeds up while the button is held, since there may be hundreds of amounts. */
const PACE: Pace = (times) => (times < 2 ? 250 : times < 11 ? 50 : 5);

const IDS = {
  less: 'br_stamina_buy_in_decrease',
  value: 'br_stamina_buy_in_amount',
  more: 'br_stamina_buy_in_increase',
};

/** The stamina that the player pays for a match. It determines the experience for each place. */
export class BuyIn {
  /** In ascending order. */
  readonly all_stamina_buy_in_amounts: string[];
  stamina_buy_in_index: number;

  /** Starts with the first of the `wanted` amounts that isn't empty. */
  constructor(
    private readonly all_xp_payouts_by_rank: NonNullable<LobbyData['all_xp_payouts_by_rank']>,
    ...wanted: (Numeric | null | undefined)[]
  ) {
    this.all_stamina_buy_in_amounts = Object.keys(all_xp_payouts_by_rank).sort((one, other) => +one - +other);
    const chosen = wanted.find((amount) => !isEmpty(amount));
    this.stamina_buy_in_index = Math.max(0, this.all_stamina_buy_in_amounts.indexOf(String(chosen)));
  }

  get amount(): string {
    return this.all_stamina_buy_in_amounts[this.stamina_buy_in_index] ?? '0';
  }

  /** Experience for each place. */
  get payouts(): Record<string, Numeric> {
    return this.all_xp_payouts_by_rank[this.amount] ?? {};
  }

  /** Draws the chooser. After joining, the amount can't be changed. */
  draw(place: JQuery, payout: JQuery, isJoined?: boolean): void {
    const { all_stamina_buy_in_amounts: amounts, stamina_buy_in_index: value } = this;
    const show = () => payout.text(`+${this.payouts[1] ?? 0} ${ZEPLanguage.fetch('battle_royale.xp')}`);
    chooseAmount(place, {
      value,
      min: isJoined ? value : 0,
      max: isJoined ? value : amounts.length - 1,
      text(index) {
        const stamina = OrrinMobile.formatNumber(amounts[index], { truncate: false, comma_split: true });
        return `${stamina} ${ZEPLanguage.fetch('battle_royale.stamina')}`;
      },
      onChange: (index) => {
        this.stamina_buy_in_index = index;
        show();
      },
      pace: PACE,
      ids: IDS,
    });
    show();
  }
}
