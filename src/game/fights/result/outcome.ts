import { flagIn } from '../../views/server-values';
import type { FightAnswer } from '../answers';
import type { FightOrigin } from '../attack';

/** Outcome of an attack. */
export interface Outcome {
  /** A fight, or the reason why there was none. For "refused", the server's message explains it. */
  kind: 'fight' | 'no_health' | 'no_stamina' | 'too_late' | 'blocked' | 'refused';
  /** Undefined if there was no fight. */
  won?: boolean;
  /** Whether the player was knocked out. */
  isKnockedOut: boolean;
  /** Whether to suggest a random fight next. */
  offersRandom: boolean;
  /** Whether this opponent can't be attacked again. */
  isOver: boolean;
}

/** Reads the outcome from the server's answer, so that the screen only has to draw it. */
export function outcomeOf(answer: FightAnswer, { is_hitlist, is_rival }: FightOrigin): Outcome {
  const outcome = { ...outcomeOfResponse(answer, Boolean(is_hitlist)) };
  outcome.isOver ||= flagIn(answer.response?.disable_target_attack) ?? false;
  const isUndead = answer.atk_type === 'attack_dead';
  if (isUndead) outcome.isOver = true;
  if (isUndead || is_rival) outcome.offersRandom = false;
  return outcome;
}

function outcomeOfResponse({ response = {}, ...answer }: FightAnswer, isHitlist: boolean): Outcome {
  const { txn, action, msg = '', hitlist_cash = null, blocked } = response;
  const yes = flagIn(txn);
  const [isKnockedOut = false, isDead = false, isIntro] = [
    response.att_dead,
    response.def_dead,
    answer.intro_active,
  ].map(flagIn);
  const outcome: Outcome = { kind: 'refused', isKnockedOut: false, offersRandom: false, isOver: false };

  if (action) {
    const won = yes !== false;
    switch (action.state) {
      case 'offer-stamina':
        return { ...outcome, kind: 'no_stamina' };
      case 'heal-user':
        return { ...outcome, kind: 'no_health' };
      case 'attack':
        return { ...outcome, kind: 'fight', won, isKnockedOut, offersRandom: !won && !isKnockedOut && !isIntro };
      case 'bounty-attack':
        return { ...outcome, kind: 'fight', won };
      default:
        return outcome;
    }
  }
  if (yes) {
    const offersRandom = isDead && !isKnockedOut && !isIntro && !isHitlist;
    return { ...outcome, kind: 'fight', won: true, isKnockedOut, offersRandom, isOver: isDead };
  }
  const lost: Outcome = { ...outcome, won: false, isKnockedOut, offersRandom: !isHitlist, isOver: true };
  if (txn === 'false' || (yes === false && hitlist_cash !== null)) return { ...lost, kind: 'fight' };
  if (yes === false && isDead) return { ...lost, kind: 'too_late' };
  const offersRandom = isIntro ? msg.includes('XP range') : !isHitlist;
  return { ...outcome, kind: flagIn(blocked) ? 'blocked' : 'refused', offersRandom };
}
