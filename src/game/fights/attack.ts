import { OrrinMobile } from '../application';
import { startOpening } from '../application/navigation/opening';
import { fightResult } from '../application/navigation/screens';
import type { Tapped } from '../views/purchases';
import { showResultInPassing } from '../views/transactions';
import type { ZEPView } from '../views/zep-view';
import type { FightAnswer, Opponent } from './answers';

/** Where a fight began, which is where the way back leads, and the stamina that an attack takes. */
export interface FightOrigin {
  is_hitlist?: boolean;
  is_rival?: boolean;
  stamina_boost?: number;
  /** The same two once more, on the screen that shows them already. */
  attack_again?: boolean;
}

type AttackPath =
  | `do_attack_target_new/${string}`
  | `do_attack_target_dead/${string}`
  | `do_hitlist_attack_target_new/${string}`
  | `random_fight//${string}`;

export interface Attack {
  path: AttackPath;
  /** The code of a bounty. */
  data?: { hlc?: string };
}

type Target = Opponent['u_id'];

/** The path names the stamina beyond the first. Without any the server takes one. */
export const attackOn = (id: Target, stamina?: number): Attack => ({
  path: `do_attack_target_new/${id}${stamina === undefined ? '' : `/${stamina - 1}`}`,
});
export const attackOnUndead = (id: Target): Attack => ({ path: `do_attack_target_dead/${id}` });
export const attackForBounty = (id: Target, hlc?: string): Attack => ({
  path: `do_hitlist_attack_target_new/${id}`,
  data: { hlc },
});

/** Attacks, and shows what came of it. */
export async function fight(view: ZEPView, tap: Tapped, attack: Attack, origin: FightOrigin): Promise<void> {
  const answer = await strike(view, tap, attack, origin.attack_again ? 'again' : 'list');
  if (answer) fightResult().render(origin, answer);
}

/** Attacks whoever is there. `nobody` runs when none is left. */
export async function fightAnyone(view: ZEPView, tap: Tapped, stamina: number, nobody: () => void): Promise<void> {
  const answer = await strike(view, tap, { path: `random_fight//${stamina - 1}` }, 'random');
  if (!answer) return;
  if (answer.response?.txn === undefined || answer.error === 'empty') nobody();
  else fightResult().render({ stamina_boost: stamina }, answer);
}

/** The answer, if there is one and the player hasn't left meanwhile: then they hear of it in passing. */
async function strike(
  view: ZEPView,
  tap: Tapped,
  { path, data }: Attack,
  type: 'list' | 'again' | 'random',
): Promise<FightAnswer | undefined> {
  OrrinMobile.logAnalyticsEvent('battle', { action: 'attack', type });
  const isPresent = view.trackPresence();
  const isLast = startOpening();
  // A fight is meant for now: by the time the connection is back, it would be another one.
  const answer = await view.buy(tap, path, { can_queue: false, data });
  if (!answer || (isPresent() && isLast())) return answer ?? undefined;
  showResultInPassing(answer);
  return undefined;
}
