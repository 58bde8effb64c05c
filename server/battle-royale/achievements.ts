import type { RoyaleAchievement } from '../../src/game/battle-royale/answers';
import { lifetimeStatsOf } from '../profiles/lifetime-stats';
import { achievementPictureOf } from '../world/achievements';
import { onActions } from '../world/actions';
import type { Player } from '../world/player';

interface Achievement {
  name: string;
  description: string;
  picture: string;
  action: 'royaleKills' | 'pinatas' | 'matches' | 'podiums';
  times: number;
  cash: number;
  exp?: number;
}

/** Achievements in their order on the screen. */
const ACHIEVEMENTS: Achievement[] = [
  { name: 'Got There', description: 'Play a match', picture: 'drakkar', action: 'matches', times: 1, cash: 200 },
  {
    name: 'Nothing Personal',
    description: 'Knock out a player',
    picture: 'crossed_axes',
    action: 'royaleKills',
    times: 1,
    cash: 400,
    exp: 5,
  },
  { name: 'Sweet Tooth', description: 'Smash 3 pinatas', picture: 'present', action: 'pinatas', times: 3, cash: 600 },
  {
    name: 'Nearly Dry',
    description: 'Finish in the top three',
    picture: 'podium',
    action: 'podiums',
    times: 1,
    cash: 1000,
    exp: 10,
  },
  {
    name: 'Known on the Beach',
    description: 'Knock out 10 players',
    picture: 'skull_crossed_bones',
    action: 'royaleKills',
    times: 10,
    cash: 2500,
    exp: 25,
  },
];

onActions((player, actions) => {
  for (const { action, times, cash, exp = 0 } of ACHIEVEMENTS) {
    const count = lifetimeStatsOf(player)[action];
    const before = count - (actions[action] ?? 0);
    if (before >= times || count < times) continue;
    player.cash += cash;
    player.gainExperience(exp);
  }
});

export const achievementsOf = (player: Player): RoyaleAchievement[] =>
  ACHIEVEMENTS.map(({ name, description, picture, action, times, cash, exp }, i) => {
    const count = Math.min(times, lifetimeStatsOf(player)[action]);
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
