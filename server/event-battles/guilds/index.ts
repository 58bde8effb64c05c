import type { GuildWarProfile } from '../../../src/game/event-battles/answers';
import type { RequestResult } from '../../../src/game/views/refusals';
import { answers } from '../../answers';
import { addToMembers, addToProfile } from '../../factions/records';
import type { World } from '../../world';
import type { Player } from '../../world/player';
import { refusal, resultOf } from '../../world/refusal';
import { warNamed } from '../clock';
import { claimReward, giveWarReward, tiersOf } from '../rewards';
import { saveOrRemove, UNKNOWN_OPPONENT, UNKNOWN_WAR } from '../saved-opponents';
import { attack, bandIn, heal, NOT_IN_WAR, refill } from './fight';
import {
  feedOf,
  healsOf,
  leaderboardOf,
  lobbyOf,
  matesIn,
  opponentsFor,
  profileOf,
  savedBy,
  wholeHeaderOf,
} from './records';
import { Band, type GuildWar, guildWars, MIN_ACTIONS, payOf } from './war';

const joining = answers({
  'get_faction_war_lobby_data/': ({ world, player }) => ({ response: { txn: true, ...lobbyOf(world, player) } }),
  'do_join_faction_war/': ({ world, player }) => ({ response: resultOf(join(world, player)) }),
  'do_leave_faction_war/': ({ world, player }) => resultOf(leave(world, player)),
  'do_collect_faction_war/:war': ({ world, player }, name) => ({ response: resultOf(collect(world, player, name)) }),
  'get_faction_war_rewards/:board/:division': (_request, board) =>
    board === 'overall' || board === 'division' ? { rewards: tiersOf(board) } : refusal(UNKNOWN_OPPONENT),
});

const fighting = answers({
  'get_faction_war_header_data/': ({ world, player }) => wholeHeaderOf(world, player),
  'get_faction_war_fight_list_data/': ({ world, player }) =>
    opponentsFor(guildWars(world).current, bandIn(world, player), player),
  'get_faction_war_fight_list_data_refresh/': ({ world, player }) => {
    const band = bandIn(world, player);
    if (band) band.statsOf(player).refreshes += 1;
    return opponentsFor(guildWars(world).current, band, player);
  },
  'get_faction_war_saved_list_data/': ({ world, player }) => savedBy(bandIn(world, player), player),
  'do_save_war_target/:guild': ({ world, player }, id) => ({ response: saveTarget(world, player, id, true) }),
  'do_remove_war_target/:guild': ({ world, player }, id) => ({ response: saveTarget(world, player, id, false) }),
  'do_attack_faction_war/:guild/:tokens': ({ world, player }, id, tokens) => ({
    response: attack(world, player, id, tokens),
  }),
  'get_faction_war_heal_data/:war': ({ world, player }, name) => {
    const band = bandIn(world, player);
    return band && warNamed(guildWars(world), name) === guildWars(world).current ? healsOf(band) : refusal(NOT_IN_WAR);
  },
  'do_heal_faction_war/': ({ world, player }) => ({ response: heal(world, player) }),
  'do_refill_war_tokens/': ({ world, player }) => ({ response: refill(world, player) }),
  'do_refill_war_tokens/:member': ({ world, player }, id) => ({ response: refill(world, player, id) }),
});

const looking = answers({
  'get_faction_war_profile/': ({ world, player }) => {
    const { current } = guildWars(world);
    return { response: profile(current, player, current.bandOf(player)?.id) };
  },
  'get_faction_war_profile/:guild': ({ world, player }, id) => ({
    response: profile(guildWars(world).current, player, id),
  }),
  'get_faction_war_profile/:guild/:war': ({ world, player }, id, name) => ({
    response: profile(warNamed(guildWars(world), name), player, id),
  }),
  'get_faction_war_member_list_data/': ({ world, player }) => membersAnswer(guildWars(world).current, player),
  'get_faction_war_member_list_data/:war': ({ world, player }, name) =>
    membersAnswer(warNamed(guildWars(world), name), player),
  'get_faction_war_feed/:war': ({ world, player }, name) => {
    const war = warNamed(guildWars(world), name);
    return war ? feedOf(war.bandOf(player), player, bandIn(world, player) !== undefined) : refusal(UNKNOWN_WAR);
  },
  'get_faction_war_leaderboard/:war/:page/:board/:division': ({ world, player }, name, _page, board, division) => {
    const war = warNamed(guildWars(world), name);
    return war ? leaderboardOf(war, player, board === 'division' ? Number(division) : undefined) : refusal(UNKNOWN_WAR);
  },
});

export const guilds = [joining, fighting, looking].flat();

addToProfile((guild, player, world) => {
  const { current } = guildWars(world);
  const isMember = player.guild === guild;
  return {
    war_data: {
      // Members can opt out, so for the player's own guild their own state counts.
      enrolled: isMember ? current.bandOf(player) !== undefined : current.bands.some((band) => band.guild === guild),
      is_active: current.isRunning,
      start_ts: current.starts,
      end_ts: current.ends,
    },
  };
});
addToMembers((member, world) => ({ war_status: bandIn(world, member) !== undefined }));

/** Enrolls the player's guild. If it is enrolled already, the player opts in again. */
function join(world: World, player: Player): string | undefined {
  const { current } = guildWars(world);
  const { guild } = player;
  if (!guild) return 'Join a guild first.';
  if (current.isRunning) return 'This war has already begun. Join the next one!';
  if (current.bandOf(player)) return "You've already joined.";
  const band = current.bands.find((each) => each.guild === guild);
  if (band) band.absent.delete(player);
  else current.bands.push(new Band(guild));
  return undefined;
}

/** Opts the player out. The other members still take part. */
function leave(world: World, player: Player): string | undefined {
  const { current } = guildWars(world);
  const band = current.bandOf(player);
  if (!band) return NOT_IN_WAR;
  if (current.isRunning) return "This war has already begun. You can't leave now.";
  band.absent.add(player);
  band.memberStats.delete(player);
  return undefined;
}

function collect(world: World, player: Player, name: string): string | undefined {
  const { last } = guildWars(world);
  const band = last.bandOf(player);
  if (String(last.starts) !== name || !band) return UNKNOWN_WAR;
  const stats = band.statsOf(player);
  if (stats.actions < MIN_ACTIONS) return `You needed at least ${MIN_ACTIONS} attacks or heals to earn a reward.`;
  const reason = claimReward(last, stats);
  if (!reason) for (const part of Object.values(payOf(last, band, player))) giveWarReward(player, part);
  return reason;
}

function saveTarget(world: World, player: Player, id: string, isSaved: boolean): RequestResult {
  const band = bandIn(world, player);
  if (!band) return refusal(NOT_IN_WAR);
  return saveOrRemove(band, band.statsOf(player).saved, guildWars(world).current.bandWithId(id), isSaved);
}

function profile(war: GuildWar | undefined, player: Player, id = ''): RequestResult & { data?: GuildWarProfile } {
  const band = war?.bandWithId(id);
  if (!war || !band) return refusal(war ? UNKNOWN_OPPONENT : UNKNOWN_WAR);
  return { txn: true, data: profileOf(war, player, band) };
}

function membersAnswer(war: GuildWar | undefined, player: Player) {
  const band = war?.bandOf(player);
  if (!band) return refusal(war ? NOT_IN_WAR : UNKNOWN_WAR);
  const members = matesIn(band);
  return { is_empty: !members.length, members };
}
