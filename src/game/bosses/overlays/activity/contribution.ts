import { OrrinMobile } from '../../../application';
import { ZEPLanguage } from '../../../plugins';
import { flagIn, listOf, type Numeric, numberIn } from '../../../views/server-values';
import type { BossBattleData } from '../../record';
import type { BossInfo } from '../answers';

/** Returns the variables for the player's contribution to a battle. */
export function contribution({ contrib, is_raid }: BossInfo, { theme_lang }: BossBattleData): object | undefined {
  if (!contrib) return undefined;
  const { dmg = 0, taken = 0, atk_count = 0, xp = 0, cash = 0, ts } = contrib;
  const short = (value: Numeric) => OrrinMobile.commaSplitNumber(OrrinMobile.formatNumber(value));
  const facts = [
    !flagIn(is_raid) && { name: ZEPLanguage.fetch('boss_activity.taken'), value: short(taken) },
    { name: theme_lang?.dmg_num || ZEPLanguage.fetch('boss_activity.attacks'), value: short(atk_count) },
    { name: ZEPLanguage.fetch('boss_activity.xp_gained'), value: short(xp) },
    { name: ZEPLanguage.fetch('boss_activity.coins_gained'), value: short(cash) },
  ];
  const dealt = theme_lang?.dmg_tot || ZEPLanguage.fetch('boss_activity.dealt');
  return { dmg: short(dmg), dealt, facts: facts.filter(Boolean), last: ts };
}

/** Returns the items that are stronger against this boss. */
export function weaknesses({ weak }: BossInfo): object | undefined {
  if (!weak) return undefined;
  const items = listOf(weak.items).map(({ atk, atk_buff, def, def_buff, ...item }) => ({
    ...item,
    attack: boostedValue(atk, atk_buff),
    defense: boostedValue(def, def_buff),
  }));
  return { desc: weak.desc, items };
}

/** Returns a value with its increase, or false if the item doesn't have this value. */
function boostedValue(value: Numeric, buff: Numeric): object | false {
  const total = numberIn(value) + numberIn(buff);
  return total > 0 && { total, buff };
}
