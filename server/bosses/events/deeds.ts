// What players do in the raids of a week. All events live on it.
import { createPeriodStore, WEEK } from '../../world/clock';
import type { Player } from '../../world/player';
import { addRaidEvent } from '../raid-events';

interface RaidDeeds {
  attack: number;
  heal: number;
  kill: number;
  damage: number;
}
const none = (): RaidDeeds => ({ attack: 0, heal: 0, kill: 0, damage: 0 });

interface Book {
  deeds: RaidDeeds;
  ever: RaidDeeds;
}
export const deedsOf = createPeriodStore(
  WEEK,
  (_player: Player, last?: Book): Book => ({ deeds: none(), ever: last?.ever ?? none() }),
);

addRaidEvent({
  hear(player, { kind, points }) {
    const book = deedsOf(player);
    for (const deeds of [book.deeds, book.ever]) {
      deeds[kind] += 1;
      if (kind === 'attack') deeds.damage += points;
    }
  },
  list(player) {
    const { attack, heal, kill, damage } = deedsOf(player).ever;
    const stats = { Attacks: attack, Heals: heal, Kills: kill, Damage: damage };
    const personal_stats = Object.entries(stats).map(([cat_title, score]) => ({
      cat_title,
      score: score.toLocaleString('en'),
    }));
    return { leaderboard: { personal_stats } };
  },
});
