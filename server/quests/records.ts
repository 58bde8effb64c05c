// Quests and places in the form in which the client reads them.
import type { Journey, Location, QuestList, Quest as QuestRecord } from '../../src/game/quests/answers';
import { ITEMS, itemRecord } from '../world/items';
import type { Player } from '../world/player';
import { withExtensions } from './extensions';
import { PLACES, type Place, pictureOf, type Quest } from './places';
import { needsOf, payFor, progressIn, questProgressOf, STARS, timesDone } from './rules';

export function questList(player: Player): QuestList {
  const { place } = questProgressOf(player);
  const list: QuestList = {
    quests: place.quests.map((quest) => questRecord(player, place, quest)),
    location: { loc_name: place.name, loc_img: pictureOf(place) },
    loc_data: journey(player, place),
  };
  return withExtensions(list, (extension) => extension.list?.(player));
}

/**
 * Returns a quest for the list. `isDone` is set right after the player has done the quest, to announce a completed
 * star.
 */
export function questRecord(player: Player, place: Place, quest: Quest, isDone = false): QuestRecord {
  const { level = place.level } = quest;
  const { coins, xp } = payFor(player, place, quest);
  const times = timesDone(player, quest);
  const stars = Math.min(STARS, Math.floor(times / place.times));
  // The bar stays full until the player starts the next star.
  const isFull = stars === STARS || (times > 0 && times % place.times === 0);
  const record: QuestRecord = {
    id: quest.id,
    name: quest.name,
    en: quest.energy,
    cash_val: coins,
    xp: `+${xp} XP`,
    kills: quest.kills,
    rate: isFull ? 100 : Math.floor((100 * (times % place.times)) / place.times),
    locked: player.level < level ? { msg: `Level ${level}` } : undefined,
    inv_in: needsOf(player, quest).map(({ item, count, missing }) => ({
      ...itemRecord(item),
      qty: count,
      is_short: missing > 0,
      need: missing,
      cost: ITEMS[item].cost,
      upkeep: ITEMS[item].upkeep ?? 0,
      link: ITEMS[item].cost ? undefined : `quests/${item}`,
    })),
    inv_out: quest.finds && [itemRecord(quest.finds)],
    ach: {
      current_completes: stars,
      star_count: STARS,
      target_achieved: isDone && isFull && times <= STARS * place.times,
      is_complete: stars === STARS,
      img: pictureOf(place),
    },
  };
  return withExtensions(record, (extension) => extension.quest?.(quest));
}

export function journey(player: Player, here: Place): Journey {
  const progress = progressIn(player, here);
  return {
    current: here.id,
    loc_name: here.name,
    loc_prog: progress,
    loc_complete: progress === 100,
    loc_item: PLACES.map((place) =>
      withExtensions(placeRecord(player, place), (extension) => extension.place?.(player, place)),
    ),
  };
}

const placeRecord = (player: Player, place: Place): Location => ({
  loc_id: place.id,
  loc_name: place.name,
  loc_src: pictureOf(place),
  locked: player.level < place.level && warningOf(place),
  progress: player.level < place.level ? undefined : progressIn(player, place),
});

export const warningOf = ({ warning, level }: Place): string => `${warning} Come back at level ${level}.`;
