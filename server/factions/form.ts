import type { EditAnswer } from '../../src/game/factions/form/answers';
import { answers } from '../answers';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { edit, found } from './charter';
import { buyFlag, flagsOf, numberOf } from './flags';
import { hallOf, rules } from './halls';
import { answerRequests } from './joining';

const NOT_YOURS = 'That is for your leader to say.';

export const form = answers({
  'get_create_faction/': () => ({ flags: flagsOf() }),
  'can_create_faction/': ({ world, player }) => {
    answerRequests(world);
    return player.guild ? refusal('You are in <b>a guild</b> already.') : { txn: true };
  },
  'get_edit_faction/:guild': ({ player }) => {
    const { guild } = player;
    return guild && rules(guild, player) ? editable(player, guild) : refusal(NOT_YOURS);
  },
  'buy_flag/': ({ player, text }) => {
    const { guild } = player;
    if (!guild || !rules(guild, player)) return { error_response: { icon_id: NOT_YOURS } };
    const reason = buyFlag(player, guild, Number(text('flag_id')));
    return { ...editable(player, guild), ...(reason && { error_response: { icon_id: reason } }) };
  },
  // The edit form has the officers' seats.
  'create_faction/': (request) => {
    const { world, player, data } = request;
    answerRequests(world);
    return data.officer_1_id === undefined ? found(world, player, request) : edit(world, player, request);
  },
});

function editable(player: Player, guild: Guild): EditAnswer {
  const { charter, officers } = hallOf(guild);
  const candidate = ({ id, name }: Player) => ({ u_id: id, name });
  const [officer_1, officer_2, officer_3] = officers.map((officer) => officer && candidate(officer));
  const isLeader = guild.leader === player;
  return {
    ...charter,
    my_flag_num: numberOf(guild),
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
