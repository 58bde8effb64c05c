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
/** Rows of `basic`, a short form that some profiles have instead of the rows above. */
const BASIC = ['armed', 'total_mod'] as const;

type TextKey = (typeof DETAILS)[keyof typeof DETAILS] | (typeof STATS)[keyof typeof STATS] | (typeof STRENGTHS)[number];
const textOf = (key: TextKey) => ZEPLanguage.fetch(`battle_arena.${key}`);

/** Pairs each known value with its name. */
const factsOf = (names: Record<string, TextKey>, values?: object): Fact[] =>
  Object.entries(names)
    .map(([field, key]) => ({ name: textOf(key), value: (values as Record<string, unknown> | undefined)?.[field] }))
    .filter(({ value }) => !isEmpty(value));

export const detailsOf = (fighter?: Fighter): Fact[] => factsOf(DETAILS, fighter);
export const statsOf = (stats?: ArenaProfile['stats']): Fact[] => factsOf(STATS, stats);

export function strengthsOf(strengths: Fighter['strength']): (Strength & { name: string })[] {
  const { basic, ...rest } = strengths ?? {};
  const rowsOf = <K extends TextKey>(names: readonly K[], values?: { [Name in K]?: Strength }) =>
    names.flatMap((name) => {
      const strength = values?.[name];
      return strength ? [{ name: textOf(name), ...strength }] : [];
    });
  return [...rowsOf(STRENGTHS, rest), ...rowsOf(BASIC, basic)];
}
