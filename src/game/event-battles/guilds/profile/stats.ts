import { formatFull } from '../../../application/words/number-formats';
import { ZEPLanguage } from '../../../plugins';
import { isEmpty, numberIn } from '../../../views/server-values';
import type { GuildWarProfile } from '../../answers';

const TALLY = ['wins', 'losses', 'kills', 'deaths'] as const;

interface Group {
  title: string;
  note?: string;
  facts: { name: string; value: string }[];
}

type Word = 'total_stats' | 'vs_stats' | 'your_perks' | 'war_points' | 'attacks' | (typeof TALLY)[number];
type OwnWord = 'attack_strength' | 'defense_strength' | 'min_atk_dmg' | 'heal_per_token';
type Rank = 'division_rank' | 'overall_rank';

const say = (key: Word | OwnWord | Rank | 'total_modified' | 'wp') => ZEPLanguage.fetch(`faction_wars.${key}`);

const fact = (name: Word | OwnWord | Rank, value: unknown, star = '') => ({
  name: `${say(name)}${star}`,
  value: formatFull(value),
});

/** What the player can do comes first, then what the guild has done. */
export function groupsOf(guild: GuildWarProfile, isOwn: boolean): Group[] {
  const { self, vs, war_points, attacks, division_rank, rank } = guild;
  const points = fact('war_points', war_points);
  const own: Group[] = !isEmpty(self)
    ? [
        {
          title: say('your_perks'),
          note: `*${say('total_modified')}`,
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
    title: say('total_stats'),
    facts: [
      { ...points, value: `${points.value} ${say('wp')}` },
      fact('attacks', attacks),
      ...TALLY.map((name) => fact(name, guild[name])),
      ...(isOwn && numberIn(division_rank) ? [fact('division_rank', division_rank)] : []),
      ...(isOwn && numberIn(rank) ? [fact('overall_rank', rank)] : []),
    ],
  };
  const versus = !isEmpty(vs) ? [{ title: say('vs_stats'), facts: TALLY.map((name) => fact(name, vs[name])) }] : [];
  return [...own, total, ...versus];
}
