import { ZEPLanguage } from '../../../plugins';
import { isEmpty } from '../../../views/server-values';
import type { ArenaProfile, Strength } from '../../answers';

type Fighter = NonNullable<ArenaProfile['user']>;

interface Fact {
  name: string;
  value: unknown;
}

const DETAILS = {
  health: 'health',
  health_perk: 'health_perk',
  min_dmg: 'min_atk_dmg',
  def_mode_ts: 'def_mode_time',
  def_rchg_ts: 'def_recharge_time',
  def_dmg_per: 'def_dmg_per',
} as const;

const STATS = { attacks: 'attacks', kills: 'kills', wins: 'wins', loses: 'loses', biggest: 'biggest_atk' } as const;

const STRENGTHS = ['personal', 'weapon', 'armor', 'armed', 'vehicle', 'total', 'total_mod'] as const;
/** Of `basic`, which some have in place of all that. */
const BASIC = ['armed', 'total_mod'] as const;

type Word = (typeof DETAILS)[keyof typeof DETAILS] | (typeof STATS)[keyof typeof STATS] | (typeof STRENGTHS)[number];
const say = (word: Word) => ZEPLanguage.fetch(`battle_arena.${word}`);

/** As far as they are there. */
const factsOf = (words: Record<string, Word>, values?: object): Fact[] =>
  Object.entries(words)
    .map(([field, word]) => ({ name: say(word), value: (values as Record<string, unknown> | undefined)?.[field] }))
    .filter(({ value }) => !isEmpty(value));

export const detailsOf = (fighter?: Fighter): Fact[] => factsOf(DETAILS, fighter);
export const statsOf = (stats?: ArenaProfile['stats']): Fact[] => factsOf(STATS, stats);

export function strengthsOf(strengths: Fighter['strength']): (Strength & { name: string })[] {
  const { basic, ...rest } = strengths ?? {};
  const rowsOf = <K extends Word>(names: readonly K[], values?: { [Name in K]?: Strength }) =>
    names.flatMap((name) => {
      const strength = values?.[name];
      return strength ? [{ name: say(name), ...strength }] : [];
    });
  return [...rowsOf(STRENGTHS, rest), ...rowsOf(BASIC, basic)];
}
