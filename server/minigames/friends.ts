import { DAY, keepFor, MINUTE } from '../world/clock';
import { countDeeds } from '../world/deeds';
import type { Player } from '../world/player';
import { soon } from '../world/soon';
import { type Game, gameWith } from './games';

/** Whom a player has asked today, or helped, in which game. */
const today = keepFor(DAY, (_player: Player) => ({ asked: new Set<Game>(), helped: new Set<string>() }));

const TOO_LATE = 'Your friend no longer needs help.';

/** Allies among the neighbours come, one after the other. */
export function askFriends(player: Player, id: string): { txn: boolean; msg: string } {
  const game = gameWith(id);
  if (!game) return { txn: false, msg: 'There is nothing left to help with.' };
  const { asked } = today(player);
  if (asked.has(game)) return { txn: false, msg: 'They heard you the first time.' };
  asked.add(game);
  const neighbours = [...player.allies].filter(({ isNeighbour }) => isNeighbour);
  for (const [place, ally] of neighbours.entries()) {
    soon(player, (place + 1) * MINUTE, () => void bringOne(ally, player, game));
  }
  return { txn: true, msg: 'The horn has been blown. Somebody is looking for their boots.' };
}

/** Who follows a friend's link brings one of what the game is played with. */
export function helpFriend(helper: Player, friend: Player | undefined, id: string): { txn: boolean; msg: string } {
  const game = gameWith(id);
  if (!game || !friend) return { txn: false, msg: TOO_LATE };
  if (friend === helper) return { txn: false, msg: "You can't help yourself. Nobody here can." };
  const key = `${friend.id} ${id}`;
  const { helped } = today(helper);
  if (helped.has(key)) return { txn: false, msg: `You have helped ${friend.name} today.` };
  if (!bringOne(helper, friend, game)) return { txn: false, msg: TOO_LATE };
  helped.add(key);
  countDeeds(helper, { answers: 1 });
  return { txn: true, msg: `${friend.name} has got a ${game.unit.toLowerCase()} from you.` };
}

/** False once enough friends have helped. */
function bringOne(helper: Player, friend: Player, game: Game): boolean {
  const { stock, helpers, feed } = game.book(friend);
  if (helpers.size >= game.friends || helpers.has(helper)) return false;
  helpers.add(helper);
  stock.add(1);
  feed.unshift(`${helper.name}: brought you a ${game.unit.toLowerCase()}`);
  return true;
}
