import type { World } from '../world';
import type { Player } from '../world/player';
import { reasonNotToJoin } from './access';
import { battlesIn } from './battle-store';
import { type Battle, isOpen } from './battles';

/** Battles in which allies ask the player for help. Neighbours always do. */
export const battlesOfFriends = (world: World, player: Player): (Battle & { owner: Player })[] =>
  battlesIn(world).filter((battle): battle is Battle & { owner: Player } => {
    const { owner, hasCalledAllies: called } = battle;
    const isCalled = owner && player.allies.has(owner) && (called || owner.isNeighbour);
    return Boolean(isCalled) && isOpen(battle) && !reasonNotToJoin(battle, player);
  });
