import type { BattleAchievement } from '../../src/game/cards/progress/answers';
import { achievementPictureOf, addAchievements, earn } from '../world/achievements';
import type { Player } from '../world/player';
import { fightStatsOf, onFight } from './rules';

const GOALS = [
  { id: 901, name: 'Known in the Fjord', info: 'Win 10 fights.', feat: 'wins', count: 10, picture: 'laurels' },
  { id: 902, name: 'Known Beyond It', info: 'Win 100 fights.', feat: 'wins', count: 100, picture: 'drakkar' },
  { id: 903, name: 'A Bad Neighbour', info: 'Knock out 5 opponents.', feat: 'kills', count: 5, picture: 'skull' },
] as const;
type Goal = (typeof GOALS)[number];
const SKILL_POINTS = 1;

const isOpen = (player: Player, { feat, count }: Goal): boolean => fightStatsOf(player)[feat] < count;

addAchievements({
  category: 'battle',
  name: 'Fights',
  achievements: GOALS.map((goal) => ({
    id: goal.id,
    name: goal.name,
    src: achievementPictureOf(goal.picture),
    skl: SKILL_POINTS,
  })),
});

onFight((player) => {
  for (const goal of GOALS) if (!isOpen(player, goal)) earn(player, goal.id, `${goal.name}: ${goal.info}`);
});

/** Returns the player's progress towards achievements that they haven't earned yet. */
export function achievementsOf(player: Player): Record<number, BattleAchievement> {
  const open = GOALS.filter((goal) => isOpen(player, goal));
  const records = open.map((goal) => {
    const percent = Math.floor((100 * fightStatsOf(player)[goal.feat]) / goal.count);
    const words = { image_path: achievementPictureOf(goal.picture), name_text: goal.name, info_text: goal.info };
    return { ...words, skill_points: SKILL_POINTS, percent_completed: percent, rounded_percent_completed: percent };
  });
  return { ...records };
}
