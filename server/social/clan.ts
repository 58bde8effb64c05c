import type { ClanMember, ClanPage, Seat } from '../../src/game/social/clan/answers';
import type { InviteAnswer } from '../../src/game/social/invites/answers';
import { answers } from '../answers';
import { clanArms } from '../shop/items';
import type { World } from '../world';
import { CIRCLE_SEATS, clanSize, maxAlliesOf } from '../world/allies';
import { fromNow, HOUR, now } from '../world/clock';
import type { Player } from '../world/player';
import { isOnline, lastSeen } from '../world/presence';
import { refusal } from '../world/refusal';
import { table } from '../world/table';
import { canBoost } from './boosts';
import { addToCircle, removeFromCircle } from './circle';
import { canGive } from './gifts';
import { hiredOffers, MAX_HIRED } from './hiring';
import { isClanFull, suggestedAllies } from './invites';

const PAGE_SIZE = 20;

type Order = (one: Player, other: Player) => number;
/** Sort orders by the client's names. For any other name the latest ally comes first. */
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

/** Returns a page of the player's allies. Order and filter are the client's names for them. */
export function alliesOnPage(player: Player, wanted: string, order: string, filter = '') {
  const fits = FILTERS[filter] ?? (() => true);
  const allies = [...player.allies].reverse().filter((ally) => fits(player, ally));
  const by = ORDERS[order];
  if (by) allies.sort(by);
  const p_max = Math.max(1, Math.ceil(allies.length / PAGE_SIZE));
  const p_curr = Math.min(Math.max(1, Math.floor(Number(wanted)) || 1), p_max);
  return { allies: allies.slice((p_curr - 1) * PAGE_SIZE, p_curr * PAGE_SIZE), p_curr, p_max };
}

function memberPage(player: Player, wanted: string, order: string, filter?: string): ClanPage {
  const { allies, ...pages } = alliesOnPage(player, wanted, order, filter);
  return { alliance: allies.map((ally) => memberRecord(player, ally)), ...pages };
}

function clanScreen(player: Player, wanted = '1') {
  return {
    top_alliance: seatRecords(player),
    ...memberPage(player, wanted, 'level'),
    count: player.allies.size,
    stats: clanArms(player),
  };
}

export const allyRecord = ({ id, name, level, picture }: Player) => ({ u_id: id, name, lvl: level, src: picture });

const memberRecord = (player: Player, ally: Player): ClanMember => ({
  ...allyRecord(ally),
  in_top: player.circle.has(ally),
  online: isOnline(ally),
  c_date: isOnline(ally) ? 'Now' : fromNow(Math.min(lastSeen(ally), now() - HOUR / 2)),
  can_en_boost: canBoost(player, ally, 'energy'),
  can_stm_boost: canBoost(player, ally, 'stamina'),
  can_gift: canGive(player, ally),
});

function seatRecords({ circle }: Player): Seat[] {
  const taken = [...circle.keys()].map(allyRecord);
  return Array.from({ length: CIRCLE_SEATS }, (_, place) => taken[place] ?? { empty: true });
}

function inviteScreen(world: World, player: Player): InviteAnswer {
  const room = maxAlliesOf(player);
  return {
    clan: true,
    clan_count: clanSize(player),
    generals: hiredOffers(player),
    hired_count: player.hired,
    hired_max: MAX_HIRED,
    friend_count: player.allies.size,
    friend_max: room,
    max: room + MAX_HIRED,
    invite_max: room,
    targets: isClanFull(player) ? [] : suggestedAllies(world, player),
  };
}

/** Adds an ally to the Inner Circle or removes them. Returns the whole screen, even after a refusal. */
function changeCircle(world: World, player: Player, id: string, wanted: string, act: typeof addToCircle) {
  const ally = world.players.get(Number(id));
  const msg = act(player, ally);
  return { ...(msg && refusal(msg)), ...clanScreen(player, wanted) };
}

export const clans = answers({
  'load_clan/': ({ world, player }) => inviteScreen(world, player),
  'load_clan_ftue/': ({ world, player }) => inviteScreen(world, player),
  'load_squad/': ({ player }) => clanScreen(player),
  'do_add_top_ally/:ally/:page': ({ world, player }, id, wanted) =>
    changeCircle(world, player, id, wanted, addToCircle),
  'do_remove_top_ally/:ally/:page': ({ world, player }, id, wanted) =>
    changeCircle(world, player, id, wanted, removeFromCircle),
  'load_sort_filterd_alliance/:page/:order/:filter': ({ player }, wanted, order, filter) =>
    memberPage(player, wanted, order, filter),
  // The client keeps its list and only redraws this ally.
  'load_support_squad/:page/:order/:ally': ({ world, player }, _page, _order, id) => {
    const ally = world.players.get(Number(id));
    if (!ally || !player.allies.has(ally)) return {};
    return { alliance: [memberRecord(player, ally)], target_id: ally.id, stats: clanArms(player) };
  },
});
