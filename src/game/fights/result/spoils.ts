import type { Markup } from '../../../framework/names';
import { ZEPLanguage } from '../../plugins';
import { type Amount, gainsOf, itemTile, safeMarkup } from '../../shell';
import { flagIn, isTruthy, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { FightAnswer, FightResponse } from '../answers';
import type { Outcome } from './outcome';

const texts = () => ZEPLanguage.getDictionary('fight_response');

/** Returns everything that the player has won and spent. */
export function gains({ error_flag, response = {} }: FightAnswer, { kind, won }: Outcome): Amount[] {
  if (isTruthy(error_flag)) return [];
  const { hitlist_cash, hitlist_xp_bonus, cash, xp, stamina, gp } = response;
  const dictionary = texts();
  return gainsOf(
    ['coin', hitlist_cash, dictionary.bounty],
    ['other', hitlist_cash && hitlist_xp_bonus, dictionary.xp],
    ['coin', won ? cash : asLoss(cash)],
    ['other', won ? xp : asLoss(xp), dictionary.xp],
    ['other', gp, dictionary.gp],
    ['spent', kind === 'fight' ? asLoss(stamina) : 0, dictionary.stamina],
  );
}

/** Makes a number negative, since the server may leave out the sign. Other texts stay as they are. */
const asLoss = (count?: Numeric): Numeric | undefined => -Math.abs(numberIn(count)) || count;

export function drop({ error_flag, response = {} }: FightAnswer): object | false {
  const { has_drop, inv_out } = response;
  const [item] = flagIn(has_drop) && !isTruthy(error_flag) ? listOf(inv_out) : [];
  if (!item) return false;
  const dictionary = texts();
  const rarity = flagIn(item.rare) ? 'rare' : 'common';
  return { rarity, kind: `${dictionary[rarity]} ${dictionary.battle} ${dictionary.drop}`, ...itemTile(item) };
}

export const refusalNote = ({ msg, penalty }: FightResponse): Markup =>
  `${safeMarkup(msg)}${penalty ? `.<br><br>${safeMarkup(penalty)}` : ''}` as Markup;
