import type { BossLoadAnswer } from '../../../src/game/bosses/answers';
import type { World } from '../../world';
import type { Player } from '../../world/player';
import { battleOpened, battleUnavailable } from '../battle-answers';
import { ownBattle, startBattle } from '../battle-store';
import { isOpen } from '../battles';
import { RAID_BOSSES, raidOfWeek } from '../bosses';
import { turnKeys } from './keys';
import { usePass } from './pass';

/** Starts a raid against the boss of the week, or opens the player's running one. Returns undefined for bosses without raids. */
export function startRaid(world: World, player: Player, id: string, by: 'keys' | 'pass'): BossLoadAnswer | undefined {
  const boss = RAID_BOSSES.find((raid) => raid.id === Number(id));
  if (!boss) return undefined;
  const running = ownBattle(player, boss);
  if (running && isOpen(running)) return battleOpened(player, running);
  if (boss !== raidOfWeek()) return battleUnavailable(`${boss.name} is asleep this week. Try another raid boss.`);
  if (by === 'keys' && !turnKeys(player)) return battleUnavailable('You need four different keys to open a raid.');
  if (by === 'pass' && !usePass(player)) return battleUnavailable("You don't have a raid pass.");
  return battleOpened(player, startBattle(world, boss, player));
}
