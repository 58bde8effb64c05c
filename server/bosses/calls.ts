import type { World } from '../world';
import type { Player } from '../world/player';
import { strangerTo } from './access';
import { type Battle, isOpen } from './battles';
import { battlesIn } from './field';

/** Battles to which allies have called the player. Neighbours always want company. */
export const battlesOfFriends = (world: World, player: Player): (Battle & { owner: Player })[] =>
  battlesIn(world).filter((battle): battle is Battle & { owner: Player } => {
    const { owner, called } = battle;
    const isCalled = owner && player.allies.has(owner) && (called || owner.isNeighbour);
    return Boolean(isCalled) && isOpen(battle) && !strangerTo(battle, player);
  });
