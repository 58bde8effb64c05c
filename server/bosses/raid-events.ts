// Events around raids: bounties, games, shops. They count what players do in raids and add fields to the answers.
import type { BossActionResponse, BossListAnswer, RaidHeader } from '../../src/game/bosses/answers';
import type { World } from '../world';
import { mergeAnswers } from '../world/merge';
import type { Player } from '../world/player';
import type { Battle } from './battles';

interface RaidAction {
  /** A combined attack and heal counts as two actions. A kill counts for everybody who has helped. */
  kind: 'attack' | 'heal' | 'kill';
  battle: Battle;
  /** Damage done, or health healed. */
  points: number;
}

export interface RaidEvent {
  /** Runs after each action in a raid, also after those of neighbours. */
  onAction?(player: Player, action: RaidAction): void;
  /** Returns fields for the list of raids. */
  list?(player: Player, world: World): Partial<BossListAnswer>;
  /** Returns fields for the header of an opened raid. */
  header?(player: Player, battle: Battle): RaidHeader;
  /** Returns fields for the answer to an action. Runs after `onAction`. */
  result?(player: Player, battle: Battle): Partial<BossActionResponse>;
}

const events: RaidEvent[] = [];

/** Registers an event: addRaidEvent({ list: (player) => ({ raid_bounty: bountiesOf(player) }) }). */
export const addRaidEvent = (event: RaidEvent): void => void events.push(event);

export const raidEvents = {
  onAction(player: Player, action: RaidAction): void {
    if (action.battle.boss.kind === 'raid') for (const event of events) event.onAction?.(player, action);
  },
  list: (player: Player, world: World): Partial<BossListAnswer> =>
    mergeAnswers({}, ...events.map((event) => event.list?.(player, world) ?? {})),
  header: (player: Player, battle: Battle): RaidHeader =>
    mergeAnswers({}, ...events.map((event) => event.header?.(player, battle) ?? {})),
  result: (player: Player, battle: Battle): Partial<BossActionResponse> =>
    mergeAnswers({}, ...events.map((event) => event.result?.(player, battle) ?? {})),
};
