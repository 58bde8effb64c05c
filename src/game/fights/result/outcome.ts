import type { FightAnswer } from '../answers';
import type { FightOrigin } from '../attack';

/** What came of an attack. */
export interface Outcome {
  /** Refusals: too weak, too tired, too late, or any other that the server has words for. */
  kind: 'fight' | 'weak' | 'tired' | 'late' | 'blocked' | 'refused';
  /** Neither, where there was no fight. */
  won?: boolean;
  /** The player fell. */
  fell: boolean;
  /** Time for somebody else. */
  random: boolean;
  /** This opponent can't be attacked again from here. */
  over: boolean;
}

/** The server says it in booleans, numbers and texts. Nothing at all is neither. */
const isYes = (txn: unknown): boolean => [true, 1, '1', 'true'].includes(txn as string);
const isNo = (txn: unknown): boolean => [false, 0, '0', ''].includes(txn as string);

/** Decides once for the whole screen. */
export function outcomeOf(answer: FightAnswer, { is_hitlist, is_rival }: FightOrigin): Outcome {
  const outcome = { ...judge(answer, Boolean(is_hitlist)) };
  outcome.over ||= Boolean(answer.response?.disable_target_attack);
  const isUndead = answer.atk_type === 'attack_dead';
  if (isUndead) outcome.over = true;
  if (isUndead || is_rival) outcome.random = false;
  return outcome;
}

function judge({ response = {}, intro_active }: FightAnswer, isHitlist: boolean): Outcome {
  const { txn, action, msg = '', hitlist_cash, blocked } = response;
  const fell = Boolean(response.att_dead);
  const isDead = Boolean(response.def_dead);
  const outcome: Outcome = { kind: 'refused', fell: false, random: false, over: false };

  if (action) {
    const won = !isNo(txn) && txn !== 'false';
    switch (action.state) {
      case 'offer-stamina':
        return { ...outcome, kind: 'tired' };
      case 'heal-user':
        return { ...outcome, kind: 'weak' };
      case 'attack':
        return { ...outcome, kind: 'fight', won, fell, random: !won && !fell && !intro_active };
      case 'bounty-attack':
        return { ...outcome, kind: 'fight', won };
      default:
        return outcome;
    }
  }
  if (isYes(txn)) {
    const random = isDead && !fell && !intro_active && !isHitlist;
    return { ...outcome, kind: 'fight', won: true, fell, random, over: isDead };
  }
  const lost = { ...outcome, won: false, fell, random: !isHitlist, over: true };
  if (txn === 'false' || (isNo(txn) && hitlist_cash !== undefined)) return { ...lost, kind: 'fight' };
  if (isNo(txn) && isDead) return { ...lost, kind: 'late' };
  const random = intro_active ? msg.includes('XP range') : !isHitlist;
  return { ...outcome, kind: blocked === true ? 'blocked' : 'refused', random };
}
