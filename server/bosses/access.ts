import type { Player } from '../world/player';
import { type Battle, isOpen, leftFor } from './battles';
import { PLACES_A_TIER, takenIn, tierOf } from './raids/invites';

/** Why nothing happened. What is refused costs nothing. The client knows some reasons by their code. */
export interface Refusal {
  code?: 'stamina' | 'energy_raid' | 'heal' | 'not_an_ally';
  msg: string;
}
export const isRefusal = (result: object): result is Refusal => 'msg' in result;

/** What keeps the player from fighting there, if anything does. A raid wants an invite. */
export function barrierTo(battle: Battle, player: Player, invite?: string): Refusal | undefined {
  const { boss, killed } = battle;
  if (!isOpen(battle)) return { msg: killed ? `${boss.name} is dead already.` : 'You are too late. It got away.' };
  if (leftFor(battle, player) <= 0) return { msg: `${battle.owner?.name} wants to do the rest without you.` };
  return strangerTo(battle, player, invite);
}

/** Whoever has joined once stays. */
export function strangerTo(battle: Battle, player: Player, invite?: string): Refusal | undefined {
  const { world, owner, guild, helpers, fighters, isPublic, party } = battle;
  if (guild)
    return player.guild === guild || fighters.has(player) ? undefined : { msg: `Only ${guild.name} may fight here.` };
  if (!owner || fighters.has(player)) return undefined;
  const isAlly = owner.allies.has(player) || (helpers && player.guild === helpers);
  if (!party) {
    if (isPublic || isAlly) return undefined;
    return { code: 'not_an_ally', msg: `Only allies of ${owner.name} may join this battle.` };
  }
  const tier = tierOf(player);
  // Neighbours ask whom they know.
  const isAsked = isPublic || invite === party.invites[tier] || (isAlly && world.neighbours.includes(owner));
  if (!isAsked) return { msg: `${owner.name} has to invite players of your level.` };
  if (takenIn(battle)[tier] >= PLACES_A_TIER) return { msg: 'Every place for your level is taken.' };
  return undefined;
}
