import { flagIn } from '../../views/server-values';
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

/** Decides once for the whole screen. */
export function outcomeOf(answer: FightAnswer, { is_hitlist, is_rival }: FightOrigin): Outcome {
  const outcome = { ...judge(answer, Boolean(is_hitlist)) };
  outcome.over ||= flagIn(answer.response?.disable_target_attack) ?? false;
  const isUndead = answer.atk_type === 'attack_dead';
  if (isUndead) outcome.over = true;
  if (isUndead || is_rival) outcome.random = false;
  return outcome;
}

function judge({ response = {}, ...answer }: FightAnswer, isHitlist: boolean): Outcome {
  const { txn, action, msg = '', hitlist_cash = null, blocked } = response;
  const yes = flagIn(txn);
  const [fell = false, isDead = false, isIntro] = [response.att_dead, response.def_dead, answer.intro_active].map(
    flagIn,
  );
  const outcome: Outcome = { kind: 'refused', fell: false, random: false, over: false };

  if (action) {
    const won = yes !== false;
    switch (action.state) {
      case 'offer-stamina':
        return { ...outcome, kind: 'tired' };
      case 'heal-user':
        return { ...outcome, kind: 'weak' };
      case 'attack':
        return { ...outcome, kind: 'fight', won, fell, random: !won && !fell && !isIntro };
      case 'bounty-attack':
        return { ...outcome, kind: 'fight', won };
      default:
        return outcome;
    }
  }
  if (yes) {
    const random = isDead && !fell && !isIntro && !isHitlist;
    return { ...outcome, kind: 'fight', won: true, fell, random, over: isDead };
  }
  const lost = { ...outcome, won: false, fell, random: !isHitlist, over: true };
  if (txn === 'false' || (yes === false && hitlist_cash !== null)) return { ...lost, kind: 'fight' };
  if (yes === false && isDead) return { ...lost, kind: 'late' };
  const random = isIntro ? msg.includes('XP range') : !isHitlist;
  return { ...outcome, kind: flagIn(blocked) ? 'blocked' : 'refused', random };
}
