import type { Chest, ChestList, OpenedChest, Opening, Upgrade } from '../../src/game/loot/chests/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore } from '../world';
import { DAY, now, secondsLeftIn } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { table } from '../world/table';
import { drawTreasure, POSSIBLE_FINDS } from './treasures';

export const NAME = 'Longship Chest';
export const PICTURE = `${PICTURES}loot/locked_chest.png`;
const UPGRADE_PRICE = 5;
/** An ordinary chest contains an upgraded one if the number of opened chests is a multiple of this. */
const BONUS_CHEST_INTERVAL = 25;
/** Number of opened chests that the history keeps. */
const MAX_HISTORY = 20;

/** Kinds of chests by id. */
const KINDS = table({
  1: { key: 'longship', cards: 3, contents: ['Three finds:', ...POSSIBLE_FINDS] },
  2: { key: 'longship_up', cards: 5, contents: ['Five finds, one of them rare:', ...POSSIBLE_FINDS] },
});
type Level = keyof typeof KINDS;

interface ChestStore {
  /** Number of the player's chests that are upgraded. */
  upgraded: number;
  opened: number;
  /** Opened chests, latest first. */
  history: OpenedChest[];
}
const chestStoreOf = createStore((_player: Player): ChestStore => ({ upgraded: 0, opened: 0, history: [] }));

export const chests = answers({
  view_loot_chest_list: ({ player }) => list(player),
  'open_loot_chest/:chest': ({ player }, id) => (hasChest(player, id) ? open(player, id) : NO_CHEST),
  'upgrade_loot_chest/:chest': ({ player }, id): Upgrade => {
    if (id !== '1' || !hasChest(player, id)) return { result: NO_CHEST };
    const result = payFavorPoints(player, UPGRADE_PRICE);
    if (!result.txn) return { result };
    chestStoreOf(player).upgraded += 1;
    return { result, data: { name: NAME, img: PICTURE, upgraded: 2, is_upgradeable: 1 } };
  },
});

const NO_CHEST = refusal("You don't have this chest.");

const countOf = (player: Player, level: Level): number => {
  const { upgraded } = chestStoreOf(player);
  return level === 2 ? upgraded : player.lootChests - upgraded;
};

const hasChest = (player: Player, id: string): id is `${Level}` =>
  id in KINDS && countOf(player, Number(id) as Level) > 0;

function open(player: Player, id: `${Level}`): Opening {
  const level = Number(id) as Level;
  const store = chestStoreOf(player);
  const chest = { chest_name: NAME, chest_level: level, is_upgradeable: 1 };
  store.opened += 1;
  if (level === 1 && store.opened % BONUS_CHEST_INTERVAL === 0) {
    store.upgraded += 1;
    return { ...chest, chest_result: { special_payout: { data: { name: NAME, img: PICTURE } } } };
  }
  player.lootChests -= 1;
  if (level === 2) store.upgraded -= 1;
  const rewards = Array.from({ length: KINDS[level].cards }, (_, card) =>
    // The first card of an upgraded chest is always rare or better.
    drawTreasure(player, (_, rarity) => level === 1 || card > 0 || !['common', 'uncommon'].includes(rarity)),
  );
  store.history.unshift({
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
  store.history.splice(MAX_HISTORY);
  return { ...chest, chest_result: { rewards } };
}

function list(player: Player): ChestList {
  const levels = ([1, 2] as const).filter((level) => countOf(player, level) > 0);
  return {
    chests: Object.fromEntries(levels.map((level) => [KINDS[level].key, record(player, level)])),
    total_count: player.lootChests,
    time_to_next_day: secondsLeftIn(DAY),
    chest_history: chestStoreOf(player).history,
  };
}

const record = (player: Player, level: Level): Chest => ({
  image: PICTURE,
  name: NAME,
  count: countOf(player, level),
  up_cost: UPGRADE_PRICE,
  is_upgradeable: 1,
  rewards: KINDS[level].contents,
  crate: { data: { _id: level } },
});
