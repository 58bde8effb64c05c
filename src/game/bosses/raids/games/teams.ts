import { OrrinMobile } from '../../../application';
import { safeMarkup } from '../../../shell';
import { flagIn, listOf } from '../../../views/server-values';
import { medalOf } from '../../symbols';
import type { RaidGamesCheckpoint, RaidGamesData, RaidGamesPlayer, RaidGamesProgress, RaidGamesTeam } from './answers';

/** Colours of the teams, by their ids. */
const COLOURS = ['frost', 'favor', 'ember', 'gold', 'moss'];
const MAX_CHECKPOINTS = 6;

const isSame = (one: unknown, other: unknown): boolean => other !== undefined && String(one) === String(other);

export const ownTeam = ({ team_data, user_data }: RaidGamesData): RaidGamesTeam | undefined =>
  listOf(team_data).find(({ id, is_users_team }) => flagIn(is_users_team) || isSame(id, user_data?.team_id));

export const progressIn = (games: RaidGamesData, key: keyof RaidGamesProgress) =>
  games.user_data?.[key] ?? games[key] ?? 0;

/** Returns the variables for the choice of a team. */
export function choiceVars({ team_data, user_data = {}, max_switches, is_switching_team }: RaidGamesData): object {
  const { has_joined_team, can_switch_team, team_switches_left, team_id } = user_data;
  return {
    teams: listOf(team_data).map(({ id, name, is_joinable, is_users_team, is_switching_team: isSwitching }) => ({
      id,
      name,
      colour: COLOURS[Number(id)],
      is_full: flagIn(is_joinable) === false,
      is_fixed: flagIn(has_joined_team) || flagIn(is_joinable) === false,
      chosen:
        [is_users_team, isSwitching, is_switching_team].some(flagIn) ||
        (flagIn(has_joined_team) !== false && isSame(id, team_id)),
    })),
    assigned_html: safeMarkup(user_data.team_assigned_desc),
    has_joined_team,
    can_switch_team,
    switches: `${team_switches_left ?? 0}/${max_switches ?? 0}`,
  };
}

/** Returns the variables for the progress of the player's team and of all teams. */
export function raceVars(games: RaidGamesData) {
  const { user_data, max_switches } = games;
  const teams = listOf(games.team_data).map((team) => rowVars(team, user_data));
  const completed = progressIn(games, 'team_checkpoints_completed');
  return {
    own: teams.filter(({ is_own }) => is_own),
    teams,
    player: user_data && {
      goals: `${completed}/${progressIn(games, 'num_checkpoints')}`,
      rewards: `${progressIn(games, 'rewards_collected_count')}/${completed}`,
      can_collect: progressIn(games, 'has_rewards_to_collect'),
    },
    assigned_html: safeMarkup(user_data?.team_assigned_desc),
    can_switch_team: user_data?.can_switch_team,
    switches: `${user_data?.team_switches_left ?? 0}/${max_switches ?? 0}`,
  };
}

function rowVars({ id, name, rank, actions, checkpoints }: RaidGamesTeam, player?: RaidGamesPlayer) {
  return {
    name,
    rank,
    medal: medalOf(rank),
    colour: COLOURS[Number(id)],
    is_own: isSame(id, player?.team_id),
    actions: OrrinMobile.formatNumber(actions ?? 0),
    checkpoints: visibleCheckpoints(listOf(checkpoints)),
  };
}

/** Returns the checkpoints that fit on the screen: the last ones that were reached, and the next ones. */
export function visibleCheckpoints(checkpoints: RaidGamesCheckpoint[]) {
  const shown: { req: unknown; percent_complete: unknown; is_complete: boolean; show_blank_checkpoint: boolean }[] = [];
  let ahead = 0;
  for (const [index, checkpoint] of checkpoints.entries()) {
    const isLast = index === checkpoints.length - 1;
    shown.push({ ...checkpoint, req: OrrinMobile.formatNumber(checkpoint.req), show_blank_checkpoint: true });
    if (flagIn(checkpoint.is_complete) === false) ahead += 1;
    if (shown.length < MAX_CHECKPOINTS) continue;
    if (ahead >= 3) {
      const last = shown.at(-1);
      if (last) last.show_blank_checkpoint = false;
      break;
    }
    if (!isLast) shown.shift();
  }
  return shown;
}
