import { escapeHtml } from '../world/escape-html';
import type { Player } from '../world/player';
import { type Battle, damageLeftFor, isOpen } from './battles';
import { PLACES_PER_TIER, takenPlaces, tierOf } from './raids/invites';

/** Reason for a refused action, which costs nothing. The client handles some codes itself. */
export interface Refusal {
  code?: 'stamina' | 'energy_raid' | 'heal' | 'not_an_ally';
  msg: string;
}
export const isRefusal = (result: object): result is Refusal => 'msg' in result;

/** Returns the reason why the player can't fight in this battle, if there is one. Raids need an invite code. */
export function reasonNotToFight(battle: Battle, player: Player, invite?: string): Refusal | undefined {
  const { boss, killedAt } = battle;
  if (!isOpen(battle)) return { msg: killedAt ? `${boss.name} is already dead.` : "You're too late. It got away." };
  if (damageLeftFor(battle, player) <= 0)
    return {
      msg: `${escapeHtml(battle.owner?.name ?? '')} has set a damage limit for helpers, and you have reached it.`,
    };
  return reasonNotToJoin(battle, player, invite);
}

/** Returns the reason why the player can't join this battle, if there is one. Players who have joined may always return. */
export function reasonNotToJoin(battle: Battle, player: Player, invite?: string): Refusal | undefined {
  const { world, owner, guild, helpers, fighters, isPublic, party } = battle;
  if (guild)
    return player.guild === guild || fighters.has(player)
      ? undefined
      : { msg: `Only members of ${escapeHtml(guild.name)} can fight here.` };
  if (!owner || fighters.has(player)) return undefined;
  const isAlly = owner.allies.has(player) || (helpers && player.guild === helpers);
  if (!party) {
    if (isPublic || isAlly) return undefined;
    return { code: 'not_an_ally', msg: `Only allies of ${escapeHtml(owner.name)} can join this battle.` };
  }
  const tier = tierOf(player);
  // Neighbours let their allies in without an invite.
  const isAsked = isPublic || invite === party.invites[tier] || (isAlly && world.neighbours.includes(owner));
  if (!isAsked) return { msg: `${escapeHtml(owner.name)} has to invite you first.` };
  if (takenPlaces(battle)[tier] >= PLACES_PER_TIER) return { msg: 'All places for players of your level are taken.' };
  return undefined;
}
