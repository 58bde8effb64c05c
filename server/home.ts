import type { HomeAnswer } from '../src/game/application/answers';
import type { SocialIncentive } from '../src/game/shell/home/answers';
import type { CarouselData } from '../src/game/shell/home/carousels/answers';
import { answers } from './answers';
import { journal, progressIn, timesDone } from './quests/rules';
import { keep } from './world';
import { ITEMS, type Item, type ItemId } from './world/items';
import type { Player } from './world/player';

const HOUR = 3600;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;
const SEASON = 4 * WEEK;

const ARENA_FROM = 5;
/** Experience that a tier of the battle pass takes. */
const TIER = 100;
/** Favor points for the first visit to the game's page on a network. */
const SOCIAL_REWARD = 5;

const now = (): number => Math.floor(Date.now() / 1000);
/** Seconds until a time that comes round again and again. */
const until = (period: number): number => period - (now() % period);

/** The first two hours of every six. */
const blitz = () => ({ is_active: until(6 * HOUR) > 4 * HOUR, time: until(6 * HOUR) - 4 * HOUR });
const raid = () => ({ raid_id: Math.floor(now() / WEEK), time: until(WEEK) });

const NETWORKS = ['instagram', 'facebook', 'youtube', 'twitter'];
/** The networks on which the player has been rewarded. */
const visited = keep((_player: Player) => new Set<string>());

export const home = answers({
  'load_home_new/': ({ player }) => ({
    chat: { room: 'world' },
    stats: stats(player),
    location: location(player),
    bosses_badge: '1',
    raid_active: true,
    blitz: { is_active: blitz().is_active, time_left: blitz().time },
    // Every other day.
    battle_arena: {
      is_active: until(2 * DAY) > DAY,
      locked: player.level < ARENA_FROM,
      min_lvl: ARENA_FROM,
      ts: until(DAY),
    },
    battle_royale_enabled: true,
    battle_pass: battlePass(player),
    calendar: { monthly: { time_left: until(SEASON), has_shots: false, next_shot: until(3 * HOUR) } },
    lottery: {
      // It grows by a point a minute.
      current_jackpot: 500 + Math.floor((4 * HOUR - until(4 * HOUR)) / 60),
      estimated_next_draw_in: until(4 * HOUR),
    },
    social_incentive: socialPages(player),
  }),

  'get_carousel_data/': (): CarouselData => ({
    promo: [
      { class_id: `home_raid_banner_${raid().raid_id}`, order: 5 },
      ...(blitz().is_active ? [{ class_id: 'home_bounty_blitz_banner', order: 12 }] : []),
      { class_id: 'battle_pass_banner', order: 20 },
    ],
    raid: raid(),
    blitz: blitz(),
    battle_pass: { time: until(SEASON), custom: { event_info: SEASON_NAME } },
  }),

  'redeem_social_reward/:network': ({ player }, network) => {
    const isFirst = NETWORKS.includes(network) && !visited(player).has(network);
    visited(player).add(network);
    if (isFirst) player.favorPoints += SOCIAL_REWARD;
    return {
      social_incentive: socialPages(player),
      redeem_result: { result: isFirst, rewards: { fp: SOCIAL_REWARD } },
    };
  },

  // The tutorial ends without gifts yet.
  get_npp_rewards: () => ({}),
});

const SEASON_NAME = 'The Long Night';

function location(player: Player): HomeAnswer['location'] {
  const { place } = journal(player);
  const done = place.quests.filter((quest) => timesDone(player, quest) >= place.times);
  return {
    loc_name: place.name,
    loc_cnt: place.quests.length,
    loc_complete: done.length,
    loc_prog: progressIn(player, place),
  };
}

/** Without land, fights and a clan there is no more to count. */
function stats({ attack, defence, items }: Player): HomeAnswer['stats'] {
  const carried = (Object.keys(items) as ItemId[]).map((id) => ({ ...ITEMS[id], count: items[id] ?? 0 }));
  const sum = (value: (item: Item) => number) => carried.reduce((all, item) => all + item.count * value(item), 0);
  return {
    income: 0,
    upkeep: 0,
    hired_generals: 0,
    max_hired: 5,
    friend_generals: 0,
    max_friend: 5,
    total_attack: attack + sum((item) => item.attack),
    total_defense: defence + sum((item) => item.defence),
    rival_count: 0,
    battle_wins: 0,
    battle_kills: 0,
    inv_weapons: sum((item) => Number(item.attack > item.defence)),
    inv_armour: sum((item) => Number(item.attack <= item.defence)),
  };
}

/** It rewards all experience that the player has ever gathered. */
function battlePass({ level, experience }: Player): HomeAnswer['battle_pass'] {
  const gathered = 5 * level * (level - 1) + experience;
  const curr_tier = Math.floor(gathered / TIER);
  return {
    is_active: true,
    name: 'Battle Pass',
    event_info: SEASON_NAME,
    end_ts: now() + until(SEASON),
    time_remaining: `${Math.ceil(until(SEASON) / DAY)} days`,
    user_progress: {
      curr_tier,
      next_tier: curr_tier + 1,
      curr_xp_to_tier: gathered % TIER,
      total_xp_to_tier: TIER,
      curr_tier_xp_progress_percent: gathered % TIER,
    },
  };
}

const socialPages = (player: Player): SocialIncentive =>
  Object.fromEntries(
    NETWORKS.map((network) => [network, { redeemed: visited(player).has(network), rewards: { fp: SOCIAL_REWARD } }]),
  );
