import { formatFull } from '../../../application/formatting/number-formats';
import { ZEPLanguage } from '../../../plugins';
import { isEmpty, numberIn } from '../../../views/server-values';
import type { GuildWarProfile } from '../../answers';

const FIGHT_COUNTS = ['wins', 'losses', 'kills', 'deaths'] as const;

interface Group {
  title: string;
  note?: string;
  facts: { name: string; value: string }[];
}

type TextKey = 'total_stats' | 'vs_stats' | 'your_perks' | 'war_points' | 'attacks' | (typeof FIGHT_COUNTS)[number];
type OwnTextKey = 'attack_strength' | 'defense_strength' | 'min_atk_dmg' | 'heal_per_token';
type Rank = 'division_rank' | 'overall_rank';

const textOf = (key: TextKey | OwnTextKey | Rank | 'total_modified' | 'wp') => ZEPLanguage.fetch(`faction_wars.${key}`);

const fact = (name: TextKey | OwnTextKey | Rank, value: unknown, star = '') => ({
  name: `${textOf(name)}${star}`,
  value: formatFull(value),
});

/** Returns the player's strength, the guild's record and its record against the player's guild, as far as known. */
export function groupsOf(guild: GuildWarProfile, isOwn: boolean): Group[] {
  const { self, vs, war_points, attacks, division_rank, rank } = guild;
  const points = fact('war_points', war_points);
  const own: Group[] = !isEmpty(self)
    ? [
        {
          title: textOf('your_perks'),
          note: `*${textOf('total_modified')}`,
          facts: [
            fact('attack_strength', self.atk_str, '*'),
            fact('defense_strength', self.def_str, '*'),
            fact('min_atk_dmg', self.dmg_perk),
            fact('heal_per_token', self.heal_perk),
          ],
        },
      ]
    : [];
  const total = {
    title: textOf('total_stats'),
    facts: [
      { ...points, value: `${points.value} ${textOf('wp')}` },
      fact('attacks', attacks),
      ...FIGHT_COUNTS.map((name) => fact(name, guild[name])),
      ...(isOwn && numberIn(division_rank) ? [fact('division_rank', division_rank)] : []),
      ...(isOwn && numberIn(rank) ? [fact('overall_rank', rank)] : []),
    ],
  };
  const versus = !isEmpty(vs)
    ? [{ title: textOf('vs_stats'), facts: FIGHT_COUNTS.map((name) => fact(name, vs[name])) }]
    : [];
  return [...own, total, ...versus];
}
