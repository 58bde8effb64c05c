import type { AttackKind } from '../../src/game/bosses/record';
import { createStore } from '../world';
import { countActions } from '../world/actions';
import { armedStrength, armsOf, itemsIn } from '../world/arms';
import { HOUR, now } from '../world/clock';
import { addGamerPoints, addHelpPoints } from '../world/gamer-points';
import { randomFactor } from '../world/luck';
import { callMedic, needsHealer } from '../world/medic';
import type { Player } from '../world/player';
import { type Refusal, reasonNotToFight } from './access';
import { type Battle, damageBoss, type Gain, healParty, isOpen, joinBattle, PARTY_HEALTH } from './battles';
import { type Boss, weaknessBonus } from './bosses';
import { type Power, powerOf } from './powers';

/** Stamina that a player can choose for an attack. */
export const STAMINA = { normal: { least: 1, most: 4 }, power: { least: 5, most: 20 } };
/** Energy that a player can choose for a heal. A combined attack and heal takes `ratio` energy for each stamina. */
export const ENERGY = { least: 10, most: 50, ratio: 2 };
/** Results vary by up to a fifth. */
const RANDOM_SPREAD = 0.2;
/** Strength that an attack gains with each level of the player. */
const ATTACK_PER_LEVEL = 2;
/** Health that the party gains for each energy. */
const HEALTH_PER_ENERGY = 30;
/** Coins for each stamina and each level of the boss. */
const COINS_PER_STAMINA = 8;
/** Health that the boss takes for each stamina: percent of the player's health, or points of the party's. */
const DAMAGE_PER_STAMINA = { player: 1, party: 40 };
/** Every fourth action brings the boss's common item. */
const ACTIONS_PER_DROP = 4;
/** Gamer points for each attack. */
const GAMER_POINTS = 100;
/** Seconds between two attacks of a player on the world boss. */
const WORLD_BOSS_DELAY = HOUR;

/** Amounts and buttons that the player chose last. */
export const lastChoices = createStore((_player: Player) => ({
  kind: undefined as AttackKind | undefined,
  stamina: 0,
  energy: ENERGY.least,
  /** Stamina for the last combined attack and heal. */
  both: STAMINA.power.least,
  hasOneButton: false,
}));

export function strengthOf(player: Player, boss: Boss): number {
  const hitsWeakness = itemsIn(armsOf(player)).includes(boss.weakness);
  return (
    player.attack +
    armedStrength(player).attack +
    player.level * ATTACK_PER_LEVEL +
    (hitsWeakness ? weaknessBonus(boss) : 0)
  );
}

/** Returns the seconds until the player may attack the world boss again, or 0 for other bosses. */
export const secondsToNextAttack = ({ boss, fighters }: Battle, player: Player): number =>
  boss.kind === 'world' ? Math.max(0, (fighters.get(player)?.last ?? 0) + WORLD_BOSS_DELAY - now()) : 0;

/** Returns the energy for a combined attack and heal with this stamina, rounded up to a multiple of 5. */
export const energyFor = (stamina: number): number =>
  Math.ceil((stamina * ENERGY.ratio) / STAMINA.power.least) * STAMINA.power.least;

/** Costs, damage and gains of an action. */
export interface Outcome extends Gain {
  stam?: number;
  dam?: number;
  hp?: number;
  raid_health_loss?: number;
  energy?: number;
  heal?: number;
  gps: number;
  /** Present if the player's medic has healed them. */
  personal_medic?: { msg: string };
}

/** Carries out an attack or heal with the stamina or energy that the player has chosen. */
export type Action = (player: Player, battle: Battle, amount: number, invite: string) => Outcome | Refusal;

export const attack =
  (kind: AttackKind): Action =>
  (player, battle, stamina, invite) => {
    if (!isWithin(stamina, STAMINA[kind])) return WRONG_AMOUNT;
    Object.assign(lastChoices(player), { kind, stamina });
    return performAction(player, battle, { stamina, power: kind === 'power' ? powerOf(player) : undefined }, invite);
  };

export const heal: Action = (player, battle, energy, invite) => {
  if (!isWithin(energy, ENERGY)) return WRONG_AMOUNT;
  lastChoices(player).energy = energy;
  return performAction(player, battle, { energy }, invite);
};

export const attackAndHeal: Action = (player, battle, stamina, invite) => {
  if (!isWithin(stamina, STAMINA.power)) return WRONG_AMOUNT;
  lastChoices(player).both = stamina;
  return performAction(player, battle, { stamina, energy: energyFor(stamina) }, invite);
};

const WRONG_AMOUNT: Refusal = { msg: 'Choose a different amount.' };

const isWithin = (amount: number, { least, most }: { least: number; most: number }): boolean =>
  Number.isInteger(amount) && amount >= least && amount <= most;

interface Effort {
  stamina?: number;
  energy?: number;
  power?: Power;
}

function performAction(player: Player, battle: Battle, effort: Effort, invite: string): Outcome | Refusal {
  const refusal = reasonNotToFight(battle, player, invite) ?? reasonNotToAct(player, battle, effort);
  if (refusal) return refusal;
  const { stamina = 0, energy = 0, power } = effort;
  const { boss, party } = battle;
  const force = stamina * (strengthOf(player, boss) + (power?.attack ?? 0));
  player.stamina.spend(stamina);
  player.energy.spend(energy);

  const helps = boss.kind === 'coop' && battle.owner !== player;
  const outcome: Outcome = {
    ...(stamina && { stam: stamina, dam: damageBoss(battle, player, force * randomFactor(RANDOM_SPREAD)) }),
    ...(stamina && takeDamage(player, battle, stamina, power?.defence)),
    ...(party &&
      energy && {
        energy,
        heal: healParty(battle, party, player, energy * HEALTH_PER_ENERGY * randomFactor(RANDOM_SPREAD)),
      }),
    cash: Math.round((stamina + energy / 5) * boss.level * COINS_PER_STAMINA * randomFactor(RANDOM_SPREAD)),
    xp: Math.ceil((stamina + energy / 5) * (1 + Math.floor(boss.level / 10))),
    gps: addGamerPoints(player, { boss: stamina && GAMER_POINTS }) + (helps ? addHelpPoints(player) : 0),
  };
  if (stamina && isOpen(battle) && joinBattle(battle, player).actions % ACTIONS_PER_DROP === 0)
    outcome.found = boss.common;
  giveReward(player, battle, outcome);
  if (!party) outcome.personal_medic = callMedic(player);
  countActions(player, { energy, help: Number(helps), worldAttacks: Number(boss.kind === 'world') });
  return outcome;
}

function reasonNotToAct(player: Player, battle: Battle, { stamina = 0, energy = 0 }: Effort): Refusal | undefined {
  const { party } = battle;
  if (secondsToNextAttack(battle, player)) return { msg: 'You can only attack the world boss once an hour.' };
  if (energy && !party) return { msg: "You can't heal others in this battle." };
  if (!stamina && party?.health === PARTY_HEALTH) return { msg: 'Your party is at full health. Save your energy.' };
  if (!energy && party && party.health < PARTY_HEALTH / 10)
    return { msg: 'Your party is too weak to attack. Heal it first.' };
  if (!party && needsHealer(player)) return { code: 'heal', msg: "You're too weak to fight. Heal first." };
  if (player.stamina.value() < stamina) return { code: 'stamina', msg: "You don't have enough Stamina." };
  if (player.energy.value() < energy)
    return { code: 'energy_raid', msg: "You don't have enough Energy to heal your party." };
  return undefined;
}

/** Lets the boss strike back at the player or the party. */
function takeDamage(
  player: Player,
  battle: Battle,
  stamina: number,
  defence = 0,
): Pick<Outcome, 'hp' | 'raid_health_loss'> {
  const { health } = player;
  const { party } = battle;
  const damage =
    stamina *
    randomFactor(RANDOM_SPREAD) *
    (1 - defence / 100) *
    (party ? DAMAGE_PER_STAMINA.party : (DAMAGE_PER_STAMINA.player * health.max) / 100);
  const loss = Math.min(party?.health ?? health.value(), Math.ceil(damage));
  joinBattle(battle, player).taken += loss;
  if (!party) {
    health.spend(loss);
    return { hp: loss };
  }
  party.health -= loss;
  return { raid_health_loss: loss };
}

export function giveReward(player: Player, battle: Battle, { cash, xp, found }: Gain): void {
  const fighter = joinBattle(battle, player);
  fighter.coins += cash;
  fighter.xp += xp;
  player.cash += cash;
  if (found) player.gainItem(found);
  player.gainExperience(xp);
}
