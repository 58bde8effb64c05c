import { keep } from '../world';
import { armedStrength } from '../world/arms';
import { HOUR, now } from '../world/clock';
import type { Player } from '../world/player';
import { awaitsReward, type Battle, type Fighter, type Gain, isOpen, strike } from './battles';
import { type Boss, coinsOf, xpOf } from './bosses';

/** Stamina that one attack takes. */
export const STAMINA = { normal: { least: 1, most: 4 }, power: { least: 5, most: 20 } };
export type AttackKind = keyof typeof STAMINA;
/** Adds or takes up to so much. */
const LUCK = 0.2;
/** Each level makes a blow stronger by so much. */
const GROWTH = 2;
/** Coins for each level of the boss and each stamina. */
const COINS = 8;
/** Percent of the player's health for each stamina. */
const BITE = 1;
/** One attack in so many breaks something off. */
const DROP = 4;
/** One kill in so many leaves the better of two things. */
export const EPIC = 3;
/** A world boss lets everybody try once in so long. */
const TURN = HOUR;

/** Why nothing happened, and what it cost: nothing. The client knows some by their code. */
export interface Refusal {
  code?: 'stamina' | 'energy_raid' | 'heal' | 'not_an_ally';
  msg: string;
}
export const isRefusal = (result: object): result is Refusal => 'msg' in result;

export interface Blow extends Gain {
  stam: number;
  dam: number;
  hp: number;
}

export const strengthOf = (player: Player): number =>
  player.attack + armedStrength(player).attack + player.level * GROWTH;

export const luck = (): number => 1 + LUCK * (2 * Math.random() - 1);

/** Seconds until the player may attack a world boss again. */
export const restOf = ({ boss, fighters }: Battle, player: Player): number =>
  boss.kind === 'world' ? Math.max(0, (fighters.get(player)?.last ?? 0) + TURN - now()) : 0;

/** What the player has chosen last. */
export const habits = keep((_player: Player): { kind?: AttackKind; stamina: number } => ({ stamina: 0 }));

export function attack(player: Player, battle: Battle, stamina: number, kind: AttackKind): Blow | Refusal {
  const { least, most } = STAMINA[kind];
  if (!Number.isInteger(stamina) || stamina < least || stamina > most) return { msg: 'Nobody can strike that hard.' };
  Object.assign(habits(player), { kind, stamina });
  const barrier = barrierTo(player, battle);
  if (barrier) return barrier;
  if (player.health.value() < player.health.max / 10) return { code: 'heal', msg: 'You can hardly stand.' };
  if (!player.stamina.spend(stamina)) return { code: 'stamina', msg: 'Your arms are too tired.' };

  const { fighter, dam } = strike(battle, player, stamina * strengthOf(player) * luck());
  const hp = Math.min(player.health.value(), Math.ceil((stamina * player.health.max * BITE * luck()) / 100));
  player.health.spend(hp);
  const cash = Math.round(stamina * battle.boss.level * COINS * luck());
  const xp = stamina * (1 + Math.floor(battle.boss.level / 10));
  const found = fighter.attacks % DROP ? undefined : battle.boss.common;
  fighter.taken += hp;
  pay(player, fighter, { cash, xp, found });
  return { stam: stamina, dam, hp, cash, xp, found };
}

function barrierTo(player: Player, battle: Battle): Refusal | undefined {
  const { boss, owner, killed, isPublic, fighters } = battle;
  if (!isOpen(battle)) return { msg: killed ? `${boss.name} is dead already.` : 'You are too late. It got away.' };
  if (restOf(battle, player)) return { msg: 'It has not forgotten your last visit yet.' };
  if (isPublic || !owner || fighters.has(player) || owner.allies.has(player)) return undefined;
  return { code: 'not_an_ally', msg: `Only allies of ${owner.name} may join this battle.` };
}

function pay(player: Player, fighter: Fighter, { cash, xp, found }: Gain): void {
  fighter.coins += cash;
  fighter.xp += xp;
  player.cash += cash;
  if (found) player.gainItem(found);
  player.gainExperience(xp);
}

/** How often the player has killed each boss. */
export const trophies = keep((_player: Player) => new Map<Boss, number>());

/** Pays everybody who has hit the boss, once. */
export function collect(player: Player, battle: Battle): Gain | Refusal {
  const { boss, fighters } = battle;
  const fighter = fighters.get(player);
  if (!fighter || !awaitsReward(battle, player)) return { msg: 'There is nothing left for you here.' };
  const kills = (trophies(player).get(boss) ?? 0) + 1;
  trophies(player).set(boss, kills);
  const found = kills % EPIC ? boss.common : boss.epic;
  fighter.reward = { cash: coinsOf(boss), xp: xpOf(boss), found };
  pay(player, fighter, fighter.reward);
  return fighter.reward;
}
