import type { RaidPassData } from '../../../src/game/bosses/answers';
import { PICTURES } from '../../hosts/addresses';
import { createStore } from '../../world';
import { payFavorPoints } from '../../world/favor-points';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';

/** Favor points for a raid pass, which replaces the keys. */
const PRICE = 10;

const passStore = createStore((_player: Player) => ({ hasPass: false }));

export const passRecord = (player: Player): RaidPassData => ({
  raid_pass_enabled: true,
  raid_pass_cost: PRICE,
  can_buy_pass: !passStore(player).hasPass,
  can_use_pass: passStore(player).hasPass,
  pass_title: 'Raid Pass',
  pass_desc: "Opens a raid without any keys. Don't tell the locksmith!",
  pass_image: `${PICTURES}inventory/gold_ticket.png`,
});

/** Buys a raid pass. Players can only have one at a time. */
export function buyPass(player: Player): { txn: boolean; msg?: string } {
  if (passStore(player).hasPass) return refusal('You already have a pass. Use it first.');
  const paid = payFavorPoints(player, PRICE);
  passStore(player).hasPass = paid.txn;
  return paid;
}

/** Uses up the player's raid pass. Returns false if they have none. */
export function usePass(player: Player): boolean {
  const { hasPass } = passStore(player);
  passStore(player).hasPass = false;
  return hasPass;
}
