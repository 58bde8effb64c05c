import { createStore } from '../world';
import { addAchievements, earn } from '../world/achievements';
import { countActions, limitAction } from '../world/actions';
import { purseBonus } from '../world/chieftains';
import { addGamerPoints } from '../world/gamer-points';
import { ITEMS, type ItemId } from '../world/items';
import { pay } from '../world/money';
import type { Player } from '../world/player';
import { whenVeteran } from '../world/veterans';
import { PLACES, type Place, pictureOf, type Quest } from './places';

/** Stars of a quest. The last one masters it. */
export const STARS = 3;
/** Number of times that a quest must be done for each item that the player finds. */
const FIND_INTERVAL = 3;
/** Gamer points for each point of Energy at the player's newest place. */
const GAMER_POINTS = 50;

/** The player's current place, and how often they have done each quest. */
export const questProgressOf = createStore((_player: Player) => ({
  place: PLACES[0] as Place,
  done: new Map<number, number>(),
}));

export const timesDone = (player: Player, { id }: Quest): number => questProgressOf(player).done.get(id) ?? 0;

/** Returns the progress in percent. A place is finished when each quest has one star. */
export function progressIn(player: Player, { quests, times }: Place): number {
  const done = quests.reduce((sum, quest) => sum + Math.min(timesDone(player, quest), times), 0);
  return Math.floor((100 * done) / (times * quests.length));
}

limitAction('stars', (player) =>
  PLACES.flatMap(({ quests, times, level }) => quests.map((quest) => ({ quest, times, level: quest.level ?? level })))
    .filter(({ level }) => level <= player.level)
    .every(({ quest, times }) => timesDone(player, quest) >= STARS * times),
);

/** Returns the last place that the player has unlocked. */
export const newestPlace = ({ level }: Player): Place | undefined =>
  PLACES.filter((place) => place.level <= level).at(-1);

export interface Need {
  item: ItemId;
  count: number;
  /** Number that the player still has to find or buy. */
  missing: number;
}

export const needsOf = ({ items }: Player, { needs = {} }: Quest): Need[] =>
  (Object.entries(needs) as [ItemId, number][]).map(([item, count]) => ({
    item,
    count,
    missing: Math.max(0, count - (items[item] ?? 0)),
  }));

interface Pay {
  coins: number;
  xp: number;
}
export type Gain = Pay & { gps: number; found?: ItemId };

export const payFor = (player: Player, { coins, xp }: Place, { energy }: Quest): Pay => ({
  coins: Math.round(energy * coins * (1 + (player.bonusGold + purseBonus(player)) / 100)),
  xp: Math.round(energy * xp),
});

/** Does a quest and returns the reward, or what the player lacks. A refused quest costs nothing. */
export function doQuest(player: Player, place: Place, quest: Quest): Gain | 'level' | 'items' | 'energy' {
  if (player.level < (quest.level ?? place.level)) return 'level';
  if (needsOf(player, quest).some(({ missing }) => missing)) return 'items';
  if (!player.energy.spend(quest.energy)) return 'energy';

  const done = timesDone(player, quest) + 1;
  questProgressOf(player).done.set(quest.id, done);
  const pay = payFor(player, place, quest);
  const isNew = place === newestPlace(player) && done <= STARS * place.times;
  const gps = isNew ? addGamerPoints(player, { quest: quest.energy * GAMER_POINTS }) : 0;
  const found = done % FIND_INTERVAL === 0 ? quest.finds : undefined;
  player.cash += pay.coins;
  if (found) player.gainItem(found);
  player.gainExperience(pay.xp);
  if (done === STARS * place.times) earn(player, quest.id, `You've mastered the quest "${quest.name}"!`);
  const stars = Number(done % place.times === 0 && done <= STARS * place.times);
  const { energy, kills = 0 } = quest;
  countActions(player, { adventures: 1, energy, finds: Number(Boolean(found)), stars, kills });
  return { ...pay, gps, found };
}

addAchievements(
  ...PLACES.map((place) => ({
    category: 'quest' as const,
    name: place.name,
    achievements: place.quests.map(({ id, name }) => ({ id, name, src: pictureOf(place), ofr: 1 })),
  })),
);

/** Buys only the items that the quest still needs. */
export function buyMissing(player: Player, quest: Quest): ItemId[] | 'unsold' | 'coins' {
  const missing = needsOf(player, quest).filter((need) => need.missing);
  if (missing.some(({ item }) => !ITEMS[item].cost)) return 'unsold';
  const price = missing.reduce((sum, need) => sum + need.missing * (ITEMS[need.item].cost ?? 0), 0);
  if (!pay(player, 'cash', price).txn) return 'coins';
  for (const { item, count } of missing) player.items[item] = count;
  return missing.map(({ item }) => item);
}

whenVeteran((player) => {
  for (const { quests, times } of PLACES) {
    for (const { id } of quests) questProgressOf(player).done.set(id, STARS * times);
  }
});
