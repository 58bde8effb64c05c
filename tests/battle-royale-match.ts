import { lobbyFor, type Seat, seatOf } from '../server/battle-royale/lobby';
import { newestAccount, type Player } from './player';

/**
 * Fills the lobby at once and delays the first attack until `hurryMatch`, so that slow machines can keep up. The low
 * experience prevents a new level, whose card would cover the lobby.
 */
function fillLobby(player: Player): void {
  const { world } = player.server;
  const account = newestAccount(world);
  account.experience = -1000;
  lobbyFor(world, account).firstJoinedAt -= 60_000;
  seatIn(player).match.startsAt = Date.now() + 60_000;
}

/** Goes from the lobby to the first attack of a match. */
export async function startAndAttack(player: Player): Promise<void> {
  fillLobby(player);
  await player.sees('Match begins in:');
  hurryMatch(player, 10);
  await player.press('#br_game_attack');
  await player.sees('You dealt');
}

/** Moves the match forward by this many seconds. */
export function hurryMatch(player: Player, seconds: number): void {
  const { match } = seatIn(player);
  match.startsAt = Math.min(match.startsAt, Date.now()) - seconds * 1000;
}

function seatIn({ server: { world } }: Player): Seat {
  const seat = seatOf(world, newestAccount(world));
  if (!seat) throw new Error('The player is in no match');
  return seat;
}
