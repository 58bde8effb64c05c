// The raid shop, and the tokens that players earn in raids and pay with.
import type { RaidShop, RaidShopOffer } from '../../../src/game/bosses/raids/shop/answers';
import { answers } from '../../answers';
import { PICTURES } from '../../hosts/addresses';
import { createPeriodStore, HOUR, now, secondsLeftIn, WEEK } from '../../world/clock';
import { payFavorPoints } from '../../world/favor-points';
import { armRecord, type ItemId } from '../../world/items';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';
import { addRaidEvent } from '../raid-events';

/** Three items on each shelf. The next shelf opens with a purchase from the one before. */
const SHELVES: [item: ItemId, cost: number][][] = [
  [
    ['helm', 10],
    ['flail', 14],
    ['bracers', 18],
  ],
  [
    ['drum', 30],
    ['paw', 30],
    ['purse', 36],
  ],
  [
    ['snowball', 60],
    ['doorknob', 75],
    ['spark', 90],
  ],
];
const RARITIES = ['uncommon', 'rare', 'epic'];
/** Boosts that double the tokens for some hours. Their cost is in favor points. */
const BOOSTS = [
  { hours: 1, cost: 2, name: 'Golden Hour' },
  { hours: 4, cost: 6, name: 'Golden Evening' },
  { hours: 24, cost: 15, name: 'Golden Day' },
];
/** Every 20 actions bring 5 extra tokens. */
const BONUS = { actions: 20, tokens: 5 };

interface Purse {
  tokens: number;
  actions: number;
  /** Tokens earned since the last result of an action. A combined attack and heal earns tokens for both. */
  unreported: number;
  /** When the boost ends, in seconds since 1970. */
  boostEndsAt: number;
  /** Number of open shelves. */
  shelves: number;
  greeted: boolean;
}
/** Tokens are lost at the end of the week. A bought boost goes on. */
const purseOf = createPeriodStore(
  WEEK,
  (_player: Player, last?: Purse): Purse => ({
    tokens: 0,
    actions: 0,
    unreported: 0,
    boostEndsAt: last?.boostEndsAt ?? 0,
    shelves: 1,
    greeted: false,
  }),
);

const boostLeft = (player: Player): number => Math.max(0, purseOf(player).boostEndsAt - now());

function progress(player: Player) {
  const done = purseOf(player).actions % BONUS.actions;
  const prog_perc = (100 * done) / BONUS.actions;
  return { token_prog: done, prog_max: BONUS.actions, prog_perc, token_boost: boostLeft(player) };
}

function shopFor(player: Player): RaidShop {
  const { tokens, shelves } = purseOf(player);
  const boosts = BOOSTS.map(
    ({ name, cost }, index): RaidShopOffer => ({
      offer_id: index + 1,
      offer_type: 'boost',
      cost,
      can_buy: true,
      item: { title: name, image: `${PICTURES}inventory/gold_hourglass.png` },
    }),
  );
  const tiers = SHELVES.map((shelf, tier) => ({
    tier: tier + 1,
    offers: shelf.map(([id, cost], index): RaidShopOffer => {
      const { name: title, src: image, att, def } = armRecord(id);
      return {
        offer_id: tier * shelf.length + index + 1,
        offer_type: 'item',
        cost,
        can_buy: tier < shelves,
        rarity: RARITIES[tier],
        item: { title, image, att, def },
      };
    }),
  }));
  return {
    time_rem: secondsLeftIn(WEEK),
    tokens,
    banner_bg: `${PICTURES}banners/gold_chest.png`,
    boost_time: boostLeft(player),
    boost_tiers: [{ tier: 1, offers: boosts }],
    tiers,
  };
}

addRaidEvent({
  onAction(player, { kind }) {
    if (kind === 'kill') return;
    const purse = purseOf(player);
    purse.actions += 1;
    const bonus = purse.actions % BONUS.actions === 0 ? BONUS.tokens : 0;
    const tokens = (1 + bonus) * (boostLeft(player) ? 2 : 1);
    purse.tokens += tokens;
    purse.unreported += tokens;
  },
  list(player) {
    const purse = purseOf(player);
    const raid_intro = { enabled: !purse.greeted, key: 'raid_shop' as const };
    purse.greeted = true;
    return { raid_shop: shopFor(player), raid_intro };
  },
  header: (player) => ({ raid_shop: progress(player) }),
  result(player) {
    const purse = purseOf(player);
    const tokens = purse.unreported;
    purse.unreported = 0;
    return { raid_shop: { ...progress(player), tokens } };
  },
});

export const raidShop = answers({
  'raid_shop_purchase/:type/:offer': ({ player }, type, id) => {
    const reason = type === 'boost' ? buyBoost(player, Number(id)) : buyItem(player, Number(id));
    return reason ? refusal(reason) : { raid_shop: shopFor(player) };
  },
});

const GONE = 'This offer is no longer available.';

function buyBoost(player: Player, id: number): string | undefined {
  const boost = BOOSTS[id - 1];
  if (!boost) return GONE;
  const { txn, msg } = payFavorPoints(player, boost.cost);
  if (!txn) return msg;
  purseOf(player).boostEndsAt = now() + boostLeft(player) + boost.hours * HOUR;
  return undefined;
}

function buyItem(player: Player, id: number): string | undefined {
  const shelf = SHELVES.findIndex((_, tier) => id > tier * 3 && id <= (tier + 1) * 3);
  const [item, cost] = SHELVES[shelf]?.[(id - 1) % 3] ?? [];
  const purse = purseOf(player);
  if (!item || !cost) return GONE;
  if (shelf >= purse.shelves) return 'Buy an item from the row above first.';
  if (cost > purse.tokens) return `You need ${cost} Raid Tokens for that.`;
  purse.tokens -= cost;
  purse.shelves = Math.max(purse.shelves, shelf + 2);
  player.gainItem(item);
  return undefined;
}
