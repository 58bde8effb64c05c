import { ZEPLanguage } from '../../plugins';
import { flagIn } from '../../views/server-values';
import type { Breakdown, FightAnswer } from '../answers';

type Values = Breakdown & { user_equipped_items?: number; target_equipped_items?: number };
type TextKey = keyof ReturnType<typeof texts>;

interface Row {
  /** The player's side is first in all pairs. */
  names: [TextKey, TextKey];
  counts: [keyof Values, keyof Values];
  unit?: string;
  strengths?: [keyof Values, keyof Values];
  equal: keyof Values;
  ahead: keyof Values;
}

const ROWS: Row[] = [
  {
    names: ['attack_boost', 'defense_boost'],
    counts: ['user_attack_boost', 'target_defense_boost'],
    unit: '%',
    equal: 'boosts_equal',
    ahead: 'user_boost_win',
  },
  {
    names: ['chieftains', 'chieftains'],
    counts: ['user_generals_count', 'target_generals_count'],
    equal: 'generals_count_equal',
    ahead: 'user_generals_win',
  },
  {
    names: ['battle_items', 'battle_items'],
    counts: ['user_total_fight_items_count', 'target_total_fight_items_count'],
    strengths: ['user_total_fight_items_strength', 'target_total_fight_items_strength'],
    equal: 'fight_items_strength_equal',
    ahead: 'user_fight_items_win',
  },
  {
    names: ['armed_weapons', 'armed_weapons'],
    counts: ['user_equipped_items', 'target_equipped_items'],
    strengths: ['user_armed_strength', 'target_armed_strength'],
    equal: 'armed_strength_equal',
    ahead: 'user_armed_win',
  },
];

const LOOKS = {
  equal: { icon: '', colours: ['', ''] },
  ahead: { icon: 'icon-arrow-up text-moss', colours: ['text-moss', 'text-blood'] },
  behind: { icon: 'icon-arrow-down text-blood', colours: ['text-blood', 'text-moss'] },
};

const texts = () => ZEPLanguage.getDictionary('fight_response');

/** Returns the rows that compare both fighters. */
export function breakdownRows({ response, items }: FightAnswer): object[] {
  const dictionary = texts();
  const values: Values = {
    ...response?.details,
    user_equipped_items: Object.keys(items?.user ?? {}).length,
    target_equipped_items: Object.keys(items?.target ?? {}).length,
  };
  return ROWS.map(({ names, counts, unit = '', strengths, equal, ahead }) => {
    const { icon, colours } = LOOKS[values[equal] !== undefined ? 'equal' : flagIn(values[ahead]) ? 'ahead' : 'behind'];
    const side = (index: 0 | 1) => ({
      count: `${values[counts[index]] ?? 0}${unit}`,
      name: dictionary[names[index]],
      strength: strengths ? `${dictionary[index ? 'def' : 'att']}: ${values[strengths[index]] ?? 0}` : '',
      colour: colours[index],
    });
    return { icon, own: side(0), theirs: side(1) };
  });
}

/** Returns the parts of the sentence that sums up the comparison. */
export function strengthSummary({ total_strength_win, total_strength_diff = 0 }: Breakdown): object {
  const isAhead = flagIn(total_strength_win);
  const dictionary = texts();
  const difference = Number(total_strength_diff);
  return {
    percent: Number.isNaN(difference) ? total_strength_diff : difference.toFixed(2),
    word: isAhead ? dictionary.greater : dictionary.less,
    colour: isAhead ? 'text-moss' : 'text-blood',
  };
}
