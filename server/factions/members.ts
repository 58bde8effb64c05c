import type { AutoJoinAnswer, JoinAnswer } from '../../src/game/factions/members/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import type { World } from '../world';
import { age, HOUR, now } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { foundGuild, joinGuild } from '../world/guilds';
import type { Player } from '../world/player';
import { resultOf } from '../world/refusal';
import { whenVeteran } from '../world/veterans';
import { canManage, detailsOf } from './details';
import {
  answerRequest,
  findGuild,
  inviteAllies,
  joinAtOnce,
  leaveOwnGuild,
  removeMember,
  requestPlace,
} from './joining';
import { postMessage } from './news';
import { homeGuild, membersOf } from './records';

const GUILD_GONE = 'This guild no longer exists.';

export const members = answers({
  'load_faction_members_new/:guild': ({ world, player }, id) => {
    const guild = findGuild(world, id);
    return guild ? membersOf(world, player, guild) : {};
  },
  'do_faction_member_remove/:guild/:member': ({ world, player }, _guild, member) =>
    resultOf(removeMember(world, player, Number(member))),

  'load_faction_requests/:guild': ({ player }) => {
    const { guild } = player;
    if (!guild) return {};
    // Only the leader and officers see the requests, since only they can answer them.
    const applicants = canManage(guild, player) ? [...detailsOf(guild).applicants] : [];
    const requests = applicants.map(([{ id, name }, since]) => ({
      r_id: id,
      member_id: id,
      link_title: name,
      msg: 'wants to join your guild.',
      ts_string: age(since),
      request_type: 1,
      connection_type: 0,
    }));
    return { data: { requests }, ...(canManage(guild, player) && { is_admin: true }) };
  },
  'do_faction_request/:request/:type/:answer/:connection': ({ world, player }, request, _type, answer) => {
    const refusal = answerRequest(world, player, Number(request), answer === '1');
    if (refusal) return { txn: false, msg: refusal, faction_response: { msg: refusal } };
    const msg =
      answer === '1' ? 'Accepted! They are bringing their own spoon.' : 'Declined. They took it well. Mostly.';
    return { txn: true, faction_response: { msg } };
  },

  'do_send_faction_request/:guild/:member/:type/:connection': ({ world, player }, id) => sendRequest(world, player, id),
  'send_auto_join_request/:guild/:member/:type/:connection/:card': ({ world, player }, id) =>
    joinOpenGuild(world, player, id),
  'cancel_faction_request/:guild': ({ world, player }, id) => {
    const guild = findGuild(world, id);
    if (player.guild) return resultOf("You're already in a guild.");
    return resultOf(
      guild && detailsOf(guild).applicants.delete(player) ? undefined : 'This request is no longer open.',
    );
  },

  'faction_recruit/': ({ player }) => ({ response: resultOf(inviteAllies(player), 'Your allies have been invited.') }),
  'leave_faction/': ({ world, player }) => {
    const refusal = leaveOwnGuild(world, player);
    return { ...resultOf(refusal), response: refusal ?? 'You have left the guild. They are keeping your spoon.' };
  },
});

function sendRequest(world: World, player: Player, id: string): JoinAnswer {
  const guild = findGuild(world, id);
  if (player.guild) return { code: 'in_faction' };
  const refusal = guild ? requestPlace(guild, player) : GUILD_GONE;
  if (!guild || refusal) return { faction_response: { msg: refusal } };
  // With several open requests, the player gets the whole list of them.
  const home = homeGuild(world, player);
  if ((home.requests?.length ?? 0) > 1) return home;
  return { faction_response: { msg: `${escapeHtml(guild.name)} has received your request.`, f_id: guild.id } };
}

function joinOpenGuild(world: World, player: Player, id: string): AutoJoinAnswer {
  const guild = findGuild(world, id);
  const refusal = guild ? joinAtOnce(world, guild, player) : GUILD_GONE;
  if (!guild || refusal) return { message: refusal, txn_result: 0 };
  return { message: `Welcome to ${escapeHtml(guild.name)}!`, txn_result: 1, faction_id: guild.id };
}

const BOARD_MESSAGES = [
  'Who took my axe? It has my name on it. The name is Grim.',
  'The roof leaks again. I have moved the bed. Now it leaks there.',
  'Bring soup on Thursday. Not the grey soup.',
  'We won the war! I was asleep, but I am told it was close.',
  'Somebody should feed the goats. I did it last year.',
];

/** Veterans have a guild without a free place, where everybody writes on the board. */
whenVeteran((player, { world, allies }) => {
  const about = { name: 'The Hundred Days and Nights', tag: 'WWWW', flag: `${PICTURES}flags/gold_boar.png` };
  // A new player can already be in a guild, if a guild war has begun.
  const guild = player.guild ?? foundGuild(world, player, about);
  const { capacity, applicants } = detailsOf(guild);
  const guildless = allies.filter((ally) => !ally.guild);
  for (const ally of guildless.splice(0, capacity - guild.members.size)) joinGuild(ally, guild);
  for (const ally of guildless.splice(0, 12)) applicants.set(ally, now() - HOUR);
  for (const [index, from] of [...guild.members].entries()) {
    postMessage(guild, { from, text: BOARD_MESSAGES[index % BOARD_MESSAGES.length] ?? '' });
  }
});
