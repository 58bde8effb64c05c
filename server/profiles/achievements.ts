import type { AchievementGroup, AchievementsAnswer, AchievementTile } from '../../src/game/achievements/answers';
import { answers } from '../answers';
import {
  ACHIEVEMENT_SECTIONS,
  type Achievement,
  type AchievementSection,
  achievementPictureOf,
  addAchievements,
  allAchievements,
  CATEGORIES,
  type Category,
  countEarned,
  hasEarned,
} from '../world/achievements';
import type { ActionCounts } from '../world/actions';
import type { Player } from '../world/player';
import { lifetimeStatsOf } from './lifetime-stats';

const atLevel = (id: number, level: number, name: string, picture: string): Achievement => ({
  id,
  name,
  src: achievementPictureOf(picture),
  isEarned: (player) => player.level >= level,
});
const afterActions = (
  id: number,
  action: keyof ActionCounts,
  times: number,
  name: string,
  picture: string,
): Achievement => ({
  id,
  name,
  src: achievementPictureOf(picture),
  isEarned: (player) => lifetimeStatsOf(player)[action] >= times,
});

addAchievements(
  {
    category: 'player',
    name: 'Growing Up',
    achievements: [
      atLevel(921, 5, 'Allowed to Hold the Axe', 'copper_battle_axe'),
      atLevel(922, 10, 'Known by Name', 'viking_helmet'),
      atLevel(923, 25, 'Asked for Advice', 'beard'),
      atLevel(924, 50, 'In a Song, Badly Rhymed', 'harp'),
    ],
  },
  {
    category: 'player',
    name: 'Making Oneself Useful',
    achievements: [
      afterActions(931, 'finds', 10, 'Finders, Keepers', 'open_treasure_chest'),
      afterActions(932, 'help', 5, 'Came When Called', 'hunting_horn'),
      afterActions(933, 'bosses', 1, 'Bigger Than You', 'sea_dragon'),
      afterActions(934, 'bosses', 10, 'Still Bigger Than You', 'kraken_tentacle'),
    ],
  },
);

/** Achievements that can't be earned any more. */
const OLD_ACHIEVEMENTS: AchievementTile[] = [
  { ach_id: 991, name: 'Knew the Old Harbour', src: achievementPictureOf('steel_harbor_dock') },
];

export const achievements = answers({
  // Opens the first category in which the player has earned something.
  'load_achievements/': ({ player }) => {
    const [first] = ACHIEVEMENT_SECTIONS;
    return page(
      player,
      (ACHIEVEMENT_SECTIONS.find(({ achievements }) => countEarned(player, achievements)) ?? first)?.category,
    );
  },
  'load_achievements/:category': ({ player }, category) => page(player, category),
});

function page(player: Player, current: string | undefined): AchievementsAnswer {
  const titles = Object.entries(CATEGORIES) as [Category, string][];
  return {
    filter: { filters: titles.map(([type, title]) => ({ type, title, current: type === current })) },
    data: ACHIEVEMENT_SECTIONS.filter(({ category }) => category === current).map((group) =>
      groupRecord(player, group),
    ),
    feats: [OLD_ACHIEVEMENTS],
    user_count: countEarned(player),
    total: allAchievements().length,
  };
}

const groupRecord = (player: Player, { name, achievements }: AchievementSection): AchievementGroup => ({
  name,
  count: countEarned(player, achievements),
  total: achievements.length,
  a_data: achievements.map((achievement) => ({
    ach_id: achievement.id,
    name: achievement.name,
    src: achievement.src,
    earn: hasEarned(player, achievement),
    skl: achievement.skl,
    ofr: achievement.ofr,
  })),
});
