import type { TrophyAnswer, TrophySlot } from '../../src/game/achievements/answers';
import { answers } from '../answers';
import { createStore, whenWelcomed } from '../world';
import { type Achievement, allAchievements, hasEarned } from '../world/achievements';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';

const PLACES = 3;

/** What each player shows. Neighbours never choose, and show what they have. */
const cases = createStore((_player: Player) => ({ chosen: undefined as (Achievement | undefined)[] | undefined }));
whenWelcomed((player) => {
  cases(player).chosen = [];
});

const shownBy = (player: Player): (Achievement | undefined)[] => {
  const { chosen } = cases(player);
  const achievements = chosen ?? allAchievements().filter((each) => hasEarned(player, each));
  return Array.from({ length: PLACES }, (_, place) => achievements[place]);
};

export const trophyCase = (player: Player): TrophySlot[] =>
  shownBy(player).map((shown) => (shown ? { ach_id: shown.id, image_url: shown.src, title: shown.name } : {}));

/** Puts the achievement where `old` is, or takes that away. Says why not. */
function change(player: Player, old: Achievement | undefined, id?: string): TrophyAnswer {
  const shown = shownBy(player);
  const place = shown.indexOf(old);
  const next = id === undefined ? undefined : allAchievements().find((each) => each.id === Number(id));
  if (place < 0) return refusal(old ? "That one isn't in your trophy case." : 'Your trophy case is full.');
  if (id !== undefined && !(next && hasEarned(player, next))) return refusal('You have yet to earn that one.');
  const other = next ? shown.indexOf(next) : -1;
  if (other >= 0 && (!old || other === place)) return refusal('Everybody can see that one already.');
  // Two that are there already change places.
  if (other >= 0) shown[other] = old;
  shown[place] = next;
  cases(player).chosen = shown;
  return { txn: true, trophy_case: trophyCase(player) };
}

/** Nothing that can be in the case, for an unknown id. */
const NOTHING: Achievement = { id: 0, name: '', src: '' };
const trophyWith = (id: string): Achievement => allAchievements().find((each) => each.id === Number(id)) ?? NOTHING;

export const trophies = answers({
  get_trophy_case_achievement_data: ({ player }) => ({ trophy_case: trophyCase(player) }),
  'equip_trophy_case_achievement/:new': ({ player }, id) => change(player, undefined, id),
  'unequip_trophy_case_achievement/:old': ({ player }, id) => change(player, trophyWith(id)),
  'swap_trophy_case_achievements/:old/:new': ({ player }, old, id) => change(player, trophyWith(old), id),
});
