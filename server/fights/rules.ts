import { rageBonus } from '../refills/berserkers';
import { createStore } from '../world';
import { countActions, onActions } from '../world/actions';
import { armedStrength } from '../world/arms';
import { fightBonus } from '../world/chieftains';
import { addGamerPoints } from '../world/gamer-points';
import type { ItemId } from '../world/items';
import { listeners } from '../world/listeners';
import { randomFactor } from '../world/luck';
import { callMedic, isKnockedOut, needsHealer } from '../world/medic';
import type { Player } from '../world/player';
import { isOnline } from '../world/presence';
import { whenVeteran } from '../world/veterans';
import { springDefences } from './defences';
import { tierAt } from './drops';
import { areApart } from './feuds';
import { areAtPeace, isUndead } from './opponents';
import { announceRaid, type Raid, recordRaid } from './raids';

/** From this level on an attack may take more than one stamina, up to the most. */
const BOOSTS_FROM = 75;
const MOST_STAMINA = 10;
/** In percent, for each stamina beyond the first. */
const BOOST = 12;
/** Adds or takes up to so much. */
const LUCK = 0.2;
/** Coins for each level of the weaker side. */
const COINS = 20;
/** In percent of a fighter's health. */
const WOUNDS = { winner: 4, loser: 12 };
/** Gamer points. */
const POINTS = { won: 300, lost: 150 };
/** One victory in so many brings an item, and one item in so many is rare. */
const DROP = { every: 4, rare: 3 };

export const boostFor = (stamina: number): number => (stamina - 1) * BOOST;
export const canGive = ({ level }: Player, stamina: number): boolean =>
  Number.isInteger(stamina) && stamina >= 1 && stamina <= (level < BOOSTS_FROM ? 1 : MOST_STAMINA);

export interface Side {
  /** Of what is armed. */
  arms: number;
  /** With the skill, the boost and some luck. */
  strength: number;
}

/** What a fight has changed. Coins and experience that were lost are below zero. */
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
  /** What the player's medic has done. */
  medic?: { msg: string };
}

/** The fights that players begin. */
export const [whenFought, tellOfFight] = listeners<[Player, opponent: Player, won: boolean]>();

/** Fights, or says what stands in the way. What is refused costs nothing. */
export function fight(
  player: Player,
  target: Player,
  stamina: number,
): Fight | 'amount' | 'ally' | 'blacklist' | 'target down' | 'health' | 'stamina' {
  if (!canGive(player, stamina)) return 'amount';
  if (areAtPeace(player, target)) return 'ally';
  if (areApart(player, target)) return 'blacklist';
  if (isKnockedOut(target)) return 'target down';
  if (needsHealer(player)) return 'health';
  if (!player.stamina.spend(stamina)) return 'stamina';

  const trap = target.isNeighbour ? undefined : springDefences(target, player);
  const own = sideOf(player, 'attack', boostFor(stamina));
  const theirs = sideOf(target, 'defence');
  // Nobody is taught by a defeat.
  const isTaught = Boolean(player.extraFields.ftue_key);
  const won = isTaught || (!trap && own.strength >= theirs.strength);
  const level = Math.min(player.level, target.level);
  const outcome: Fight = {
    won,
    player: own,
    target: theirs,
    ...settle(player, target, won, stamina, level),
    hp: (trap?.blow ?? 0) + wound(player, stamina * (won ? WOUNDS.winner : WOUNDS.loser)),
    dam: isUndead(target) ? 0 : wound(target, stamina * (won ? WOUNDS.loser : WOUNDS.winner)),
    gp: addGamerPoints(player, { battle: won ? POINTS.won : POINTS.lost }),
    found: won ? win(player, target, level) : undefined,
  };
  outcome.medic = callMedic(player);
  if (!won) fightStatsOf(player).losses += 1;
  if (!target.isNeighbour) tellTarget(player, target, outcome, trap?.coins);
  tellOfFight(player, target, won);
  countActions(player, { victories: Number(won) });
  return outcome;
}

function sideOf(player: Player, side: 'attack' | 'defence', boost = 0): Side {
  const { [side]: arms } = armedStrength(player);
  const percent = boost + fightBonus(player, side) + (side === 'attack' ? rageBonus(player) : 0);
  return { arms, strength: (player[side] + arms) * (1 + percent / 100) * randomFactor(LUCK) };
}

/** Nobody loses more than they have. Neighbours count neither what they lose nor what they win. */
function settle(
  player: Player,
  target: Player,
  won: boolean,
  stamina: number,
  level: number,
): Pick<Fight, 'coins' | 'xp'> {
  const stake = Math.round(COINS * level * stamina * randomFactor(LUCK));
  const [winner, loser] = won ? [player, target] : [target, player];
  const coins = loser.isNeighbour ? stake : Math.min(stake, loser.cash);
  if (!loser.isNeighbour) loser.cash -= coins;
  if (!winner.isNeighbour) winner.cash += coins;
  const xp = stamina * (1 + Math.floor(level / 10));
  const gained = won ? xp : -Math.min(xp, player.experience);
  player.gainExperience(gained);
  return { coins: won ? coins : -coins, xp: gained };
}

/** Another player hears of it at once, or when they are back. */
function tellTarget(player: Player, target: Player, { won, coins, hp, dam }: Fight, bounty?: number): void {
  const raid: Raid = { won: !won, coins: Math.abs(coins), dealt: hp, taken: dam, bounty };
  if (raid.won) target.gainExperience(1);
  recordRaid(target, player, raid);
  if (isOnline(target)) announceRaid(target, player, raid);
}

/** The health that it took. */
function wound({ health }: Player, percent: number): number {
  const points = Math.min(health.value(), Math.ceil((health.max * percent) / 100));
  health.spend(points);
  return points;
}

/** Fights that the player has begun, and opponents who could fight no more after them. */
export const fightStatsOf = createStore((_player: Player) => ({
  wins: 0,
  losses: 0,
  kills: 0,
  /** The health that it took. */
  slap: 0,
  /** Bounties that were earned, and who could fight no more then. */
  hunts: 0,
  hunted: 0,
  /** Coins: the most for one, and the most put up for somebody. */
  earned: 0,
  offered: 0,
}));

// Adventures leave some lying, too.
onActions((player, { kills = 0 }) => {
  fightStatsOf(player).kills += kills;
});

/** Counts it, and tells what the opponent has dropped. */
function win(player: Player, target: Player, level: number): Fight['found'] {
  const record = fightStatsOf(player);
  record.wins += 1;
  if (isKnockedOut(target)) record.kills += 1;
  if (record.wins % DROP.every) return undefined;
  const finds = record.wins / DROP.every;
  const tier = tierAt(level);
  const rare = finds % DROP.rare === 0;
  const item = rare ? tier.rare : (tier.common[finds % tier.common.length] as ItemId);
  player.gainItem(item);
  return { item, rare };
}

whenVeteran((player) => {
  Object.assign(fightStatsOf(player), { wins: 1_234_567, losses: 234_567, kills: 123_456 });
});
