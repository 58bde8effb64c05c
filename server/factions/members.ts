import type { AutoJoinAnswer, JoinAnswer } from '../../src/game/factions/members/answers';
import { answers } from '../answers';
import type { World } from '../world';
import { age } from '../world/clock';
import type { Player } from '../world/player';
import { verdict } from '../world/refusal';
import { hallOf, rules } from './halls';
import { answerRequest, askForPlace, callAllies, dismiss, guildWith, joinAtOnce, leave } from './joining';
import { homeGuild, membersOf } from './records';

const GONE = 'That guild is gone.';

export const members = answers({
  'load_faction_members_new/:guild': ({ world, player }, id) => {
    const guild = guildWith(world, id);
    return guild ? membersOf(world, player, guild) : {};
  },
  'do_faction_member_remove/:guild/:member': ({ world, player }, _guild, member) =>
    verdict(dismiss(world, player, Number(member))),

  'load_faction_requests/:guild': ({ player }) => {
    const { guild } = player;
    if (!guild) return {};
    // Only who can answer them sees them.
    const applicants = rules(guild, player) ? [...hallOf(guild).applicants] : [];
    const requests = applicants.map(([{ id, name }, since]) => ({
      r_id: id,
      member_id: id,
      link_title: name,
      msg: 'asks for a place by the fire.',
      ts_string: age(since),
      request_type: 1,
      connection_type: 0,
    }));
    return { data: { requests }, ...(rules(guild, player) && { is_admin: true }) };
  },
  'do_faction_request/:request/:type/:answer/:connection': ({ world, player }, request, _type, answer) => {
    const refusal = answerRequest(world, player, Number(request), answer === '1');
    if (refusal) return { txn: false, msg: refusal, faction_response: { msg: refusal } };
    const msg = answer === '1' ? 'They are on their way, with a spoon.' : 'They took it well. Mostly.';
    return { txn: true, faction_response: { msg } };
  },

  'do_send_faction_request/:guild/:member/:type/:connection': ({ world, player }, id) => ask(world, player, id),
  'send_auto_join_request/:guild/:member/:type/:connection/:card': ({ world, player }, id) => join(world, player, id),
  'cancel_faction_request/:guild': ({ world, player }, id) => {
    const guild = guildWith(world, id);
    if (player.guild) return verdict('They have taken you in already.');
    return verdict(guild && hallOf(guild).applicants.delete(player) ? undefined : 'They know nothing of a request.');
  },

  'faction_recruit/': ({ player }) => ({ response: verdict(callAllies(player), 'The horn has been blown.') }),
  'leave_faction/': ({ world, player }) => {
    const refusal = leave(world, player);
    return { ...verdict(refusal), response: refusal ?? 'You have left. They keep your spoon.' };
  },
});

function ask(world: World, player: Player, id: string): JoinAnswer {
  const guild = guildWith(world, id);
  if (player.guild) return { code: 'in_faction' };
  const refusal = guild ? askForPlace(guild, player) : GONE;
  if (!guild || refusal) return { faction_response: { msg: refusal } };
  // Whoever waits for more than one answer sees all of them.
  const home = homeGuild(world, player);
  if ((home.requests?.length ?? 0) > 1) return home;
  return { faction_response: { msg: `${guild.name} will think about it.`, f_id: guild.id } };
}

function join(world: World, player: Player, id: string): AutoJoinAnswer {
  const guild = guildWith(world, id);
  const refusal = guild ? joinAtOnce(world, guild, player) : GONE;
  if (!guild || refusal) return { message: refusal, txn_result: 0 };
  return { message: `${guild.name} has made room for you.`, txn_result: 1, faction_id: guild.id };
}
