import type { EditAnswer } from '../../src/game/factions/form/answers';
import { answers } from '../answers';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { canManage, detailsOf } from './details';
import { buyFlag, flagNumberOf, flagsOf } from './flags';
import { answerRequests } from './joining';
import { createGuild, editGuild } from './saving';

const NOT_YOURS = 'Only the leader and officers can change this.';

export const form = answers({
  'get_create_faction/': () => ({ flags: flagsOf() }),
  'can_create_faction/': ({ world, player }) => {
    answerRequests(world);
    return player.guild ? refusal("You're already in <b>a guild</b>.") : { txn: true };
  },
  'get_edit_faction/:guild': ({ player }) => {
    const { guild } = player;
    return guild && canManage(guild, player) ? editAnswer(player, guild) : refusal(NOT_YOURS);
  },
  'buy_flag/': ({ player, text }) => {
    const { guild } = player;
    if (!guild || !canManage(guild, player)) return { error_response: { icon_id: NOT_YOURS } };
    const reason = buyFlag(player, guild, Number(text('flag_id')));
    return { ...editAnswer(player, guild), ...(reason && { error_response: { icon_id: reason } }) };
  },
  // Only the form for an existing guild has fields for officers.
  'create_faction/': (request) => {
    const { world, player, data } = request;
    answerRequests(world);
    return data.officer_1_id === undefined ? createGuild(world, player, request) : editGuild(world, player, request);
  },
});

function editAnswer(player: Player, guild: Guild): EditAnswer {
  const { settings, officers } = detailsOf(guild);
  const candidate = ({ id, name }: Player) => ({ u_id: id, name });
  const [officer_1, officer_2, officer_3] = officers.map((officer) => officer && candidate(officer));
  const isLeader = guild.leader === player;
  return {
    ...settings,
    my_flag_num: flagNumberOf(guild),
    my_flag_src: guild.flag,
    owned_flags: flagsOf(guild),
    purchasable_flags: flagsOf(guild, false),
    civil_war_feature_enabled: true,
    officer_1,
    officer_2,
    officer_3,
    users: [...guild.members].filter((member) => member !== guild.leader).map(candidate),
    ...(isLeader && { show_leader: true, leader_list: officers.flatMap((one) => (one ? [candidate(one)] : [])) }),
  };
}
