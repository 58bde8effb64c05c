import type { GuildListAnswer } from '../../src/game/factions/list/answers';
import { answers } from '../answers';
import type { World } from '../world';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { table } from '../world/table';
import { detailsOf } from './details';
import { answerRequests, findGuild, requestsOf } from './joining';
import { newsOf } from './news';
import { profileOf, rowOf } from './records';

const PAGE_SIZE = 4;

const lastActivity = (guild: Guild): number => newsOf(guild).events[0]?.at ?? detailsOf(guild).since;
const ORDERS: Record<string, (one: Guild, other: Guild) => number> = table({
  member_count: (one, other) => other.members.size - one.members.size,
  date_added: (one, other) => detailsOf(other).since - detailsOf(one).since,
  name_asc: (one, other) => one.name.localeCompare(other.name),
  name_desc: (one, other) => other.name.localeCompare(one.name),
  last_active: (one, other) => lastActivity(other) - lastActivity(one),
});

export const list = answers({
  'load_sorted_faction_list/:page/:order': ({ world, player }, page, order) => pageOf(world, player, page, order),
  'load_sorted_faction_list/:page/:order/:card': ({ world, player }, page, order) => pageOf(world, player, page, order),

  // The response for an unknown guild is empty.
  'load_faction/:guild': ({ world, player }, id) => profile(world, player, id),
  'load_faction/:guild/:card': ({ world, player }, id) => profile(world, player, id),
});

function profile(world: World, player: Player, id: string) {
  const guild = findGuild(world, id);
  return guild ? profileOf(world, player, guild) : {};
}

/** Returns a page of the guild list. The player's own guild comes first on every page. */
function pageOf(world: World, player: Player, number: string, order: string): GuildListAnswer {
  answerRequests(world);
  const { guild: own } = player;
  const others = [...world.guilds.values()].filter((guild) => guild !== own).sort(ORDERS[order] ?? ORDERS.member_count);
  const page_count = Math.max(1, Math.ceil(others.length / PAGE_SIZE));
  const page = Math.min(page_count, Math.max(1, Math.floor(Number(number)) || 1));
  return {
    faction_list: {
      page,
      page_count,
      prev_pg: page - 1,
      ...(page < page_count && { next_pg: page + 1 }),
      factions: [
        ...(own ? [{ ...rowOf(own), in_faction: true, ext_msg: detailsOf(own).settings.ext_message }] : []),
        ...others.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE).map(rowOf),
      ],
    },
    requests: requestsOf(world, player).map(rowOf),
  };
}
