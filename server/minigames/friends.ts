import { countActions } from '../world/actions';
import { createPeriodStore, DAY, MINUTE, now, today } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { addToHistory } from '../world/history';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { schedule } from '../world/schedule';
import type { Game } from './game';
import { GAMES, gameWith } from './games';

/** Today's calls for help of each player, with their times, and the calls that the player has answered. */
const callsToday = createPeriodStore(DAY, (player: Player) => ({
  asked: new Map<Game, number>(neighbourCalls(player).map((game) => [game, now()])),
  helped: new Set<string>(),
}));

/** Returns the games for which a neighbour asks for help today. Each neighbour does so every third day. */
function neighbourCalls({ id, isNeighbour }: Player): Game[] {
  const turn = id + today();
  return isNeighbour && turn % 3 === 0 ? GAMES.filter((_, place) => place === (turn / 3) % GAMES.length) : [];
}

const TOO_LATE = 'Your friend no longer needs help.';

/** Asks the player's allies for help. The neighbours among them help one after the other. */
export function askFriends(player: Player, id: string): { txn: boolean; msg: string } {
  const game = gameWith(id);
  if (!game) return refusal('This minigame is over.');
  const { asked } = callsToday(player);
  if (asked.has(game)) return refusal("You've already called your allies.");
  asked.set(game, now());
  const neighbours = [...player.allies].filter(({ isNeighbour }) => isNeighbour);
  for (const [place, ally] of neighbours.entries()) {
    schedule(player, (place + 1) * MINUTE, () => void giveOne(ally, player, game));
  }
  return { txn: true, msg: 'Your allies are on their way!' };
}

/** Returns the games for which an ally has asked for help today. */
export const gamesWithCalls = (ally: Player): [Game, at: number][] => [...callsToday(ally).asked];

export const canHelp = (helper: Player, friend: Player, game: Game): boolean =>
  !callsToday(helper).helped.has(keyOf(friend, game)) && hasRoom(helper, friend, game);

/** Gives a friend one more key, chip or arrow. */
export function helpFriend(helper: Player, friend: Player | undefined, id: string): { txn: boolean; msg: string } {
  const game = gameWith(id);
  if (!game || !friend) return refusal(TOO_LATE);
  if (friend === helper) return refusal("You can't help yourself.");
  const key = keyOf(friend, game);
  const { helped } = callsToday(helper);
  if (helped.has(key)) return refusal(`You've already helped ${escapeHtml(friend.name)} today.`);
  if (!giveOne(helper, friend, game)) return refusal(TOO_LATE);
  helped.add(key);
  countActions(helper, { answers: 1 });
  return { txn: true, msg: `You gave ${escapeHtml(friend.name)} one more ${game.unit.toLowerCase()}.` };
}

const keyOf = ({ id }: Player, { type }: Game): string => `${id} ${type}`;

/** Each friend can help once, until the game's limit is reached. */
function hasRoom(helper: Player, friend: Player, game: Game): boolean {
  const { helpers } = game.stateOf(friend);
  return helpers.size < game.friends && !helpers.has(helper);
}

function giveOne(helper: Player, friend: Player, game: Game): boolean {
  if (!hasRoom(helper, friend, game)) return false;
  const { stock, helpers, feed } = game.stateOf(friend);
  helpers.add(helper);
  stock.add(1);
  feed.unshift(`${helper.name} brought you one more ${game.unit.toLowerCase()}.`);
  addToHistory(friend, {
    type: 'help',
    title: 'Help',
    text: `${helper.name} helped you in ${game.name}.`,
    other: helper,
  });
  return true;
}
