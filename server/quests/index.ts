import type { Unlock } from '../../src/game/models/player-record';
import type { QuestList, QuestOutcome, QuestRefusal, TravelAnswer } from '../../src/game/quests/answers';
import { answers } from '../answers';
import { CDN } from '../hosts/addresses';
import { callAllies, hasCalled } from '../world/calls';
import { armRecord, type ItemId, itemRecord } from '../world/items';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';
import { withExtensions } from './extensions';
import { questsAtHome } from './home';
import { PLACES, type Place, pictureOf, type Quest } from './places';
import { questList, questRecord, warningOf } from './records';
import { buyMissing, doQuest, type Gain, newestPlace, questProgressOf, timesDone } from './rules';

/** Announce the places that a new level unlocks. */
addToRecord((player) => {
  const { level, newLevels } = player;
  const opened = PLACES.filter((place) => place.level > level - newLevels && place.level <= level);
  const unlocks = opened.map(
    (place): Unlock => ({
      type: 'location',
      title: place.name,
      img: pictureOf(place).slice(CDN.length),
      attrs: [{ name: 'loc', value: place.id }],
    }),
  );
  return withExtensions({ unlocks }, (extension) => extension.opened?.(player, opened));
});

const adventures = answers({
  'load_quest/': ({ player }) => questList(player),
  'load_quest/1': ({ player }) => visitPlace(player, newestPlace(player)),

  'do_location_new/:place/:source': ({ player }, id) => travel(player, id),
  'do_location/:place': ({ player }, id) => visitPlace(player, placeWith(id)),
  'do_location/:place/quest': ({ player }, id) => visitPlace(player, placeWith(id)),
  'do_location/:place/quest/:quest': ({ player }, id) => visitPlace(player, placeWith(id)),

  'do_quest/:quest': ({ player }, id) => {
    const [place, quest] = findQuest((entry) => entry.id === Number(id));
    if (!place || !quest) return { quest_response: REFUSALS.level };
    const result = doQuest(player, place, quest);
    const isDone = typeof result === 'object';
    return {
      quests: [questRecord(player, place, quest, isDone)],
      quest_response: isDone ? outcome(player, quest, result) : REFUSALS[result],
    };
  },
  'do_ask_for_quest_help/': ({ player, text }) => {
    const id = Number(text('quest_id'));
    const [, quest] = findQuest((entry) => entry.id === id);
    if (!quest) return { response: refusal("This quest doesn't exist.") };
    if (hasCalled(player, 'quest', id)) return { response: refusal("You've already called your allies.") };
    callAllies(player, 'quest', id, quest.name);
    return { response: { txn: true, msg: 'Your allies are on their way!', footer: "They'll be here soon." } };
  },

  'do_quest_buy/:quest': ({ player }, id) => {
    const [, quest] = findQuest((entry) => entry.id === Number(id));
    const bought = quest ? buyMissing(player, quest) : 'unsold';
    if (typeof bought === 'string') return { quest_response: refusal(NOT_SOLD[bought]) };
    return { quest_response: { txn: true, itm_prchs: true, items: bought.map(itemRecord) } };
  },
  'find_quest_by_item/:item': ({ player }, item) => {
    const [place, quest] = findQuest(({ finds }) => finds === item);
    return { quests: visitPlace(player, place), l_id: place?.id, q_id: quest?.id };
  },
});

export const quests = [adventures, questsAtHome].flat();

const REFUSALS: Record<'level' | 'items' | 'energy', QuestRefusal> = {
  level: { txn: false },
  items: { txn: false, act: { class: 'quest-buy-items' } },
  energy: { txn: false, act: { icon: 'en' } },
};
const NOT_SOLD = {
  unsold: "You can't buy this item, but you can find it.",
  coins: "You don't have enough coins.",
};

const placeWith = (id: string): Place | undefined => PLACES.find((place) => place.id === Number(id));

/** Returns the first quest that fits, and its place. */
function findQuest(fits: (quest: Quest) => boolean): [Place?, Quest?] {
  const place = PLACES.find(({ quests }) => quests.some(fits));
  return [place, place?.quests.find(fits)];
}

/** Returns the place, or the reason why the player can't go there. */
export function placeOrReason({ level }: Player, id: string): Place | string {
  const place = placeWith(id);
  if (!place) return "This place doesn't exist.";
  return level < place.level ? warningOf(place) : place;
}

function travel(player: Player, id: string): TravelAnswer {
  const place = placeOrReason(player, id);
  return typeof place === 'string' ? { travel: false, msg: place } : { ...visitPlace(player, place), travel: true };
}

/** Moves the player to the place if it is unlocked, and returns the quests of the current place. */
function visitPlace(player: Player, place?: Place): QuestList {
  if (place && player.level >= place.level) {
    questProgressOf(player).place = place;
    player.extraFields.loc_name = place.name;
  }
  return questList(player);
}

function outcome(player: Player, quest: Quest, { coins, xp, gps, found }: Gain): QuestOutcome {
  const { id, story, kills } = quest;
  const answer: QuestOutcome = {
    txn: true,
    title: story,
    cash: `+${coins.toLocaleString('en')}`,
    xp: `+${xp} XP`,
    gps,
    kills,
    inv_out: found && [foundItem(player, found)],
    help_button: !hasCalled(player, 'quest', id),
    ...assistance(player, quest),
  };
  return withExtensions(answer, (extension) => extension.outcome?.(player, quest, timesDone(player, quest)));
}

/** Lets an ally help with some quests, or suggests finding one. */
function assistance(player: Player, quest: Quest): Partial<QuestOutcome> {
  const times = timesDone(player, quest);
  const ally = [...player.circle.keys()][times % player.circle.size];
  if (ally && times % 5 === 2) return { alliance_assist: { squad_user: { u_id: ally.id, name: ally.name } } };
  if (times % 5 === 4) return { alliance_assist: { space_avail: 1 }, can_share_contract: true };
  return {};
}

const foundItem = ({ items }: Player, item: ItemId) => ({
  ...armRecord(item),
  qty: 1,
  own: items[item] ?? 0,
});
