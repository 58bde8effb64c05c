import type { RoyaleAchievement } from '../../src/game/battle-royale/answers';
import { lifetimeStatsOf } from '../profiles/tally';
import { achievementPictureOf } from '../world/achievements';
import { onActions } from '../world/actions';
import type { Player } from '../world/player';

interface Feat {
  name: string;
  description: string;
  picture: string;
  deed: 'royaleKills' | 'pinatas' | 'matches' | 'podiums';
  times: number;
  cash: number;
  exp?: number;
}

/** In the order in which they are shown. */
const FEATS: Feat[] = [
  { name: 'Got There', description: 'Sail in a match', picture: 'drakkar', deed: 'matches', times: 1, cash: 200 },
  {
    name: 'Nothing Personal',
    description: 'Send somebody home',
    picture: 'crossed_axes',
    deed: 'royaleKills',
    times: 1,
    cash: 400,
    exp: 5,
  },
  { name: 'Sweet Tooth', description: 'Open 3 pinatas', picture: 'present', deed: 'pinatas', times: 3, cash: 600 },
  {
    name: 'Nearly Dry',
    description: 'Be among the last three',
    picture: 'podium',
    deed: 'podiums',
    times: 1,
    cash: 1000,
    exp: 10,
  },
  {
    name: 'Known on the Beach',
    description: 'Send 10 players home',
    picture: 'skull_crossed_bones',
    deed: 'royaleKills',
    times: 10,
    cash: 2500,
    exp: 25,
  },
];

onActions((player, deeds) => {
  for (const { deed, times, cash, exp = 0 } of FEATS) {
    const count = lifetimeStatsOf(player)[deed];
    const before = count - (deeds[deed] ?? 0);
    if (before >= times || count < times) continue;
    player.cash += cash;
    player.gainExperience(exp);
  }
});

export const achievementsOf = (player: Player): RoyaleAchievement[] =>
  FEATS.map(({ name, description, picture, deed, times, cash, exp }, i) => {
    const count = Math.min(times, lifetimeStatsOf(player)[deed]);
    return {
      value: i + 1,
      complete: count >= times,
      image: achievementPictureOf(picture),
      name,
      description,
      cash,
      exp,
      progress: Math.floor((100 * count) / times),
    };
  });
