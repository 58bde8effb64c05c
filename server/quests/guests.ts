import type { PlayerRecord } from '../../src/game/models/player-record';
import type { Location, QuestList, QuestOutcome, Quest as QuestRecord } from '../../src/game/quests/answers';
import { mergeAnswers } from '../world/merge';
import type { Player } from '../world/player';
import type { Place, Quest } from './places';

/** What another feature adds to adventures. */
export interface Guest {
  place?(player: Player, place: Place): Partial<Location>;
  /** When a new level has opened places. */
  opened?(player: Player, places: Place[]): Pick<PlayerRecord, 'unlocks'>;
  list?(player: Player): Partial<QuestList>;
  quest?(quest: Quest): Partial<QuestRecord>;
  /** When it was done, for the how manieth time. */
  outcome?(player: Player, quest: Quest, times: number): Partial<QuestOutcome>;
}

const guests: Guest[] = [];

/** For example: inviteToQuests({ place: (player, place) => ({ boss: bossAt(player, place) }) }). */
export const inviteToQuests = (guest: Guest): void => void guests.push(guest);

/** withGuests(list, (guest) => guest.list?.(player)) */
export const withGuests = <A extends object>(answer: A, add: (guest: Guest) => Partial<A> | undefined): A =>
  mergeAnswers(answer, ...guests.map((guest) => add(guest) ?? {})) as A;
