// Events that live on raids: bounties, games, shops. They hear what players do there, and add to what these are told.
import type { BossActionResponse, BossListAnswer, RaidHeader } from '../../src/game/bosses/answers';
import type { World } from '../world';
import { mergeAnswers } from '../world/merge';
import type { Player } from '../world/player';
import type { Battle } from './battles';

interface RaidDeed {
  /** An attack that also heals is both, one after the other. Of a kill everybody hears who has helped. */
  kind: 'attack' | 'heal' | 'kill';
  battle: Battle;
  /** Taken from the boss, or given back to the party. */
  points: number;
}

export interface RaidEvent {
  /** What neighbours do counts, too. */
  hear?(player: Player, deed: RaidDeed): void;
  /** Beside the list of raids. */
  list?(player: Player, world: World): Partial<BossListAnswer>;
  /** Above a raid that is opened. */
  header?(player: Player, battle: Battle): RaidHeader;
  /** With what came of an action, after `hear`. */
  result?(player: Player, battle: Battle): Partial<BossActionResponse>;
}

const events: RaidEvent[] = [];

/** For example: addRaidEvent({ list: (player) => ({ raid_bounty: bountiesOf(player) }) }). */
export const addRaidEvent = (event: RaidEvent): void => void events.push(event);

export const raidEvents = {
  hear(player: Player, deed: RaidDeed): void {
    if (deed.battle.boss.kind === 'raid') for (const event of events) event.hear?.(player, deed);
  },
  list: (player: Player, world: World): Partial<BossListAnswer> =>
    mergeAnswers({}, ...events.map((event) => event.list?.(player, world) ?? {})),
  header: (player: Player, battle: Battle): RaidHeader =>
    mergeAnswers({}, ...events.map((event) => event.header?.(player, battle) ?? {})),
  result: (player: Player, battle: Battle): Partial<BossActionResponse> =>
    mergeAnswers({}, ...events.map((event) => event.result?.(player, battle) ?? {})),
};
