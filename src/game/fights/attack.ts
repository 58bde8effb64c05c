import { OrrinMobile } from '../application';
import { startOpening } from '../application/navigation/opening';
import { fightResult } from '../application/navigation/screens';
import type { Tapped } from '../views/purchases';
import { isSameId, listOf } from '../views/server-values';
import type { ZEPView } from '../views/zep-view';
import type { FightAnswer, Hitlist, Opponent } from './answers';

/** Where the fight was started. The back button leads there. */
export interface FightOrigin {
  is_hitlist?: boolean;
  is_rival?: boolean;
  /** Stamina that the attack spends. */
  stamina_boost?: number;
  /** Whether this repeats an attack from the result screen, which then stays open. */
  attack_again?: boolean;
}

type AttackPath =
  | `do_attack_target_new/${string}`
  | `do_attack_target_dead/${string}`
  | `do_hitlist_attack_target_new/${string}`
  | `random_fight//${string}`;

export interface Attack {
  path: AttackPath;
  /** `hlc` is the code of a bounty. */
  data?: { hlc?: string };
}

type Target = Opponent['u_id'];

/** The path contains the extra stamina: 0 for an attack with 1 stamina. Without it, the attack spends 1. */
export const attackOn = (id: Target, stamina?: number): Attack => ({
  path: `do_attack_target_new/${id}${stamina === undefined ? '' : `/${stamina - 1}`}`,
});
export const attackOnUndead = (id: Target): Attack => ({ path: `do_attack_target_dead/${id}` });
export const attackForBounty = (id: Target, hlc?: string): Attack => ({
  path: `do_hitlist_attack_target_new/${id}`,
  data: { hlc },
});

/**
 * Attacks an opponent and shows the result. If the answer to an attack for a bounty gets lost, the player may have earned
 * it: `onBountyGone` runs if the bounty is no longer listed.
 */
export async function fight(
  view: ZEPView,
  tap: Tapped,
  attack: Attack,
  origin: FightOrigin,
  onBountyGone?: () => void,
): Promise<void> {
  const answer = await requestAttack(view, tap, attack, origin.attack_again ? 'again' : 'list');
  if (answer) fightResult().render(origin, answer);
  const code = attack.data?.hlc;
  if (answer !== null || !code) return;
  const check = (_: unknown, { battle }: Hitlist) => {
    if (!listOf(battle).some(({ hl_code }) => isSameId(hl_code, code))) onBountyGone?.();
  };
  view.refreshFrom('load_hitlist/', check, 'type');
}

/** Attacks a random opponent. `onNobodyLeft` runs if there is none. */
export async function fightRandomOpponent(
  view: ZEPView,
  tap: Tapped,
  stamina: number,
  onNobodyLeft: () => void,
): Promise<void> {
  const answer = await requestAttack(view, tap, { path: `random_fight//${stamina - 1}` }, 'random');
  if (!answer) return;
  if (answer.response?.txn === undefined || answer.error === 'empty') onNobodyLeft();
  else fightResult().render({ stamina_boost: stamina }, answer);
}

/**
 * Sends the attack. Returns null if the answer got lost, and nothing if the player has left meanwhile: a toast then shows
 * the result.
 */
async function requestAttack(
  view: ZEPView,
  tap: Tapped,
  { path, data }: Attack,
  type: 'list' | 'again' | 'random',
): Promise<FightAnswer | null | undefined> {
  OrrinMobile.logAnalyticsEvent('battle', { action: 'attack', type });
  const isPresent = view.trackPresence();
  const isLast = startOpening();
  // Don't send the attack later if the device is offline: the situation would have changed.
  const answer = await view.buy(tap, path, { can_queue: false, data });
  if (!answer || (isPresent() && isLast())) return answer;
  fightResult().showInPassing(answer);
  return undefined;
}
