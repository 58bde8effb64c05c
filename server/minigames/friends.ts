import { countActions } from '../world/actions';
import { createPeriodStore, DAY, today as day, MINUTE, now } from '../world/clock';
import { addToHistory } from '../world/history';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { schedule } from '../world/schedule';
import type { Game } from './game';
import { GAMES, gameWith } from './games';

/** For which games a player has called today, and when; and whom they have helped in which. */
const today = createPeriodStore(DAY, (player: Player) => ({
  asked: new Map<Game, number>(callsByItself(player).map((game) => [game, now()])),
  helped: new Set<string>(),
}));

/** Neighbours want a key every third day, or whatever else they play with. */
function callsByItself({ id, isNeighbour }: Player): Game[] {
  const turn = id + day();
  return isNeighbour && turn % 3 === 0 ? GAMES.filter((_, place) => place === (turn / 3) % GAMES.length) : [];
}

const TOO_LATE = 'Your friend no longer needs help.';

/** Allies among the neighbours come, one after the other. */
export function askFriends(player: Player, id: string): { txn: boolean; msg: string } {
  const game = gameWith(id);
  if (!game) return refusal('There is nothing left to help with.');
  const { asked } = today(player);
  if (asked.has(game)) return refusal('They heard you the first time.');
  asked.set(game, now());
  const neighbours = [...player.allies].filter(({ isNeighbour }) => isNeighbour);
  for (const [place, ally] of neighbours.entries()) {
    schedule(player, (place + 1) * MINUTE, () => void bringOne(ally, player, game));
  }
  return { txn: true, msg: 'The horn has been blown. Somebody is looking for their boots.' };
}

/** What an ally calls for today. */
export const gamesWithCalls = (ally: Player): [Game, at: number][] => [...today(ally).asked];

export const canHelp = (helper: Player, friend: Player, game: Game): boolean =>
  !today(helper).helped.has(keyOf(friend, game)) && hasRoom(helper, friend, game);

/** Who follows a friend's link brings one of what the game is played with. */
export function helpFriend(helper: Player, friend: Player | undefined, id: string): { txn: boolean; msg: string } {
  const game = gameWith(id);
  if (!game || !friend) return refusal(TOO_LATE);
  if (friend === helper) return refusal("You can't help yourself. Nobody here can.");
  const key = keyOf(friend, game);
  const { helped } = today(helper);
  if (helped.has(key)) return refusal(`You have helped ${friend.name} today.`);
  if (!bringOne(helper, friend, game)) return refusal(TOO_LATE);
  helped.add(key);
  countActions(helper, { answers: 1 });
  return { txn: true, msg: `${friend.name} has got one more ${game.unit.toLowerCase()} from you.` };
}

const keyOf = ({ id }: Player, { type }: Game): string => `${id} ${type}`;

/** Enough is enough. */
function hasRoom(helper: Player, friend: Player, game: Game): boolean {
  const { helpers } = game.book(friend);
  return helpers.size < game.friends && !helpers.has(helper);
}

function bringOne(helper: Player, friend: Player, game: Game): boolean {
  if (!hasRoom(helper, friend, game)) return false;
  const { stock, helpers, feed } = game.book(friend);
  helpers.add(helper);
  stock.add(1);
  feed.unshift(`${helper.name}: brought you one more ${game.unit.toLowerCase()}`);
  addToHistory(friend, {
    type: 'help',
    title: 'Help',
    text: `${helper.name} has helped you: ${game.name}.`,
    other: helper,
  });
  return true;
}
