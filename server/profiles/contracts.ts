import type { ContractSlot, Contracts } from '../../src/game/profiles/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import type { World } from '../world';
import { countActions } from '../world/actions';
import {
  addChieftain,
  CHIEFTAIN_PLACES,
  type Chieftain,
  callForChieftains,
  chieftainsOf,
  toggleChieftain,
} from '../world/chieftains';
import { now } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import type { Player } from '../world/player';
import { refusal, resultOf } from '../world/refusal';

export const contracts = answers({
  'do_contract_request_help/': ({ world, player }) => {
    const reason = callForChieftains(world, player);
    if (reason) return { response: refusal(reason) };
    return { response: { txn: true, msg: 'Your allies are on their way!' } };
  },
  'do_toggle_contract/:place': ({ player }, place) =>
    toggleChieftain(player, Number(place)) ? { data: slots(player) } : { msg: 'You have no chieftain in this place.' },
  // The first path comes from a link that a friend has sent, the second one from the news.
  'do_contract_help_sr/:player': ({ world, player }, id) => ({ response: help(world, player, id) }),
  'do_contract_help/:player': ({ world, player }, id) => ({ response: help(world, player, id) }),
});

function help(world: World, player: Player, id: string) {
  const friend = world.players.get(Number(id));
  const reason = friend ? addChieftain(friend, player) : 'Your friend no longer needs help.';
  if (!reason) countActions(player, { answers: 1 });
  return resultOf(reason, `You're ${escapeHtml(friend?.name ?? '')}'s chieftain for three days.`);
}

export function circleOf(player: Player): Contracts {
  const data = slots(player);
  return { size: { filled: data.filter(({ timer }) => timer).length, total: data.length }, data };
}

const slots = (player: Player): ContractSlot[] =>
  chieftainsOf(player).map((chieftain, pos) => ({
    pos,
    title: CHIEFTAIN_PLACES[pos],
    ...(chieftain ? taken(chieftain) : FREE),
  }));

const FREE: ContractSlot = { src: `${PICTURES}steel_wooden_chair.png`, desc: 'Free' };

const taken = ({ friend, until, isOff }: Chieftain): ContractSlot => ({
  r_id: friend.id,
  src: friend.picture,
  name: friend.name,
  timer: true,
  time: until - now(),
  disabled: isOff,
  toggle: true,
});
