import { lobbyFor, seatOf } from '../server/battle-royale/lobby';
import type { Player as Account } from '../server/world/player';
import type { Player } from './player';

const accountOf = ({ server }: Player) => [...server.world.players.values()].at(-1) as Account;

/** All boats are full by now. However well the player does, no card of a new level will lie over the lobby. */
export function hurryBoats(player: Player): void {
  const account = accountOf(player);
  account.experience = -1000;
  lobbyFor(player.server.world, account).first -= 30_000;
}

/** So many seconds go by on the island. */
export function hurryMatch(player: Player, seconds: number): void {
  const seat = seatOf(player.server.world, accountOf(player));
  if (!seat) throw new Error('The player is in no match');
  seat.match.begins -= seconds * 1000;
}
