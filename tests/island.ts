import { lobbyFor, type Seat, seatOf } from '../server/battle-royale/lobby';
import { newestIn, type Player } from './player';

/**
 * All boats are there by now, and nobody strikes before `hurryMatch`: a busy machine needs its time to follow. However
 * well the player does, no card of a new level will lie over the lobby.
 */
function hurryBoats(player: Player): void {
  const { world } = player.server;
  const account = newestIn(world);
  account.experience = -1000;
  lobbyFor(world, account).first -= 60_000;
  seatIn(player).match.begins = Date.now() + 60_000;
}

/** From the lobby to the first blow of a match. */
export async function landAndStrike(player: Player): Promise<void> {
  hurryBoats(player);
  await player.sees('Match begins in:');
  hurryMatch(player, 10);
  await player.press('#br_game_attack');
  await player.sees('You dealt');
}

/** So many seconds go by on the island. */
export function hurryMatch(player: Player, seconds: number): void {
  const { match } = seatIn(player);
  match.begins = Math.min(match.begins, Date.now()) - seconds * 1000;
}

function seatIn({ server: { world } }: Player): Seat {
  const seat = seatOf(world, newestIn(world));
  if (!seat) throw new Error('The player is in no match');
  return seat;
}
