import type { BundlePurchase, BundleSale } from '../../src/game/shop/offers/answers';
import { adds, answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { keep } from '../world';
import { until, WEEK } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';

/** They change how a player looks, and nothing else. */
const AVATARS = [
  { rb_id: 'elf', cost: 25, name: 'Stranger from Afar', picture: 'woman_elf_face' },
  { rb_id: 'dwarf', cost: 25, name: 'Uncle Below', picture: 'dwarf_face' },
  { rb_id: 'barbarian', cost: 40, name: 'Winter Guest', picture: 'barbarian' },
];
const owned = keep((_player: Player) => new Set<string>());
const pictureOf = (name: string): string => `${PICTURES}people/${name}.png`;

export const bundles = [
  adds({ 'load_offers_new/': ({ player }) => ({ reward_bundle_sale: sale(player) }) }),
  answers({ 'purchase_rb_sale_item/:bundle': ({ player }, id) => buy(player, id) }),
].flat();

const sale = (player: Player): BundleSale => ({
  name: 'Avatars',
  type: 1,
  time_left: until(WEEK),
  reward_data: AVATARS.map(({ rb_id, cost, name, picture }) => {
    const owns_item = owned(player).has(rb_id);
    return { rb_id, cost, owns_item, rewards: [{ display_data: { name, image: pictureOf(picture), owns_item } }] };
  }),
});

function buy(player: Player, id: string): BundlePurchase {
  const avatar = AVATARS.find(({ rb_id }) => rb_id === id);
  if (!avatar) return { txn: false, msg: 'Nobody sells that face.' };
  if (owned(player).has(id)) return { txn: false, msg: 'You have that face already.' };
  const paid = payFavorPoints(player, avatar.cost);
  if (!paid.txn) return paid;
  owned(player).add(id);
  return { txn: true, generic_rewards_data: [{ name: avatar.name, image: pictureOf(avatar.picture) }] };
}
