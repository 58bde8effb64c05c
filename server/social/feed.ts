// The feed: what the player's allies are doing, and their calls for help.
import type { FeedEntry } from '../../src/game/social/news/answers';
import { answers } from '../answers';
import { battlesOfFriends } from '../bosses/calls';
import { canHelp, gamesWithCalls } from '../minigames/friends';
import { idOf } from '../minigames/game';
import { PLACES } from '../quests/places';
import { berserkerOffersFor, offerOf } from '../refills/berserkers';
import type { World } from '../world';
import { answerCallRequest, type Call, type CallReason, callAllies, callsOf } from '../world/calls';
import { openCallTime } from '../world/chieftains';
import { DAY, now, today } from '../world/clock';
import { memberSince } from '../world/guilds';
import { ITEMS, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { boostRequestsOf, canBoost } from './boosts';
import { canGive, wishesOf } from './gifts';

/** Filters for the feed, by the client's names. */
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
type EntryFields = Partial<Omit<FeedEntry, 'ts'>>;
type TimedEntry = FeedEntry & { ts: number; event: string };

const entryOf = (ally: Player, ts: number, event: string, entry: EntryFields): TimedEntry => ({
  u_id: ally.id,
  alias: ally.name,
  u_img_src: ally.picture,
  ts,
  event,
  ...entry,
});

const CALLS: Record<CallReason, (friend: Player, call: Call) => EntryFields> = {
  quest: ({ id: friend }, { id, name }) => ({
    type: 'quest-help',
    id: `x_${friend}_${id}`,
    msg: `needs a hand with "${name}".`,
  }),
  battle: (_friend, { id, name }) => ({ type: 'attack-help', id: `x_${id}`, msg: `is losing to ${name}. Help!` }),
  punch: ({ id: friend }, { id, name }) => ({
    type: 'punch-help',
    id: `x_${id}_${friend}`,
    msg: `wants you to slap ${name}.`,
  }),
};

function helpCallsOf(world: World, ally: Player): TimedEntry[] {
  if (ally.isNeighbour && !callsOf(ally).length) callAsNeighbour(world, ally);
  return callsOf(ally).map((call) =>
    entryOf(ally, call.at, `${call.reason}_help`, {
      ...CALLS[call.reason](ally, call),
      act: { disabled: call.helper !== undefined, link: true },
    }),
  );
}

const minigameCallsOf = (player: Player, ally: Player): TimedEntry[] =>
  gamesWithCalls(ally).map(([game, at]) =>
    entryOf(ally, at, 'minigame_help', {
      type: 'minigame-help',
      id: `x_${idOf(game)}_${ally.id}_${at}`,
      act: { disabled: !canHelp(player, ally, game), link: true },
      msg: `needs one more ${game.unit.toLowerCase()} for "${game.name}".`,
    }),
  );

/** Makes a neighbour call for help. Each of them does so once a day. */
function callAsNeighbour({ neighbours }: World, neighbour: Player): void {
  const turn = neighbour.id + today();
  const [enemy] = neighbours.filter((other) => other !== neighbour && other.guild !== neighbour.guild).slice(turn % 7);
  const quests = PLACES.filter(({ level }) => level <= neighbour.level).flatMap((place) => place.quests);
  const quest = quests[turn % quests.length];
  if (turn % 3 === 2 && enemy) callAllies(neighbour, 'punch', enemy.id, enemy.name);
  else if (quest) callAllies(neighbour, 'quest', quest.id, quest.name);
}

/** Returns the boost requests from the player's Inner Circle. */
const boostRequestsFor = (player: Player): TimedEntry[] =>
  [...player.circle.keys()].flatMap((ally) =>
    boostRequestsOf(ally).map(([key, since]) =>
      entryOf(ally, since, 'share', {
        type: 'request-boost',
        act: { key, disabled: !canBoost(player, ally, key) },
        msg: key === 'energy' ? 'needs energy for the last mile.' : 'is out of breath and needs stamina.',
      }),
    ),
  );

/** Each neighbour wishes for one of these items, and for the next one the day after. */
const NEIGHBOUR_WISHES: ItemId[] = ['rope', 'net', 'knife', 'feather'];

function wishEntry(player: Player, ally: Player): TimedEntry[] {
  const act = { disabled: !canGive(player, ally) };
  const item = ally.isNeighbour ? NEIGHBOUR_WISHES[(ally.id + today()) % NEIGHBOUR_WISHES.length] : wishesOf(ally)[0];
  if (!item) return [];
  // Only real players have a wishlist that the client can open.
  const type = ally.isNeighbour ? 'gift-send' : 'gift-wishlist-send';
  const msg = `would love this gift: ${ITEMS[item].name}.`;
  return [entryOf(ally, startOfDay(), 'request', { type, id: `x_${item}_${ally.id}`, act, msg })];
}

function chieftainCall(player: Player, ally: Player): TimedEntry[] {
  const since = openCallTime(ally, player);
  if (!since) return [];
  const msg = 'is looking for Elite Chieftains.';
  return [entryOf(ally, since, 'recruit', { type: 'contract-help', id: `x_${ally.id}`, act: { link: true }, msg })];
}

const guildEntry = (ally: Player): TimedEntry[] =>
  ally.guild
    ? [
        entryOf(ally, ally.isNeighbour ? startOfDay() : memberSince(ally), 'factions', {
          msg: 'belongs to',
          display_faction: true,
          connected_faction_id: ally.guild.id,
          connected_faction_name: ally.guild.name,
        }),
      ]
    : [];

const startOfDay = (): number => now() - (now() % DAY);

const MAX_ENTRIES = 60;

/** Returns the player's feed, latest entry first. */
export function feedOf(world: World, player: Player): TimedEntry[] {
  const allies = [...player.allies];
  const entries = [
    ...battlesOfFriends(world, player).map(({ boss, owner, since }) =>
      entryOf(owner, since, 'boss', {
        type: 'boss-view',
        id: `x_${boss.id}_${owner.id}_${since}`,
        act: { link: true },
        msg: `is fighting ${boss.name}.`,
      }),
    ),
    ...berserkerOffersFor(player).map((ally) =>
      entryOf(ally, offerOf(ally), 'boost_share', { type: 'boost', act: {}, msg: 'is sharing a Berserker Boost.' }),
    ),
    ...boostRequestsFor(player),
    ...allies.flatMap((ally) => [
      ...helpCallsOf(world, ally),
      ...minigameCallsOf(player, ally),
      ...chieftainCall(player, ally),
      ...wishEntry(player, ally),
      ...guildEntry(ally),
    ]),
  ];
  return entries.sort((one, other) => other.ts - one.ts).slice(0, MAX_ENTRIES);
}

const isOfKind = (kind: string, { event }: TimedEntry): boolean =>
  kind === 'all' || kind === (event === 'boost_share' ? 'share' : event);

/** The client expects this entry when a filter finds nothing. */
const EMPTY_FEED = { u_id: 0, alias: '', msg: 'Your Feed is currently empty.' };

export const feed = answers({
  'load_social_new/': ({ world, player }) => ({ social: feedOf(world, player), filter_events: KINDS }),
  'load_social_new/personal/:kind': ({ world, player }, kind) => {
    const entries = feedOf(world, player).filter((entry) => isOfKind(kind, entry));
    return { social: entries.length ? entries : [EMPTY_FEED], filter_events: KINDS };
  },

  // Answers to calls for help. The path begins with the friend's id, except for a slap.
  'do_quest_help/:friend/:quest': ({ world, player }, friend, quest) =>
    answerCallRequest(player, world.players.get(Number(friend)), 'quest', quest),
  'do_quest_help/:friend/:quest/1': ({ world, player }, friend, quest) =>
    answerCallRequest(player, world.players.get(Number(friend)), 'quest', quest),
  'do_help_attack/:friend/:target': ({ world, player }, friend, target) =>
    answerCallRequest(player, world.players.get(Number(friend)), 'battle', target),
  'do_punch_help/:punch/:friend': ({ world, player }, target, friend) =>
    answerCallRequest(player, world.players.get(Number(friend)), 'punch', target),
});
