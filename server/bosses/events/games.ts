// Raid games: players choose one of five teams, which then race for the most actions in raids.
import type { RaidGamesData, RaidGamesReward, RaidGamesTeam } from '../../../src/game/bosses/raids/games/answers';
import { answers, extendAnswers } from '../../answers';
import { createStore, type World } from '../../world';
import { createPeriodStore, DAY, MINUTE, now, thisWeek, WEEK } from '../../world/clock';
import { armRecord, type ItemId } from '../../world/items';
import type { Player } from '../../world/player';
import { addRaidEvent } from '../raid-events';

/** `pace` is the minutes between two actions of a team's neighbours. */
const TEAMS = [
  { name: 'The Early Tide', pace: 3 },
  { name: 'Sons of Somebody', pace: 4 },
  { name: 'Red Sails', pace: 5 },
  { name: 'The Paid Ones', pace: 6 },
  { name: 'Moss and Bones', pace: 8 },
];
const CHOOSING_SECONDS = 2 * DAY;
const MAX_SWITCHES = 1;
const CHECKPOINTS = [50, 120, 250, 500, 900, 1400, 2000, 3000];
const CHECKPOINT_ITEMS: ItemId[] = ['knife', 'goat', 'cloak', 'feather', 'ring', 'flail', 'drum', 'doorknob'];
/** Favor points and skill points for each checkpoint whose reward wasn't collected in time. */
const LATE_REWARD = { fp: 1, sp: 1 };

interface Participation {
  week: number;
  team?: number;
  switches: number;
  collected: number;
  /** The record of the player's previous week in the games. */
  last?: Participation;
}
const participationOf = createPeriodStore(
  WEEK,
  (_player: Player, last?: Participation): Participation => ({
    week: thisWeek(),
    switches: 0,
    collected: 0,
    last: last && { ...last, last: undefined },
  }),
);
/** Number of players' actions, by week and team: "2961 3". */
const actionCounts = createStore((_world: World) => new Map<string, number>());

const isChoosing = (): boolean => now() % WEEK < CHOOSING_SECONDS;

function actionsOf(world: World, team: number, week: number): number {
  const raced = Math.min(now(), (week + 1) * WEEK) - week * WEEK - CHOOSING_SECONDS;
  const { pace = 1 } = TEAMS[team] ?? {};
  return Math.max(0, Math.floor(raced / (pace * MINUTE))) + (actionCounts(world).get(`${week} ${team}`) ?? 0);
}

const reachedBy = (world: World, team: number, week: number): number =>
  CHECKPOINTS.filter((goal) => actionsOf(world, team, week) >= goal).length;

function ranks(world: World, week: number): number[] {
  const ids = TEAMS.map((_, id) => id);
  const order = [...ids].sort((one, other) => actionsOf(world, other, week) - actionsOf(world, one, week));
  return ids.map((id) => order.indexOf(id) + 1);
}

function teamsIn(world: World, participation: Participation): RaidGamesTeam[] {
  const places = ranks(world, participation.week);
  return TEAMS.map(({ name }, id) => {
    const actions = actionsOf(world, id, participation.week);
    return {
      id,
      name,
      // This team is always full.
      is_joinable: id !== 0,
      is_users_team: id === participation.team,
      rank: places[id],
      actions,
      checkpoints: CHECKPOINTS.map((req, index) => {
        const before = CHECKPOINTS[index - 1] ?? 0;
        const part = Math.min(1, Math.max(0, (actions - before) / (req - before)));
        return { req, percent_complete: Math.floor(100 * part), is_complete: actions >= req };
      }),
    };
  });
}

function gamesOf(player: Player, world: World): RaidGamesData {
  const participation = participationOf(player);
  const { team, switches, collected, week } = participation;
  const reached = team === undefined ? 0 : reachedBy(world, team, week);
  return {
    is_prereg: isChoosing(),
    is_main_event: !isChoosing(),
    team_data: teamsIn(world, participation),
    max_switches: MAX_SWITCHES,
    user_data: {
      has_joined_team: team !== undefined,
      // Latecomers join their first team with the button that switches teams.
      can_switch_team: team === undefined ? !isChoosing() : switches < MAX_SWITCHES,
      team_id: team,
      team_switches_left: MAX_SWITCHES - switches,
      team_assigned_desc: team === undefined ? '' : `You're racing for <b>${TEAMS[team]?.name}</b>.`,
      num_checkpoints: CHECKPOINTS.length,
      team_checkpoints_completed: reached,
      rewards_collected_count: collected,
      has_rewards_to_collect: reached > collected,
    },
  };
}

addRaidEvent({
  onAction(player, { kind, battle }) {
    const { team, week } = participationOf(player);
    if (team === undefined || kind === 'kill' || isChoosing()) return;
    const actions = actionCounts(battle.world);
    actions.set(`${week} ${team}`, (actions.get(`${week} ${team}`) ?? 0) + 1);
  },
  list: (player, world) => ({ raid_games: gamesOf(player, world) }),
});

export const raidGames = answers({
  get_raid_games: ({ player, world }) => gamesOf(player, world),
  get_raid_games_help_modal: () => ({
    help_lang: {
      bullets: [
        'Choose a team in the first two days of the week.',
        'Each attack and each heal in a raid moves your team forward.',
        'Collect a reward for every checkpoint your team reaches.',
        'You can switch teams once. The sea remembers.',
      ],
    },
  }),
  'raid_games_join_team/:team': ({ player, world }, id) => {
    const participation = participationOf(player);
    const team = teamsIn(world, participation)[Number(id)];
    if (!team) return { result: false, msg: "This team doesn't exist." };
    if (!team.is_joinable) return { result: false, msg: `${team.name} is full.` };
    if (team.is_users_team) return { result: false, msg: `You're already rowing with ${team.name}.` };
    if (participation.team !== undefined && participation.switches >= MAX_SWITCHES) {
      return { result: false, msg: "You've already switched teams this week." };
    }
    if (
      participation.team !== undefined &&
      reachedBy(world, participation.team, participation.week) > participation.collected
    ) {
      return { result: false, msg: `Collect your rewards from ${TEAMS[participation.team]?.name} first.` };
    }
    if (participation.team !== undefined) participation.switches += 1;
    participation.team = Number(team.id);
    // The player gets no rewards for checkpoints that the team reached without them.
    participation.collected = reachedBy(world, participation.team, participation.week);
    return { result: true, raid_games: gamesOf(player, world) };
  },
  raid_games_collect_rewards: ({ player, world }) => {
    const participation = participationOf(player);
    const reached = participation.team === undefined ? 0 : reachedBy(world, participation.team, participation.week);
    const rewards = CHECKPOINT_ITEMS.slice(participation.collected, reached).map((id): RaidGamesReward => {
      player.gainItem(id);
      const { name: title, src: image, att: atk, def } = armRecord(id);
      return { reward_data: { title, image, qty: 1, stats: { atk, def } } };
    });
    participation.collected = Math.max(participation.collected, reached);
    const msg = rewards.length ? undefined : "There's nothing left to collect.";
    return { raid_games: gamesOf(player, world), rewards, msg };
  },
});

/** When the home screen opens, pays for the rewards that the player didn't collect last week. */
export const raidGamesAtHome = extendAnswers({
  'load_home_new/': ({ player, world }) => {
    const participation = participationOf(player);
    const { last } = participation;
    participation.last = undefined;
    if (last?.team === undefined) return {};
    const count = reachedBy(world, last.team, last.week) - last.collected;
    if (count <= 0) return {};
    const [fp, sp] = [count * LATE_REWARD.fp, count * LATE_REWARD.sp];
    player.favorPoints += fp;
    player.skillPoints += sp;
    return { raid_games_comp: { rank: ranks(world, last.week)[last.team], fp, sp } };
  },
});
