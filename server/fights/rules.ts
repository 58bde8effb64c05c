import { berserkerBonus } from '../refills/berserkers';
import { createStore } from '../world';
import { countActions, onActions } from '../world/actions';
import { armedStrength } from '../world/arms';
import { fightBonus } from '../world/chieftains';
import { createEvent } from '../world/events';
import { addGamerPoints } from '../world/gamer-points';
import type { ItemId } from '../world/items';
import { randomFactor } from '../world/luck';
import { callMedic, isKnockedOut, needsHealer } from '../world/medic';
import type { Player } from '../world/player';
import { isOnline } from '../world/presence';
import { whenVeteran } from '../world/veterans';
import { triggerDefences } from './defences';
import { tierAt } from './drops';
import { areSeparated } from './feuds';
import { areAtPeace, isUndead } from './opponents';
import { type AttackReport, announceAttack, recordAttack } from './raids';

/** Player level from which attacks can use more than one stamina. */
const BOOST_LEVEL = 75;
const MAX_STAMINA = 10;
/** Extra strength for each stamina beyond the first, in percent. */
const BOOST_PERCENT = 12;
/** Strength and coins vary by up to a fifth. */
const RANDOM_SPREAD = 0.2;
/** Coins at stake for each level of the weaker fighter. */
const COINS_PER_LEVEL = 20;
/**
 * Health that two equally strong fighters lose, in percent. Both percentages refer to the lower of their maximums, so
 * that a winner with much health doesn't lose more of it than the loser.
 */
const DAMAGE_PERCENT = { winner: 4, loser: 12 };
/** A winner who is twice as strong deals double damage and takes half. This is the highest such factor. */
const MAX_ADVANTAGE = 2.5;
/** Gamer points for the player who attacked. */
const GAMER_POINTS = { won: 300, lost: 150 };
/** Every fourth victory brings an item, and every third item is rare. */
const DROP_RATE = { every: 4, rare: 3 };

export const boostFor = (stamina: number): number => (stamina - 1) * BOOST_PERCENT;
export const canUseStamina = ({ level }: Player, stamina: number): boolean =>
  Number.isInteger(stamina) && stamina >= 1 && stamina <= (level < BOOST_LEVEL ? 1 : MAX_STAMINA);

export interface Side {
  /** Strength of the armed items. */
  arms: number;
  /** Total strength with skill and boosts. It decides the damage. */
  power: number;
  /** `power` with a random factor. It decides who wins. */
  strength: number;
}

/** Result of a fight. Lost coins and experience are negative. */
export interface Fight {
  won: boolean;
  player: Side;
  target: Side;
  coins: number;
  xp: number;
  hp: number;
  dam: number;
  gp: number;
  found?: { item: ItemId; rare: boolean };
  /** Present if the player's medic has healed them. */
  medic?: { msg: string };
}

/** Event for each fight that a player begins. */
export const [onFight, announceFight] = createEvent<[Player, opponent: Player, won: boolean]>();

/** Carries out a fight. If it isn't allowed, returns the reason and costs the player nothing. */
export function fight(
  player: Player,
  target: Player,
  stamina: number,
): Fight | 'amount' | 'ally' | 'blacklist' | 'target down' | 'health' | 'stamina' {
  if (!canUseStamina(player, stamina)) return 'amount';
  if (areAtPeace(player, target)) return 'ally';
  if (areSeparated(player, target)) return 'blacklist';
  if (isKnockedOut(target)) return 'target down';
  if (needsHealer(player)) return 'health';
  if (!player.stamina.spend(stamina)) return 'stamina';

  const trap = target.isNeighbour ? undefined : triggerDefences(target, player);
  const own = sideOf(player, 'attack', boostFor(stamina));
  const theirs = sideOf(target, 'defence');
  // Beginners always win in the tutorial.
  const isTaught = Boolean(player.extraFields.ftue_key);
  const won = isTaught || (!trap && own.strength >= theirs.strength);
  const level = Math.min(player.level, target.level);
  const damage = damageOf(player, target, won ? own.power / theirs.power : theirs.power / own.power, stamina);
  const outcome: Fight = {
    won,
    player: own,
    target: theirs,
    ...payOut(player, target, won, stamina, level),
    hp: (trap?.blow ?? 0) + takeHealth(player, won ? damage.winner : damage.loser),
    dam: isUndead(target) ? 0 : takeHealth(target, won ? damage.loser : damage.winner),
    gp: addGamerPoints(player, { battle: won ? GAMER_POINTS.won : GAMER_POINTS.lost }),
    found: won ? countVictory(player, target, level) : undefined,
  };
  outcome.medic = callMedic(player);
  if (!won) fightStatsOf(player).losses += 1;
  if (!target.isNeighbour) notifyTarget(player, target, outcome, trap?.coins);
  announceFight(player, target, won);
  countActions(player, { victories: Number(won) });
  return outcome;
}

function sideOf(player: Player, side: 'attack' | 'defence', boost = 0): Side {
  const { [side]: arms } = armedStrength(player);
  const percent = boost + fightBonus(player, side) + (side === 'attack' ? berserkerBonus(player) : 0);
  const power = (player[side] + arms) * (1 + percent / 100);
  return { arms, power, strength: power * randomFactor(RANDOM_SPREAD) };
}

/** Returns the health that the winner and the loser lose. `ratio` is the winner's `power` divided by the loser's. */
function damageOf(player: Player, target: Player, ratio: number, stamina: number): { winner: number; loser: number } {
  // Luck, a trap or the tutorial can let the weaker one win. Without any power on both sides, the ratio isn't a number.
  const advantage = ratio > 1 ? Math.min(ratio, MAX_ADVANTAGE) : 1;
  const onePercent = (stamina * Math.min(player.health.max, target.health.max)) / 100;
  return {
    winner: (onePercent * DAMAGE_PERCENT.winner) / advantage,
    loser: onePercent * DAMAGE_PERCENT.loser * advantage,
  };
}

/** Pays the winner from the loser's coins, and changes the player's experience. Neighbours have endless coins. */
function payOut(
  player: Player,
  target: Player,
  won: boolean,
  stamina: number,
  level: number,
): Pick<Fight, 'coins' | 'xp'> {
  const stake = Math.round(COINS_PER_LEVEL * level * stamina * randomFactor(RANDOM_SPREAD));
  const [winner, loser] = won ? [player, target] : [target, player];
  const coins = loser.isNeighbour ? stake : Math.min(stake, loser.cash);
  if (!loser.isNeighbour) loser.cash -= coins;
  if (!winner.isNeighbour) winner.cash += coins;
  const xp = stamina * (1 + Math.floor(level / 10));
  const gained = won ? xp : -Math.min(xp, player.experience);
  player.gainExperience(gained);
  return { coins: won ? coins : -coins, xp: gained };
}

/** Records the attack for the other player, and shows it at once if they are online. */
function notifyTarget(player: Player, target: Player, { won, coins, hp, dam }: Fight, bounty?: number): void {
  const raid: AttackReport = { won: !won, coins: Math.abs(coins), dealt: hp, taken: dam, bounty };
  if (raid.won) target.gainExperience(1);
  recordAttack(target, player, raid);
  if (isOnline(target)) announceAttack(target, player, raid);
}

/** Takes this much health, or what is left. Returns the actual loss. */
function takeHealth({ health }: Player, amount: number): number {
  const points = Math.min(health.value(), Math.ceil(amount));
  health.spend(points);
  return points;
}

/** A player's statistics about fights that they began. `kills` counts opponents who were knocked out. */
export const fightStatsOf = createStore((_player: Player) => ({
  wins: 0,
  losses: 0,
  kills: 0,
  /** Damage of the player's latest slap. */
  slap: 0,
  /** Bounties earned, and how many of their targets were knocked out. */
  hunts: 0,
  hunted: 0,
  /** Highest bounty earned and highest bounty offered, in coins. */
  earned: 0,
  offered: 0,
}));

// Adventures can knock out opponents, too.
onActions((player, { kills = 0 }) => {
  fightStatsOf(player).kills += kills;
});

/** Counts a victory and returns the item that it brings, if any. */
function countVictory(player: Player, target: Player, level: number): Fight['found'] {
  const record = fightStatsOf(player);
  record.wins += 1;
  if (isKnockedOut(target)) record.kills += 1;
  if (record.wins % DROP_RATE.every) return undefined;
  const finds = record.wins / DROP_RATE.every;
  const tier = tierAt(level);
  const rare = finds % DROP_RATE.rare === 0;
  const item = rare ? tier.rare : (tier.common[finds % tier.common.length] as ItemId);
  player.gainItem(item);
  return { item, rare };
}

whenVeteran((player) => {
  Object.assign(fightStatsOf(player), { wins: 1_234_567, losses: 234_567, kills: 123_456 });
});
