import type { MatchRequests } from '../../src/game/battle-royale/match/protocol';
import type { World } from '../world';
import type { Fighter } from './fighter';
import type { Seat } from './lobby';
import type { Match, MatchConnection } from './match';
import { approvePurchase, isDamaged, type Purchase } from './purchases';
import { seatOfRequest } from './signed-requests';

type Action = (match: Match, fighter: Fighter, payload: Record<string, unknown>, connection: MatchConnection) => void;

const buying =
  (purchase: Purchase): Action =>
  (match, fighter, { itemId }, connection) => {
    const refusal = approvePurchase(fighter, purchase, String(itemId ?? ''));
    if (refusal) match.showMessage(fighter, refusal);
    else if (purchase === 'medkit') connection.emit('medkitPurchaseInitResponse');
    else if (purchase === 'vitality') connection.emit('vitalityPurchaseInitResponse');
    else connection.emit('itemLockResponse', String(itemId));
  };

const ACTIONS: Partial<Record<keyof MatchRequests, Action>> = {
  attackPlayer: (match, fighter, { targetId }) => match.attack(fighter, String(targetId)),
  runaway: (match, fighter) => match.runAway(fighter),
  useMedkitBoost: (match, fighter) => match.heal(fighter),
  useVitalityBoost: (match, fighter) => match.restoreVitality(fighter),
  equipItem: (match, fighter, { itemId }) => match.canAct(fighter) && fighter.equip(String(itemId)),
  canPlayerBuyMedkit: buying('medkit'),
  canPlayerBuyVitalityBoost: buying('vitality'),
  initRepairItem: (match, fighter, payload, connection) =>
    isDamaged(fighter, String(payload.itemId)) && buying('repair')(match, fighter, payload, connection),
};

/** Serves a player's connection to a match. The server sends the first event. */
export function connectToMatch(connection: MatchConnection, world: World): void {
  let seat: Seat | undefined;

  /** Handles an event. Closes the connection if its signed request belongs to another player or match. */
  const handle = (event: keyof MatchRequests, answer: (seat: Seat, payload: unknown) => void) =>
    connection.on(event, (sr, payload) => {
      const known = seatOfRequest(world, sr);
      if (!known || (seat && seat.fighter !== known.fighter) || (!seat && event !== 'auth_user'))
        connection.disconnect();
      else answer(known, payload);
    });

  handle('auth_user', (known) => {
    seat = known;
    connection.emit('authUserResponse');
  });
  handle('update_sr', () => connection.emit('updateSrResponse'));
  handle('getGamePlayer', ({ match, fighter }) =>
    connection.emit('getGamePlayerResponse', { gameId: match.id, id: fighter.id }),
  );
  handle('getGameState', ({ match, fighter }) => {
    match.advance();
    connection.emit('getGameStateResponse', match.stateFor(fighter));
    if (match.connections.has(connection)) return;
    match.connections.set(connection, fighter);
    const clock = setInterval(() => match.advance(), 1000);
    // Runs when the server closes, too.
    connection.on('disconnect', () => {
      clearInterval(clock);
      match.connections.delete(connection);
    });
  });
  for (const [event, act] of Object.entries(ACTIONS)) {
    handle(event as keyof MatchRequests, ({ match, fighter }, payload) => {
      match.advance();
      act(match, fighter, (payload ?? {}) as Record<string, unknown>, connection);
      match.emitChanges();
    });
  }
  for (const event of ['disconnectSocket', 'leave_game'] as const) {
    handle(event, ({ match, fighter }) => {
      match.leave(fighter);
      // The player leaves on all devices. This connection isn't on the list if it hasn't requested the state yet.
      const others = [...match.connections.keys()].filter((other) => match.connections.get(other) === fighter);
      for (const each of new Set([connection, ...others])) each.emit('kill_connection', { gameId: match.id });
    });
  }
  connection.emit('mounted');
}
