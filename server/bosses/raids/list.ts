import type { BossListAnswer } from '../../../src/game/bosses/answers';
import type { BossBattleData } from '../../../src/game/bosses/record';
import type { World } from '../../world';
import type { Player } from '../../world/player';
import { reasonNotToJoin } from '../access';
import { battlesIn, ownBattle } from '../battle-store';
import { isFinished, isOpen } from '../battles';
import { raidOfWeek } from '../bosses';
import { raidEvents } from '../raid-events';
import { battleRecord, bossRecord } from '../records';
import { missingKeys, oldKeys, requirement } from './keys';
import { passRecord } from './pass';

/**
 * Returns the raids that the player is in or may join, and this week's raid if the player hasn't started it. That one
 * comes last while keys are missing. Public raids are only listed once the player has joined them.
 */
export function raidBosses(player: Player, world: World): BossBattleData[] {
  const own = ownBattle(player, raidOfWeek());
  const running = battlesIn(world)
    .filter((battle) => battle.party && !isFinished(battle, player))
    .filter(({ isPublic, fighters }) => !isPublic || fighters.has(player))
    .filter((battle) => !reasonNotToJoin(battle, player))
    .map((battle) => battleRecord(player, battle));
  if (own && isOpen(own)) return running;
  return missingKeys(player).length ? [...running, startableRaid(player)] : [startableRaid(player), ...running];
}

export const isRaiding = (player: Player, world: World): boolean =>
  battlesIn(world).some((battle) => battle.party && battle.fighters.has(player) && isOpen(battle));

const startableRaid = (player: Player): BossBattleData =>
  bossRecord(player, raidOfWeek(), missingKeys(player).map(requirement));

/** Returns everything that the raid screen shows beside the list. */
export const raidExtras = (player: Player, world: World): Partial<BossListAnswer> => ({
  raid_active: true,
  raid_keys_enabled: true,
  has_turn_in: oldKeys(player).num > 0,
  turn_in_reward: oldKeys(player),
  ...passRecord(player),
  ...raidEvents.list(player, world),
});
