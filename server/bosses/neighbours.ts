import { HOUR, MINUTE, now, periodCounter } from '../world/clock';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import { type Battle, join, leftFor, mend, PARTY_HEALTH, strike } from './battles';
import type { Boss } from './bosses';

const VISIT = 10 * MINUTE;
const visits = periodCounter(VISIT);

/** How much of a boss neighbours would kill in its time, if nobody else came. */
const ZEAL: Record<Boss['kind'], number> = { coop: 0.6, world: 1.2, raid: 1.3 };
/** What an attack costs their party. They heal it when more than half is gone. */
const WOUND = 0.02 * PARTY_HEALTH;

/** What they did since somebody last looked. */
export function letNeighboursFight(battle: Battle): void {
  for (let ago = visits(battle) - 1; ago >= 0; ago--) {
    const at = now() - ago * VISIT;
    const helpers = helpersIn(battle);
    const helper = pickRandom(helpers);
    if (helper && at < battle.ends) visit(battle, helper, at);
  }
}

/** Everybody who can comes at once. */
export function callNeighbours(battle: Battle): void {
  for (const helper of helpersIn(battle)) visit(battle, helper, now());
}

function visit(battle: Battle, helper: Player, at: number): void {
  const { party } = battle;
  const { kind, health, hours, level } = battle.boss;
  if (battle.killed || leftFor(battle, helper) <= 0) return;
  if (party && party.health < PARTY_HEALTH / 2) {
    mend(battle, party, helper, PARTY_HEALTH / 4, at);
    return;
  }
  const luck = 0.5 + Math.random();
  if (party) party.health -= WOUND;
  strike(battle, helper, ((ZEAL[kind] * health * VISIT) / (hours * HOUR)) * luck, at);
  const fighter = join(battle, helper);
  fighter.taken += party ? WOUND : Math.ceil(3 * luck);
  fighter.coins += Math.round(10 * level * luck);
  fighter.xp += 2;
}

/** Neighbours stand by each other. Others have to be their allies, or to ask everybody. */
function helpersIn({ world, owner, guild, isPublic }: Battle): readonly Player[] {
  const { neighbours } = world;
  if (guild) return neighbours.filter((neighbour) => neighbour.guild === guild);
  if (!owner || isPublic || neighbours.includes(owner)) return neighbours;
  return neighbours.filter((neighbour) => owner.allies.has(neighbour));
}
