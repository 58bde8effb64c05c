// Counts the raid bosses that all players kill in a week, and rewards those who have helped.
import type { RaidTotalizer } from '../../../src/game/bosses/raids/totalizer/answers';
import { answers } from '../../answers';
import { PICTURES } from '../../hosts/addresses';
import { createStore, type World } from '../../world';
import { fromNow, HOUR, now, thisWeek, WEEK } from '../../world/clock';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';
import { addRaidEvent } from '../raid-events';

const GOALS = [50, 100];
/** Seconds between two kills by all other players, whom the server only simulates. */
const SECONDS_PER_KILL = 1.1 * HOUR;
const SKILL_POINTS = 3;

/** Weeks whose reward the player has earned by helping to kill a raid boss, but not collected yet. */
const unpaidWeeks = createStore((_player: Player) => new Set<number>());
const killed = createStore((_world: World) => new Map<number, number>());

function countKill(world: World): void {
  const kills = killed(world);
  kills.set(thisWeek(), (kills.get(thisWeek()) ?? 0) + 1);
}

const killsIn = (world: World, week: number): number => {
  const seconds = Math.min(now(), (week + 1) * WEEK) - week * WEEK;
  return Math.floor(seconds / SECONDS_PER_KILL) + (killed(world).get(week) ?? 0);
};

const reachedIn = (world: World, week: number): number[] => GOALS.filter((goal) => killsIn(world, week) >= goal);

/** Returns the checkpoints of past weeks that the player can collect a reward for. */
const unpaidCheckpoints = (player: Player, world: World): number[] =>
  [...unpaidWeeks(player)].filter((week) => week < thisWeek()).flatMap((week) => reachedIn(world, week));

function totalsOf(world: World): RaidTotalizer {
  const week = thisWeek();
  const kills = killsIn(world, week);
  const [middle, all] = GOALS as [number, number];
  return {
    lang: {
      title: 'Raid Totalizer',
      progress: 'Progress',
      past_check: 'Past Checkpoints',
      raids_completed: 'raid bosses killed by all players',
      left_text: 'Start',
      mid_text: 'Halfway',
      right_text: 'Goal',
      count_text: 'raid bosses',
      empty_checkpoints: 'No checkpoint was reached last week.',
      empty_checkpoints_over: 'No checkpoint was reached.',
    },
    kills,
    bar_width: Math.min(100, (100 * kills) / all),
    is_multi_goal: true,
    dots: { mid: kills >= middle, right: kills >= all },
    bar_numbers: { left: 0, mid: middle, right: all },
    past_checkpoints: reachedIn(world, week - 1).map((qty) => ({
      qty,
      time: fromNow(week * WEEK),
      reward_title: `${SKILL_POINTS} skill points`,
    })),
  };
}

addRaidEvent({
  onAction(player, { kind, battle }) {
    if (kind !== 'kill') return;
    unpaidWeeks(player).add(thisWeek());
    if (player === battle.owner) countKill(battle.world);
  },
  list(player, world) {
    const totalizer = totalsOf(world);
    return unpaidCheckpoints(player, world).length
      ? { totalizer, event_reward: { is_totalizer_reward: true, can_collect: true } }
      : { totalizer };
  },
});

export const raidTotals = answers({
  'collect_raid_event/': ({ player, world }) => {
    const completed_checkpoints = unpaidCheckpoints(player, world).length;
    if (!completed_checkpoints) return refusal("There's nothing left to collect.");
    for (const week of unpaidWeeks(player)) if (week < thisWeek()) unpaidWeeks(player).delete(week);
    const qty = completed_checkpoints * SKILL_POINTS;
    player.skillPoints += qty;
    const other_rewards = [{ img: `${PICTURES}inventory/gold_laurel_crown.png`, qty, name: 'Skill Points' }];
    return { completed_checkpoints, collect: [{ rewards: [{ other_rewards }] }] };
  },
});
