import type { AttackKind } from '../../src/game/bosses/record';
import { createStore } from '../world';
import { countActions } from '../world/actions';
import { armedStrength, armsOf, itemsIn } from '../world/arms';
import { HOUR, now } from '../world/clock';
import { addGamerPoints, addHelpPoints } from '../world/gamer-points';
import { randomFactor } from '../world/luck';
import { callMedic, needsHealer } from '../world/medic';
import type { Player } from '../world/player';
import { barrierTo, type Refusal } from './access';
import { type Battle, type Gain, isOpen, join, mend, PARTY_HEALTH, strike } from './battles';
import { type Boss, fearOf } from './bosses';
import { type Power, powerOf } from './powers';

/** Stamina that an attack takes. */
export const STAMINA = { normal: { least: 1, most: 4 }, power: { least: 5, most: 20 } };
/** Energy that a heal takes, and how much goes with each stamina when both are done at once. */
export const ENERGY = { least: 10, most: 50, ratio: 2 };
/** Adds or takes up to so much. */
const LUCK = 0.2;
/** Each level makes a blow stronger by so much. */
const GROWTH = 2;
/** The party's health for each energy. */
const CARE = 30;
/** Coins for each level of the boss and each stamina. */
const COINS = 8;
/** For each stamina the boss takes so many percent of the player's health, or so much of the party's. */
const BITE = { player: 1, party: 40 };
/** One attack in so many breaks something off. */
const DROP = 4;
/** Gamer points for an attack. */
const POINTS = 100;
/** A world boss lets everybody try once in so long. */
const TURN = HOUR;

/** What the player has chosen last. */
export const habits = createStore((_player: Player) => ({
  kind: undefined as AttackKind | undefined,
  stamina: 0,
  energy: ENERGY.least,
  /** Attacks and heals in one, by one button. */
  both: STAMINA.power.least,
  hasOneButton: false,
}));

export function strengthOf(player: Player, boss: Boss): number {
  const isFeared = itemsIn(armsOf(player)).includes(boss.fears);
  return player.attack + armedStrength(player).attack + player.level * GROWTH + (isFeared ? fearOf(boss) : 0);
}

/** Seconds until the player may attack a world boss again. */
export const restOf = ({ boss, fighters }: Battle, player: Player): number =>
  boss.kind === 'world' ? Math.max(0, (fighters.get(player)?.last ?? 0) + TURN - now()) : 0;

/** The energy that goes with the stamina, in whole steps. */
export const energyFor = (stamina: number): number =>
  Math.ceil((stamina * ENERGY.ratio) / STAMINA.power.least) * STAMINA.power.least;

/** What an action has cost, done and brought. */
export interface Outcome extends Gain {
  stam?: number;
  dam?: number;
  hp?: number;
  raid_health_loss?: number;
  energy?: number;
  heal?: number;
  gps: number;
  /** What the player's medic has done. */
  personal_medic?: { msg: string };
}

/** What players do in a battle, with as much as they choose. */
export type Action = (player: Player, battle: Battle, amount: number, invite: string) => Outcome | Refusal;

export const attack =
  (kind: AttackKind): Action =>
  (player, battle, stamina, invite) => {
    if (!isWithin(stamina, STAMINA[kind])) return OUT_OF_BOUNDS;
    Object.assign(habits(player), { kind, stamina });
    return act(player, battle, { stamina, power: kind === 'power' ? powerOf(player) : undefined }, invite);
  };

export const heal: Action = (player, battle, energy, invite) => {
  if (!isWithin(energy, ENERGY)) return OUT_OF_BOUNDS;
  habits(player).energy = energy;
  return act(player, battle, { energy }, invite);
};

export const attackAndHeal: Action = (player, battle, stamina, invite) => {
  if (!isWithin(stamina, STAMINA.power)) return OUT_OF_BOUNDS;
  habits(player).both = stamina;
  return act(player, battle, { stamina, energy: energyFor(stamina) }, invite);
};

const OUT_OF_BOUNDS: Refusal = { msg: 'Nobody can do that much at once, or that little.' };

const isWithin = (amount: number, { least, most }: { least: number; most: number }): boolean =>
  Number.isInteger(amount) && amount >= least && amount <= most;

interface Effort {
  stamina?: number;
  energy?: number;
  power?: Power;
}

function act(player: Player, battle: Battle, effort: Effort, invite: string): Outcome | Refusal {
  const refusal = barrierTo(battle, player, invite) ?? weakness(player, battle, effort);
  if (refusal) return refusal;
  const { stamina = 0, energy = 0, power } = effort;
  const { boss, party } = battle;
  const force = stamina * (strengthOf(player, boss) + (power?.attack ?? 0));
  player.stamina.spend(stamina);
  player.energy.spend(energy);

  const helps = boss.kind === 'coop' && battle.owner !== player;
  const outcome: Outcome = {
    ...(stamina && { stam: stamina, dam: strike(battle, player, force * randomFactor(LUCK)) }),
    ...(stamina && wound(player, battle, stamina, power?.defence)),
    ...(party && energy && { energy, heal: mend(battle, party, player, energy * CARE * randomFactor(LUCK)) }),
    cash: Math.round((stamina + energy / 5) * boss.level * COINS * randomFactor(LUCK)),
    xp: Math.ceil((stamina + energy / 5) * (1 + Math.floor(boss.level / 10))),
    gps: addGamerPoints(player, { boss: stamina && POINTS }) + (helps ? addHelpPoints(player) : 0),
  };
  if (stamina && isOpen(battle) && join(battle, player).actions % DROP === 0) outcome.found = boss.common;
  pay(player, battle, outcome);
  if (!party) outcome.personal_medic = callMedic(player);
  countActions(player, { energy, help: Number(helps), worldAttacks: Number(boss.kind === 'world') });
  return outcome;
}

function weakness(player: Player, battle: Battle, { stamina = 0, energy = 0 }: Effort): Refusal | undefined {
  const { party } = battle;
  if (restOf(battle, player)) return { msg: 'It has not forgotten your last visit yet.' };
  if (energy && !party) return { msg: 'Everybody looks after themselves here.' };
  if (!stamina && party?.health === PARTY_HEALTH) return { msg: 'Nobody has a scratch. Keep your energy.' };
  if (!energy && party && party.health < PARTY_HEALTH / 10)
    return { msg: 'Your party can hardly stand. Heal it first.' };
  if (!party && needsHealer(player)) return { code: 'heal', msg: 'You can hardly stand.' };
  if (player.stamina.value() < stamina) return { code: 'stamina', msg: 'Your arms are too tired.' };
  if (player.energy.value() < energy)
    return { code: 'energy_raid', msg: 'You have not enough energy left for others.' };
  return undefined;
}

/** What the boss does in return. */
function wound(player: Player, battle: Battle, stamina: number, defence = 0): Pick<Outcome, 'hp' | 'raid_health_loss'> {
  const { health } = player;
  const { party } = battle;
  const bite =
    stamina * randomFactor(LUCK) * (1 - defence / 100) * (party ? BITE.party : (BITE.player * health.max) / 100);
  const loss = Math.min(party?.health ?? health.value(), Math.ceil(bite));
  join(battle, player).taken += loss;
  if (!party) {
    health.spend(loss);
    return { hp: loss };
  }
  party.health -= loss;
  return { raid_health_loss: loss };
}

export function pay(player: Player, battle: Battle, { cash, xp, found }: Gain): void {
  const fighter = join(battle, player);
  fighter.coins += cash;
  fighter.xp += xp;
  player.cash += cash;
  if (found) player.gainItem(found);
  player.gainExperience(xp);
}
