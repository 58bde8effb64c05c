import type { Chest, ChestList, OpenedChest, Opening, Upgrade } from '../../src/game/loot/chests/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore } from '../world';
import { DAY, now, secondsLeftIn } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { table } from '../world/table';
import { find, HOPES } from './treasures';

export const NAME = 'Longship Chest';
export const PICTURE = `${PICTURES}loot/locked_chest.png`;
const UPGRADE_PRICE = 5;
/** Every so many chests one holds itself, upgraded. */
const WONDER = 25;
/** More of the past isn't kept. */
const REMEMBERED = 20;

/** By id. */
const KINDS = table({
  1: { key: 'longship', cards: 3, hopes: ['Three finds:', ...HOPES] },
  2: { key: 'longship_up', cards: 5, hopes: ['Five finds, one of them rare:', ...HOPES] },
});
type Level = keyof typeof KINDS;

interface Hoard {
  /** Of the player's chests, so many are upgraded. */
  upgraded: number;
  opened: number;
  /** The latest first. */
  past: OpenedChest[];
}
const hoardOf = createStore((_player: Player): Hoard => ({ upgraded: 0, opened: 0, past: [] }));

export const chests = answers({
  view_loot_chest_list: ({ player }) => list(player),
  'open_loot_chest/:chest': ({ player }, id) => (hasChest(player, id) ? open(player, id) : NONE),
  'upgrade_loot_chest/:chest': ({ player }, id): Upgrade => {
    if (id !== '1' || !hasChest(player, id)) return { result: NONE };
    const result = payFavorPoints(player, UPGRADE_PRICE);
    if (!result.txn) return { result };
    hoardOf(player).upgraded += 1;
    return { result, data: { name: NAME, img: PICTURE, upgraded: 2, is_upgradeable: 1 } };
  },
});

const NONE = refusal('You have no such chest.');

const countOf = (player: Player, level: Level): number => {
  const { upgraded } = hoardOf(player);
  return level === 2 ? upgraded : player.lootChests - upgraded;
};

const hasChest = (player: Player, id: string): id is `${Level}` =>
  id in KINDS && countOf(player, Number(id) as Level) > 0;

function open(player: Player, id: `${Level}`): Opening {
  const level = Number(id) as Level;
  const hoard = hoardOf(player);
  const chest = { chest_name: NAME, chest_level: level, is_upgradeable: 1 };
  hoard.opened += 1;
  if (level === 1 && hoard.opened % WONDER === 0) {
    hoard.upgraded += 1;
    return { ...chest, chest_result: { special_payout: { data: { name: NAME, img: PICTURE } } } };
  }
  player.lootChests -= 1;
  if (level === 2) hoard.upgraded -= 1;
  const rewards = Array.from({ length: KINDS[level].cards }, (_, card) =>
    // The first card of an upgraded chest is worth the price.
    find(player, (_, rarity) => level === 1 || card > 0 || !['common', 'uncommon'].includes(rarity)),
  );
  hoard.past.unshift({
    img: PICTURE,
    name: NAME,
    level,
    is_upgradeable: 1,
    open_ts: new Date(now() * 1000).toLocaleDateString('en', { month: 'short', day: 'numeric', timeZone: 'UTC' }),
    rewards: rewards.map(({ data: { name, image, quantity, attack, defense } }) => ({
      img: image,
      name,
      quantity,
      atk: attack,
      def: defense,
    })),
  });
  hoard.past.splice(REMEMBERED);
  return { ...chest, chest_result: { rewards } };
}

function list(player: Player): ChestList {
  const levels = ([1, 2] as const).filter((level) => countOf(player, level) > 0);
  return {
    chests: Object.fromEntries(levels.map((level) => [KINDS[level].key, record(player, level)])),
    total_count: player.lootChests,
    time_to_next_day: secondsLeftIn(DAY),
    chest_history: hoardOf(player).past,
  };
}

const record = (player: Player, level: Level): Chest => ({
  image: PICTURE,
  name: NAME,
  count: countOf(player, level),
  up_cost: UPGRADE_PRICE,
  is_upgradeable: 1,
  rewards: KINDS[level].hopes,
  crate: { data: { _id: level } },
});
