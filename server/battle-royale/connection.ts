import type { MatchRequests } from '../../src/game/battle-royale/match/protocol';
import type { World } from '../world';
import type { Fighter } from './fighter';
import type { Seat } from './lobby';
import type { Match, MatchConnection } from './match';
import { allow, isDamaged, type Ware } from './purchases';
import { whoseRequest } from './signed-requests';

type Deed = (match: Match, fighter: Fighter, payload: Record<string, unknown>, line: MatchConnection) => void;

const buying =
  (ware: Ware): Deed =>
  (match, fighter, { itemId }, line) => {
    const refusal = allow(fighter, ware, String(itemId ?? ''));
    if (refusal) match.say(fighter, refusal);
    else if (ware === 'medkit') line.emit('medkitPurchaseInitResponse');
    else if (ware === 'vitality') line.emit('vitalityPurchaseInitResponse');
    else line.emit('itemLockResponse', String(itemId));
  };

const DEEDS: Partial<Record<keyof MatchRequests, Deed>> = {
  attackPlayer: (match, fighter, { targetId }) => match.attack(fighter, String(targetId)),
  runaway: (match, fighter) => match.runAway(fighter),
  useMedkitBoost: (match, fighter) => match.heal(fighter),
  useVitalityBoost: (match, fighter) => match.refresh(fighter),
  equipItem: (match, fighter, { itemId }) => match.canAct(fighter) && fighter.equip(String(itemId)),
  canPlayerBuyMedkit: buying('medkit'),
  canPlayerBuyVitalityBoost: buying('vitality'),
  initRepairItem: (match, fighter, payload, line) =>
    isDamaged(fighter, String(payload.itemId)) && buying('repair')(match, fighter, payload, line),
};

/** Here the server speaks first. */
export function connectToMatch(line: MatchConnection, world: World): void {
  let seat: Seat | undefined;

  /** Whoever comes with a signed request of somebody else, or of another match, has to go. */
  const hear = (event: keyof MatchRequests, answer: (seat: Seat, payload: unknown) => void) =>
    line.on(event, (sr, payload) => {
      const known = whoseRequest(world, sr);
      if (!known || (seat && seat.fighter !== known.fighter) || (!seat && event !== 'auth_user')) line.disconnect();
      else answer(known, payload);
    });

  hear('auth_user', (known) => {
    seat = known;
    line.emit('authUserResponse');
  });
  hear('update_sr', () => line.emit('updateSrResponse'));
  hear('getGamePlayer', ({ match, fighter }) =>
    line.emit('getGamePlayerResponse', { gameId: match.id, id: fighter.id }),
  );
  hear('getGameState', ({ match, fighter }) => {
    match.advance();
    line.emit('getGameStateResponse', match.stateFor(fighter));
    if (match.lines.has(line)) return;
    match.lines.set(line, fighter);
    const clock = setInterval(() => match.advance(), 1000);
    // Also when the server closes.
    line.on('disconnect', () => {
      clearInterval(clock);
      match.lines.delete(line);
    });
  });
  for (const [event, act] of Object.entries(DEEDS)) {
    hear(event as keyof MatchRequests, ({ match, fighter }, payload) => {
      match.advance();
      act(match, fighter, (payload ?? {}) as Record<string, unknown>, line);
      match.tellChanges();
    });
  }
  for (const event of ['disconnectSocket', 'leave_game'] as const) {
    hear(event, ({ match, fighter }) => {
      match.leave(fighter);
      line.emit('kill_connection', { gameId: match.id });
    });
  }
  line.emit('mounted');
}
