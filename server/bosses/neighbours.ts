import { HOUR, MINUTE, now, periodCounter } from '../world/clock';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import { type Battle, damageBoss, damageLeftFor, healParty, joinBattle, PARTY_HEALTH } from './battles';
import type { Boss } from './bosses';

const VISIT_INTERVAL = 10 * MINUTE;
const visits = periodCounter(VISIT_INTERVAL);

/** Share of a boss's health that neighbours take within its time, without any help. */
const KILL_SHARE: Record<Boss['kind'], number> = { coop: 0.6, world: 1.2, raid: 1.3 };
/** Health that each attack costs the party. Neighbours heal it when less than half is left. */
const PARTY_DAMAGE = 0.02 * PARTY_HEALTH;

/** Catches up on the neighbours' attacks since the last request for this battle. */
export function letNeighboursFight(battle: Battle): void {
  for (let ago = visits(battle) - 1; ago >= 0; ago--) {
    const at = now() - ago * VISIT_INTERVAL;
    const helpers = helpersIn(battle);
    const helper = pickRandom(helpers);
    if (helper && at < battle.ends) helpOnce(battle, helper, at);
  }
}

/** Lets all neighbours who may join attack once, right now. */
export function callNeighbours(battle: Battle): void {
  for (const helper of helpersIn(battle)) helpOnce(battle, helper, now());
}

function helpOnce(battle: Battle, helper: Player, at: number): void {
  const { party } = battle;
  const { kind, health, hours, level } = battle.boss;
  if (battle.killedAt || damageLeftFor(battle, helper) <= 0) return;
  if (party && party.health < PARTY_HEALTH / 2) {
    healParty(battle, party, helper, PARTY_HEALTH / 4, at);
    return;
  }
  const luck = 0.5 + Math.random();
  if (party) party.health -= PARTY_DAMAGE;
  damageBoss(battle, helper, ((KILL_SHARE[kind] * health * VISIT_INTERVAL) / (hours * HOUR)) * luck, at);
  const fighter = joinBattle(battle, helper);
  fighter.taken += party ? PARTY_DAMAGE : Math.ceil(3 * luck);
  fighter.coins += Math.round(10 * level * luck);
  fighter.xp += 2;
}

/**
 * Returns the neighbours who help in this battle: the guild's members for a guild's battle, otherwise the owner's
 * allies. All neighbours help if the battle is public or has no owner, or if the owner is a neighbour.
 */
function helpersIn({ world, owner, guild, isPublic }: Battle): readonly Player[] {
  const { neighbours } = world;
  if (guild) return neighbours.filter((neighbour) => neighbour.guild === guild);
  if (!owner || isPublic || neighbours.includes(owner)) return neighbours;
  return neighbours.filter((neighbour) => owner.allies.has(neighbour));
}
