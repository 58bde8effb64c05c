// What allies do, and what they call for.
import type { FeedEntry } from '../../src/game/social/news/answers';
import { answers } from '../answers';
import { battlesOfFriends } from '../bosses/calls';
import { callsFrom, canHelp } from '../minigames/friends';
import { idOf } from '../minigames/game';
import { PLACES } from '../quests/places';
import { berserkersFor, offerOf } from '../refills/berserkers';
import type { World } from '../world';
import { answered, type Call, type Cause, callAllies, callsOf } from '../world/calls';
import { callFor } from '../world/chieftains';
import { DAY, now, today } from '../world/clock';
import { memberSince } from '../world/guilds';
import { ITEMS, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { boostsWanted, canBoost } from './boosts';
import { canGive, wishesOf } from './gifts';

/** What the player can choose to read, by the client's names. */
const KINDS = [
  'all',
  'quest_help',
  'battle_help',
  'punch_help',
  'minigame_help',
  'recruit',
  'boss',
  'share',
  'request',
  'factions',
];
type Said = Partial<Omit<FeedEntry, 'ts'>>;
type Told = FeedEntry & { ts: number; event: string };

const told = (ally: Player, ts: number, event: string, entry: Said): Told => ({
  u_id: ally.id,
  alias: ally.name,
  u_img_src: ally.picture,
  ts,
  event,
  ...entry,
});

const CALLS: Record<Cause, (friend: Player, call: Call) => Said> = {
  quest: ({ id: friend }, { id, name }) => ({
    type: 'quest-help',
    id: `x_${friend}_${id}`,
    msg: `needs a hand with this: ${name}.`,
  }),
  battle: (_friend, { id, name }) => ({ type: 'attack-help', id: `x_${id}`, msg: `is losing to ${name}. Help!` }),
  punch: ({ id: friend }, { id, name }) => ({
    type: 'punch-help',
    id: `x_${id}_${friend}`,
    msg: `has no hand free, and ${name} needs a slap.`,
  }),
};

function callsIn(world: World, ally: Player): Told[] {
  if (ally.isNeighbour && !callsOf(ally).length) cry(world, ally);
  return callsOf(ally).map((call) =>
    told(ally, call.at, `${call.cause}_help`, {
      ...CALLS[call.cause](ally, call),
      act: { disabled: call.helper !== undefined, link: true },
    }),
  );
}

const gamesOf = (player: Player, ally: Player): Told[] =>
  callsFrom(ally).map(([game, at]) =>
    told(ally, at, 'minigame_help', {
      type: 'minigame-help',
      id: `x_${idOf(game)}_${ally.id}_${at}`,
      act: { disabled: !canHelp(player, ally, game), link: true },
      msg: `could do with one more ${game.unit.toLowerCase()}: ${game.name}.`,
    }),
  );

/** Neighbours call for something every day. */
function cry({ neighbours }: World, neighbour: Player): void {
  const turn = neighbour.id + today();
  const [enemy] = neighbours.filter((other) => other !== neighbour && other.guild !== neighbour.guild).slice(turn % 7);
  const quests = PLACES.filter(({ level }) => level <= neighbour.level).flatMap((place) => place.quests);
  const quest = quests[turn % quests.length];
  if (turn % 3 === 2 && enemy) callAllies(neighbour, 'punch', enemy.id, enemy.name);
  else if (quest) callAllies(neighbour, 'quest', quest.id, quest.name);
}

/** Of those at the player's own fire. */
const boostsFor = (player: Player): Told[] =>
  [...player.circle.keys()].flatMap((ally) =>
    boostsWanted(ally).map(([key, since]) =>
      told(ally, since, 'share', {
        type: 'request-boost',
        act: { key, disabled: !canBoost(player, ally, key) },
        msg: key === 'energy' ? 'needs energy for the last mile.' : 'is out of breath, and asks for stamina.',
      }),
    ),
  );

/** What neighbours have use for, one thing after the other. */
const USEFUL: ItemId[] = ['rope', 'net', 'knife', 'feather'];

function wishFor(player: Player, ally: Player): Told[] {
  const act = { disabled: !canGive(player, ally) };
  const item = ally.isNeighbour ? USEFUL[(ally.id + today()) % USEFUL.length] : wishesOf(ally)[0];
  if (!item) return [];
  // A player's whole list can be looked at.
  const type = ally.isNeighbour ? 'gift-send' : 'gift-wishlist-send';
  const msg = `wishes for this: ${ITEMS[item].name}.`;
  return [told(ally, startOfDay(), 'request', { type, id: `x_${item}_${ally.id}`, act, msg })];
}

function recruitment(player: Player, ally: Player): Told[] {
  const since = callFor(ally, player);
  if (!since) return [];
  const msg = 'looks for chieftains who stand by the fire.';
  return [told(ally, since, 'recruit', { type: 'contract-help', id: `x_${ally.id}`, act: { link: true }, msg })];
}

const guildOf = (ally: Player): Told[] =>
  ally.guild
    ? [
        told(ally, ally.isNeighbour ? startOfDay() : memberSince(ally), 'factions', {
          msg: 'rows for',
          display_faction: true,
          connected_faction_id: ally.guild.id,
          connected_faction_name: ally.guild.name,
        }),
      ]
    : [];

const startOfDay = (): number => now() - (now() % DAY);

/** Nobody reads more. */
const MOST = 60;

/** The latest first. */
export function feedOf(world: World, player: Player): Told[] {
  const allies = [...player.allies];
  const entries = [
    ...battlesOfFriends(world, player).map(({ boss, owner, since }) =>
      told(owner, since, 'boss', {
        type: 'boss-view',
        id: `x_${boss.id}_${owner.id}_${since}`,
        act: { link: true },
        msg: `holds ${boss.name} by the tail.`,
      }),
    ),
    ...berserkersFor(player).map((ally) =>
      told(ally, offerOf(ally), 'boost_share', { type: 'boost', act: {}, msg: 'shares a horn of rage.' }),
    ),
    ...boostsFor(player),
    ...allies.flatMap((ally) => [
      ...callsIn(world, ally),
      ...gamesOf(player, ally),
      ...recruitment(player, ally),
      ...wishFor(player, ally),
      ...guildOf(ally),
    ]),
  ];
  return entries.sort((one, other) => other.ts - one.ts).slice(0, MOST);
}

const isOf = (kind: string, { event }: Told): boolean =>
  kind === 'all' || kind === (event === 'boost_share' ? 'share' : event);

/** Of a kind of which there is nothing the client wants to hear just that. */
const NOTHING = { u_id: 0, alias: '', msg: 'Your Feed is currently empty.' };

export const feed = answers({
  'load_social_new/': ({ world, player }) => ({ social: feedOf(world, player), filter_events: KINDS }),
  'load_social_new/personal/:kind': ({ world, player }, kind) => {
    const entries = feedOf(world, player).filter((entry) => isOf(kind, entry));
    return { social: entries.length ? entries : [NOTHING], filter_events: KINDS };
  },

  // The first id is the friend's, but for a slap.
  'do_quest_help/:friend/:quest': ({ world, player }, friend, quest) =>
    answered(player, world.players.get(Number(friend)), 'quest', quest),
  'do_quest_help/:friend/:quest/1': ({ world, player }, friend, quest) =>
    answered(player, world.players.get(Number(friend)), 'quest', quest),
  'do_help_attack/:friend/:target': ({ world, player }, friend, target) =>
    answered(player, world.players.get(Number(friend)), 'battle', target),
  'do_punch_help/:punch/:friend': ({ world, player }, target, friend) =>
    answered(player, world.players.get(Number(friend)), 'punch', target),
});
