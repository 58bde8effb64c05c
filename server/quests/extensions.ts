import type { PlayerRecord } from '../../src/game/models/player-record';
import type { Location, QuestList, QuestOutcome, Quest as QuestRecord } from '../../src/game/quests/answers';
import { mergeAnswers } from '../world/merge';
import type { Player } from '../world/player';
import type { Place, Quest } from './places';

/** Fields that another feature adds to the answers of quests. */
export interface QuestExtension {
  place?(player: Player, place: Place): Partial<Location>;
  /** Called when a new level has unlocked places. */
  opened?(player: Player, places: Place[]): Pick<PlayerRecord, 'unlocks'>;
  list?(player: Player): Partial<QuestList>;
  quest?(quest: Quest): Partial<QuestRecord>;
  /** Called when a quest has been done. `times` counts how often the player has done it. */
  outcome?(player: Player, quest: Quest, times: number): Partial<QuestOutcome>;
}

const extensions: QuestExtension[] = [];

/** Adds fields to the answers of quests, such as `{ place: (player, place) => ({ boss: bossAt(player, place) }) }`. */
export const extendQuests = (extension: QuestExtension): void => void extensions.push(extension);

/** Returns an answer together with the fields that the extensions add to it. */
export const withExtensions = <A extends object>(
  answer: A,
  add: (extension: QuestExtension) => Partial<A> | undefined,
): A => mergeAnswers(answer, ...extensions.map((extension) => add(extension) ?? {})) as A;
