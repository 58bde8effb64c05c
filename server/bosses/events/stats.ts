// Statistics of what players do in raids, this week and in total. All events use them.
import { createPeriodStore, WEEK } from '../../world/clock';
import type { Player } from '../../world/player';
import { addRaidEvent } from '../raid-events';

interface RaidStats {
  attack: number;
  heal: number;
  kill: number;
  damage: number;
}
const noStats = (): RaidStats => ({ attack: 0, heal: 0, kill: 0, damage: 0 });

interface StatsRecord {
  thisWeek: RaidStats;
  ever: RaidStats;
}
export const raidStatsOf = createPeriodStore(
  WEEK,
  (_player: Player, last?: StatsRecord): StatsRecord => ({ thisWeek: noStats(), ever: last?.ever ?? noStats() }),
);

addRaidEvent({
  onAction(player, { kind, points }) {
    const records = raidStatsOf(player);
    for (const stats of [records.thisWeek, records.ever]) {
      stats[kind] += 1;
      if (kind === 'attack') stats.damage += points;
    }
  },
  list(player) {
    const { attack, heal, kill, damage } = raidStatsOf(player).ever;
    const stats = { Attacks: attack, Heals: heal, Kills: kill, Damage: damage };
    const personal_stats = Object.entries(stats).map(([cat_title, score]) => ({
      cat_title,
      score: score.toLocaleString('en'),
    }));
    return { leaderboard: { personal_stats } };
  },
});
