import type { ClanMember, ClanPage, Seat } from '../../src/game/social/clan/answers';
import type { InviteAnswer } from '../../src/game/social/invites/answers';
import { answers } from '../answers';
import { clanArms } from '../shop/items';
import type { World } from '../world';
import { clanSize, roomIn, SEATS } from '../world/allies';
import { fromNow, HOUR, now } from '../world/clock';
import type { Player } from '../world/player';
import { isHere, lastSeen } from '../world/presence';
import { refusal } from '../world/refusal';
import { table } from '../world/table';
import { canBoost } from './boosts';
import { sit, stand } from './circle';
import { canGive } from './gifts';
import { hiredOffers, MOST_HIRED } from './hiring';
import { isFull, suggestions } from './invites';

const A_PAGE = 20;

type Order = (one: Player, other: Player) => number;
/** By the client's names. Without one the latest ally comes first. */
const ORDERS: Partial<Record<string, Order>> = table({
  level: (one, other) => other.level - one.level,
  alias: (one, other) => one.name.localeCompare(other.name),
  last_active: (one, other) => lastSeen(other) - lastSeen(one),
  a_ts: (one, other) => lastSeen(other) - lastSeen(one),
});

const FILTERS: Partial<Record<string, (player: Player, ally: Player) => boolean>> = table({
  top_ally: ({ circle }, ally) => circle.has(ally),
  is_top: ({ circle }, ally) => circle.has(ally),
  faction: ({ guild }, ally) => guild !== undefined && ally.guild === guild,
  no_faction: (_player, ally) => !ally.guild,
});

/** A page of the player's allies, in the client's words for order and filter. */
export function alliesOn(player: Player, wanted: string, order: string, filter = '') {
  const fits = FILTERS[filter] ?? (() => true);
  const allies = [...player.allies].reverse().filter((ally) => fits(player, ally));
  const by = ORDERS[order];
  if (by) allies.sort(by);
  const p_max = Math.max(1, Math.ceil(allies.length / A_PAGE));
  const p_curr = Math.min(Math.max(1, Math.floor(Number(wanted)) || 1), p_max);
  return { allies: allies.slice((p_curr - 1) * A_PAGE, p_curr * A_PAGE), p_curr, p_max };
}

function page(player: Player, wanted: string, order: string, filter?: string): ClanPage {
  const { allies, ...pages } = alliesOn(player, wanted, order, filter);
  return { alliance: allies.map((ally) => memberRecord(player, ally)), ...pages };
}

function clan(player: Player, wanted = '1') {
  return {
    top_alliance: seats(player),
    ...page(player, wanted, 'level'),
    count: player.allies.size,
    stats: clanArms(player),
  };
}

export const allyRecord = ({ id, name, level, picture }: Player) => ({ u_id: id, name, lvl: level, src: picture });

const memberRecord = (player: Player, ally: Player): ClanMember => ({
  ...allyRecord(ally),
  in_top: player.circle.has(ally),
  online: isHere(ally),
  c_date: isHere(ally) ? 'Now' : fromNow(Math.min(lastSeen(ally), now() - HOUR / 2)),
  can_en_boost: canBoost(player, ally, 'energy'),
  can_stm_boost: canBoost(player, ally, 'stamina'),
  can_gift: canGive(player, ally),
});

function seats({ circle }: Player): Seat[] {
  const taken = [...circle.keys()].map(allyRecord);
  return Array.from({ length: SEATS }, (_, place) => taken[place] ?? { empty: true });
}

function growth(world: World, player: Player): InviteAnswer {
  const room = roomIn(player);
  return {
    clan: true,
    clan_count: clanSize(player),
    generals: hiredOffers(player),
    hired_count: player.hired,
    hired_max: MOST_HIRED,
    friend_count: player.allies.size,
    friend_max: room,
    max: room + MOST_HIRED,
    invite_max: room,
    targets: isFull(player) ? [] : suggestions(world, player),
  };
}

/** Seats or unseats an ally. What is refused brings everything as it is. */
function change(world: World, player: Player, id: string, wanted: string, act: typeof sit) {
  const ally = world.players.get(Number(id));
  const msg = act(player, ally);
  return { ...(msg && refusal(msg)), ...clan(player, wanted) };
}

export const clans = answers({
  'load_clan/': ({ world, player }) => growth(world, player),
  'load_clan_ftue/': ({ world, player }) => growth(world, player),
  'load_squad/': ({ player }) => clan(player),
  'do_add_top_ally/:ally/:page': ({ world, player }, id, wanted) => change(world, player, id, wanted, sit),
  'do_remove_top_ally/:ally/:page': ({ world, player }, id, wanted) => change(world, player, id, wanted, stand),
  'load_sort_filterd_alliance/:page/:order/:filter': ({ player }, wanted, order, filter) =>
    page(player, wanted, order, filter),
  // The list on the player's screen stays, but for this ally.
  'load_support_squad/:page/:order/:ally': ({ world, player }, _page, _order, id) => {
    const ally = world.players.get(Number(id));
    if (!ally || !player.allies.has(ally)) return {};
    return { alliance: [memberRecord(player, ally)], target_id: ally.id, stats: clanArms(player) };
  },
});
