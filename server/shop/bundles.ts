import type { BundlePurchase, BundleSale } from '../../src/game/shop/offers/answers';
import { answers, extendAnswers } from '../answers';
import { secondsLeftIn, WEEK } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { giveVanity, isWorn, VANITY, vanityOf } from '../world/wardrobe';

export const bundles = [
  extendAnswers({ 'load_offers_new/': ({ player }) => ({ reward_bundle_sale: sale(player) }) }),
  answers({ 'purchase_rb_sale_item/:bundle': ({ player }, id) => buy(player, Number(id)) }),
].flat();

const sale = (player: Player): BundleSale => ({
  name: 'Avatars',
  type: 1,
  time_left: secondsLeftIn(WEEK),
  reward_data: VANITY.flatMap((vanity) => {
    const { id: rb_id, cost, name, asset: image } = vanity;
    if (!cost) return [];
    const owns_item = vanityOf(player).includes(vanity);
    const is_equipped = isWorn(player, vanity);
    return [{ rb_id, cost, owns_item, is_equipped, rewards: [{ display_data: { name, image, owns_item } }] }];
  }),
});

function buy(player: Player, id: number): BundlePurchase {
  const avatar = VANITY.find((vanity) => vanity.cost && vanity.id === id);
  if (!avatar?.cost) return refusal("This avatar isn't for sale.");
  if (vanityOf(player).includes(avatar)) return refusal('You already own this avatar.');
  const paid = payFavorPoints(player, avatar.cost);
  if (!paid.txn) return paid;
  giveVanity(player, id);
  return { txn: true, generic_rewards_data: [{ name: avatar.name, image: avatar.asset }] };
}
