// Guild raids: actions of a guild's members in raids summon a boss of its own. Guilds compete for the most kills in a week.
import type {
  FactionRaidRankRow,
  FactionRaidReward,
  FactionRaids,
} from '../../../src/game/bosses/raids/guild-raids/answers';
import { answers } from '../../answers';
import { addToProfile } from '../../factions/records';
import type { World } from '../../world';
import { createPeriodStore, fromNow, HOUR, now, secondsLeftIn, WEEK } from '../../world/clock';
import { escapeHtml } from '../../world/escape-html';
import type { Guild } from '../../world/guilds';
import { armRecord, type ItemId } from '../../world/items';
import { announce } from '../../world/notices';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';
import { battlesIn, startBattle } from '../battle-store';
import { type Battle, isOpen } from '../battles';
import { attackOf, pictureOf, raidOfWeek } from '../bosses';
import { addRaidEvent } from '../raid-events';

/** Attacks and heals that summon the next guild boss. */
const ACTIONS_PER_BOSS = 20;
const PAGE_SIZE = 12;
const PREVIEW_ROWS = 3;
/** Rewards for each member, by the guild's rank. `last` is the lowest rank of a bracket. */
const BRACKETS: { last: number; range: string; items: ItemId[] }[] = [
  { last: 1, range: '1', items: ['icicle', 'snowball'] },
  { last: 3, range: '2 - 3', items: ['doorknob'] },
  { last: Number.POSITIVE_INFINITY, range: '4 and below', items: ['drum'] },
];

interface Race {
  /** Actions towards the next boss. */
  actions: number;
  /** Summoned bosses that wait until the current one is dead. */
  bank: number;
  kills: number;
  /** Kills in the week before. */
  killsBefore: number;
}
export const raidRaceOf = createPeriodStore(
  WEEK,
  (_guild: Guild, last?: Race): Race => ({
    actions: last?.actions ?? 0,
    bank: last?.bank ?? 0,
    kills: 0,
    killsBefore: last?.kills ?? 0,
  }),
);
interface Share {
  /** Kills of the player's guild since they joined it: this week, and the week before. */
  kills: number;
  killsBefore: number;
  isPaid: boolean;
}
const raidShareOf = createPeriodStore(
  WEEK,
  (_player: Player, last?: Share): Share => ({ kills: 0, killsBefore: last?.kills ?? 0, isPaid: false }),
);
/** Battles whose kill has been counted. `onAction` reports it once for every helper. */
const countedBattles = new WeakSet<Battle>();

/** Returns how many bosses a neighbour's guild kills in this many seconds. Each guild has its own pace. */
function neighbourKills({ neighbours }: World, { id, leader }: Guild, seconds: number): number {
  return neighbours.includes(leader) ? Math.floor(seconds / ((9 + ((id * 7) % 31)) * HOUR)) : 0;
}

function ranking(world: World, isOver = false): FactionRaidRankRow[] {
  const kills = (guild: Guild) =>
    isOver
      ? raidRaceOf(guild).killsBefore + neighbourKills(world, guild, WEEK)
      : raidRaceOf(guild).kills + neighbourKills(world, guild, now() % WEEK);
  return [...world.guilds.values()]
    .map((guild) => ({ f_id: guild.id, f_name: guild.name, f_image_url: guild.flag, kills: kills(guild) }))
    .sort((one, other) => other.kills - one.kills)
    .map((row, index) => ({ ...row, rank: index + 1 }));
}

const rowOf = (rows: FactionRaidRankRow[], guild?: Guild) => rows.find(({ f_id }) => f_id === guild?.id);
const bracketOf = (rank: number): number => BRACKETS.findIndex(({ last }) => rank <= last);

// --- the guild's own boss

const bossOf = (world: World, guild: Guild): Battle | undefined =>
  battlesIn(world).find((battle) => battle.guild === guild && isOpen(battle));

/** Starts the guild's next battle, unless one is still running. */
function summon(world: World, guild: Guild): void {
  const state = raidRaceOf(guild);
  if (!state.bank || bossOf(world, guild)) return;
  state.bank -= 1;
  startBattle(world, raidOfWeek(), undefined, 0, guild);
}

function countAction(guild: Guild): void {
  const state = raidRaceOf(guild);
  state.actions += 1;
  if (state.actions < ACTIONS_PER_BOSS) return;
  state.actions = 0;
  state.bank += 1;
}

function countKill(battle: Battle, guild: Guild): void {
  if (countedBattles.has(battle)) return;
  countedBattles.add(battle);
  raidRaceOf(guild).kills += 1;
  const message = `${escapeHtml(guild.name)} has killed ${battle.boss.name}!`;
  for (const member of guild.members) {
    raidShareOf(member).kills += 1;
    announce(member, { event_type_code: '80', event_data_array: { '%message%': message } });
  }
}

// --- answers to members

function progressOf(world: World, guild: Guild): FactionRaids['faction_raid_progress'] {
  const { actions, bank } = raidRaceOf(guild);
  return { actions, bank, summon_actions_threshold: ACTIONS_PER_BOSS, kills: rowOf(ranking(world), guild)?.kills ?? 0 };
}

function standingOf(world: World, guild: Guild) {
  const rank = Number(rowOf(ranking(world), guild)?.rank);
  const leaderboard_data = { rank, bracket: bracketOf(rank) + 1, curr_faction_row_data: { f_tag: guild.tag } };
  return { has_faction: true, leaderboard_data, faction_raid_progress: progressOf(world, guild) };
}

/** Returns the guild's reward for last week, if the player was a member for one of its kills. */
function rewardOf(world: World, player: Player): FactionRaids['user_data'] {
  const { rank, kills } = rowOf(ranking(world, true), player.guild) ?? {};
  const { killsBefore, isPaid } = raidShareOf(player);
  if (!kills || !killsBefore) return undefined;
  const bracket = bracketOf(Number(rank));
  return {
    can_collect: !isPaid,
    has_collected: isPaid,
    rank,
    reward_data: { bracket_id: bracket + 1, reward_info: { rewards: BRACKETS[bracket]?.items.map(reward) } },
  };
}

const reward = (id: ItemId): FactionRaidReward => {
  const { name, src: image, att, def } = armRecord(id);
  return { type: 'item', display_data: { name, image, att, def } };
};

addRaidEvent({
  onAction({ guild }, { kind, battle }) {
    if (kind !== 'kill') {
      if (guild) countAction(guild);
    } else if (battle.guild) countKill(battle, battle.guild);
  },
  list(player, world) {
    const { guild } = player;
    if (guild) summon(world, guild);
    const rows = ranking(world);
    const own = rowOf(rows, guild);
    const boss = raidOfWeek();
    const isWaiting = !guild || !bossOf(world, guild);
    return {
      faction_raids: {
        leaderboard_preview_data: [
          ...rows.slice(0, PREVIEW_ROWS).filter(({ kills }) => kills),
          ...(own ? [{ ...own, is_users_preview_row: true }] : []),
        ],
        leaderboard_update_disclaimer_lang: 'Always up to date.',
        ...(guild && { faction_raid_progress: progressOf(world, guild), user_data: rewardOf(world, player) }),
        ...(isWaiting && {
          locked_data: {
            boss_name: boss.name,
            boss_image: pictureOf(boss, true),
            boss_attack: attackOf(boss),
            ...(guild ? { no_boss: true } : { no_faction: true }),
          },
        }),
      },
    };
  },
  header: ({ guild }, { world }) => (guild ? { faction_raids: standingOf(world, guild) } : {}),
  result: ({ guild }, { world }) =>
    guild ? { faction_raids: { faction_raid_progress: progressOf(world, guild) } } : {},
});

addToProfile((guild, player) =>
  player.guild === guild
    ? {
        faction_raids: {
          event_info: `Guild Raid: ${raidOfWeek().name}`,
          event_end_info: `Ends ${fromNow(now() + secondsLeftIn(WEEK))}`,
        },
      }
    : {},
);

function pageWith(world: World, player: Player, number: number) {
  const rows = ranking(world);
  const page = Number.isInteger(number) && number > 0 ? number : 1;
  return {
    page,
    rows: rows.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE),
    has_more_pages: rows.length > page * PAGE_SIZE,
    curr_faction_row: rowOf(rows, player.guild),
  };
}

export const guildRaids = answers({
  get_faction_raids_leaderboard: ({ world, player }) => pageWith(world, player, 1),
  'get_faction_raids_leaderboard/:page': ({ world, player }, page) => pageWith(world, player, Number(page)),
  get_faction_raids_reward_info_modal: ({ world, player: { guild } }) => ({
    desc: 'Every member gets a reward at the end of the week.',
    faction_raid: guild ? standingOf(world, guild) : { has_faction: false },
    bracket_tiers: Object.fromEntries(
      BRACKETS.map(({ range, items }, index) => [index, { range, rewards: items.map(reward) }]),
    ),
  }),
  collect_faction_raid_reward: ({ world, player }) => {
    const { can_collect, rank } = rewardOf(world, player) ?? {};
    if (!can_collect) return refusal('Your guild has no reward to collect.');
    raidShareOf(player).isPaid = true;
    for (const item of BRACKETS[bracketOf(Number(rank))]?.items ?? []) player.gainItem(item);
    return { txn: true };
  },
});
