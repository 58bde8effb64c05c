import type { BossLoadAnswer } from '../../../src/game/bosses/answers';
import type { World } from '../../world';
import type { Player } from '../../world/player';
import { isOpen } from '../battles';
import { RAIDS, raidOfWeek } from '../bosses';
import { begin, ownBattle } from '../field';
import { closed, opened } from '../told';
import { turnKeys } from './keys';
import { usePass } from './pass';

/** Only the raid boss of the week can be called, and nobody leads two raids at once. Other bosses are none of it. */
export function startRaid(world: World, player: Player, id: string, by: 'keys' | 'pass'): BossLoadAnswer | undefined {
  const boss = RAIDS.find((raid) => raid.id === Number(id));
  if (!boss) return undefined;
  const running = ownBattle(player, boss);
  if (running && isOpen(running)) return opened(player, running);
  if (boss !== raidOfWeek()) return closed(`${boss.name} sleeps. Another one is awake this week.`);
  if (by === 'keys' && !turnKeys(player)) return closed('It takes four different keys.');
  if (by === 'pass' && !usePass(player)) return closed('You have no raid pass.');
  return opened(player, begin(world, boss, player));
}
