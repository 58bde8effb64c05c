import type { Markup } from '../../../framework/names';
import { ZEPLanguage } from '../../plugins';
import { type Amount, gainsOf, itemTile, safeMarkup } from '../../shell';
import { flagIn, isTruthy, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { FightAnswer, FightResponse } from '../answers';
import type { Outcome } from './outcome';

const texts = () => ZEPLanguage.getDictionary('fight_response');

/** What the fight brought, and what it cost. */
export function gains({ error_flag, response = {} }: FightAnswer, { kind, won }: Outcome): Amount[] {
  if (isTruthy(error_flag)) return [];
  const { hitlist_cash, hitlist_xp_bonus, cash, xp, stamina, gp } = response;
  const words = texts();
  return gainsOf(
    ['coin', hitlist_cash, words.bounty],
    ['other', hitlist_cash && hitlist_xp_bonus, words.xp],
    ['coin', won ? cash : lost(cash)],
    ['other', won ? xp : lost(xp), words.xp],
    ['other', gp, words.gp],
    ['spent', kind === 'fight' ? lost(stamina) : 0, words.stamina],
  );
}

/** The server may leave out the sign. What comes in words has its own. */
const lost = (count?: Numeric): Numeric | undefined => -Math.abs(numberIn(count)) || count;

export function drop({ error_flag, response = {} }: FightAnswer): object | false {
  const { has_drop, inv_out } = response;
  const [item] = flagIn(has_drop) && !isTruthy(error_flag) ? listOf(inv_out) : [];
  if (!item) return false;
  const words = texts();
  const rarity = flagIn(item.rare) ? 'rare' : 'common';
  return { rarity, kind: `${words[rarity]} ${words.battle} ${words.drop}`, ...itemTile(item) };
}

export const refusalNote = ({ msg, penalty }: FightResponse): Markup =>
  `${safeMarkup(msg)}${penalty ? `.<br><br>${safeMarkup(penalty)}` : ''}` as Markup;
