import type { RaidPassData } from '../../../src/game/bosses/answers';
import { PICTURES } from '../../hosts/addresses';
import { createStore } from '../../world';
import { payFavorPoints } from '../../world/favor-points';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';

/** Favor points for a raid without keys. */
const PRICE = 10;

const pocket = createStore((_player: Player) => ({ hasPass: false }));

export const passRecord = (player: Player): RaidPassData => ({
  raid_pass_enabled: true,
  raid_pass_cost: PRICE,
  can_buy_pass: !pocket(player).hasPass,
  can_use_pass: pocket(player).hasPass,
  pass_title: 'Raid Pass',
  pass_desc: 'A raid without a single key. The locksmith knows nothing about it.',
  pass_image: `${PICTURES}inventory/gold_ticket.png`,
});

/** Nobody needs a second one before the first is used. */
export function buyPass(player: Player): { txn: boolean; msg?: string } {
  if (pocket(player).hasPass) return refusal('You have a pass already. Use it first.');
  const paid = payFavorPoints(player, PRICE);
  pocket(player).hasPass = paid.txn;
  return paid;
}

/** Good for one raid. */
export function usePass(player: Player): boolean {
  const { hasPass } = pocket(player);
  pocket(player).hasPass = false;
  return hasPass;
}
