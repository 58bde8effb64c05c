import type { TrophyAnswer, TrophySlot } from '../../src/game/achievements/answers';
import { answers } from '../answers';
import { createStore, whenWelcomed } from '../world';
import { type Achievement, allAchievements, hasEarned } from '../world/achievements';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';

const PLACES = 3;

/** Achievements that each player has chosen to show. Neighbours show the first ones that they have earned. */
const trophyCases = createStore((_player: Player) => ({
  chosen: undefined as (Achievement | undefined)[] | undefined,
}));
whenWelcomed((player) => {
  trophyCases(player).chosen = [];
});

const shownBy = (player: Player): (Achievement | undefined)[] => {
  const { chosen } = trophyCases(player);
  const achievements = chosen ?? allAchievements().filter((each) => hasEarned(player, each));
  return Array.from({ length: PLACES }, (_, place) => achievements[place]);
};

export const trophyCase = (player: Player): TrophySlot[] =>
  shownBy(player).map((shown) => (shown ? { ach_id: shown.id, image_url: shown.src, title: shown.name } : {}));

/** Puts an achievement in the place of `old`. Without a new achievement, the place becomes empty. */
function change(player: Player, old: Achievement | undefined, id?: string): TrophyAnswer {
  const shown = shownBy(player);
  const place = shown.indexOf(old);
  const next = id === undefined ? undefined : allAchievements().find((each) => each.id === Number(id));
  if (place < 0) return refusal(old ? "This achievement isn't in your trophy case." : 'Your trophy case is full.');
  if (id !== undefined && !(next && hasEarned(player, next)))
    return refusal("You haven't earned this achievement yet.");
  const other = next ? shown.indexOf(next) : -1;
  if (other >= 0 && (!old || other === place)) return refusal('This achievement is already in your trophy case.');
  // If both achievements are in the trophy case, they swap places.
  if (other >= 0) shown[other] = old;
  shown[place] = next;
  trophyCases(player).chosen = shown;
  return { txn: true, trophy_case: trophyCase(player) };
}

/** Stands for an achievement with an unknown id. It is never in a trophy case, so requests for it are refused. */
const UNKNOWN: Achievement = { id: 0, name: '', src: '' };
const trophyWith = (id: string): Achievement => allAchievements().find((each) => each.id === Number(id)) ?? UNKNOWN;

export const trophies = answers({
  get_trophy_case_achievement_data: ({ player }) => ({ trophy_case: trophyCase(player) }),
  'equip_trophy_case_achievement/:new': ({ player }, id) => change(player, undefined, id),
  'unequip_trophy_case_achievement/:old': ({ player }, id) => change(player, trophyWith(id)),
  'swap_trophy_case_achievements/:old/:new': ({ player }, old, id) => change(player, trophyWith(old), id),
});
