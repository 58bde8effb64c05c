/*
 * Sells buildings, improves them and reports what they earn. Requests that change a building go
 * through one runner, which checks the id, lets the action decide and pay, and adds the cash flow
 * on success. What a player owns sits in one store entry, together with the levels and the single
 * building site. No timer ends an improvement: whichever function next asks for a level or the
 * site finishes it if it is due, so those reads can change the state.
 */
import type { CashFlow, ImprovedUnit, LandAnswer, LandUnit, UpgradeCost } from '../../src/game/shop/land/answers';
import type { PurchaseResult } from '../../src/game/shop/result';
import { answers } from '../answers';
import { placeOrReason } from '../quests';
import { PLACES, type Place } from '../quests/places';
import { journey } from '../quests/records';
import { finishStage } from '../tutorial';
import { createStore } from '../world';
import { MINUTE, now } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import { addIncome, incomeOf, pay, upkeepOf } from '../world/money';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { whenVeteran } from '../world/veterans';
import { isUnit, UNITS, type UnitId, unitPicture } from './land-units';

/** Most buildings of one kind that a player can own. */
export const MAX_PER_KIND = 25;
/**
 * Compared as text with the request, so "05" or "1e1" doesn't count as a quantity.
 */
const QUANTITIES = [1, 5, 10];
/**
 * Improvements stop here, but a stored level can be higher, so compare with < or >= rather than
 * for equality.
 */
const MAX_LEVEL = 5;

export const land = answers({
  'load_land/': ({ player }) => landOf(player),
  'do_location_new/:place/land': ({ player }, id) => {
    // A string is the reason for a refusal, anything else is the place itself.
    const place = placeOrReason(player, id);
    if (typeof place === 'string') return { travel: false, msg: place };
    // Has to be stored before the answer is built, because landOf reads the place from here.
    ownedLandOf(player).place = place;
    return { ...landOf(player), travel: true };
  },
  'load_user_land/': ({ player }) => ({
    data: [...ownedLandOf(player).owned].map(([id, count]) => ({
      name: UNITS[id].name,
      src: unitPicture(id),
      count,
      land: true,
    })),
  }),
  'do_land_buy_new/:unit/:number': ({ player }, unit, number) => ({ response: runAction(player, unit, buy, number) }),
  'get_land_upgrade_cost/:unit': ({ player }, unit) =>
    canImprove(player, unit) ? costOf(player, unit) : (refusal(FULLY_IMPROVED) as UpgradeCost & PurchaseResult),
  'do_land_upgrade/:unit': ({ player }, unit) => ({ response: runAction(player, unit, improve) }),
  'do_land_quick_upgrade/:unit': ({ player }, unit) => ({ response: runAction(player, unit, improveNow) }),
});

// --- the player's land

const ownedLandOf = createStore((_player: Player) => ({
  /** Place whose land is on the screen. Quests have a place of their own. */
  place: PLACES[0] as Place,
  owned: new Map<UnitId, number>(),
  levels: new Map<UnitId, number>(),
  /** Building that is being improved, with the time at which it is finished. */
  site: undefined as { unit: UnitId; due: number } | undefined,
}));

/** Returns the player's land after finishing improvements that are due. */
function updatedLandOf(player: Player) {
  const own = ownedLandOf(player);
  // The time of completion itself counts as due. finish must read the store directly: calling
  // levelOf there would come back here with the site still set, and never end.
  if (own.site && own.site.due <= now()) finish(player, own.site.unit);
  return own;
}

const ownedBy = (player: Player, id: UnitId): number => ownedLandOf(player).owned.get(id) ?? 0;
/**
 * Buildings without an entry are at level 1, so buying one doesn't have to write a level.
 */
const levelOf = (player: Player, id: UnitId): number => updatedLandOf(player).levels.get(id) ?? 1;
const isBeingImproved = (player: Player, id: UnitId): boolean => updatedLandOf(player).site?.unit === id;

function finish(player: Player, id: UnitId): void {
  const own = ownedLandOf(player);
  own.levels.set(id, (own.levels.get(id) ?? 1) + 1);
  // Favor Points can finish one building while the builders work on another, whose site must then
  // stay.
  if (own.site?.unit === id) own.site = undefined;
}

/** Each level adds half of the first level's income. */
const incomeAt = (id: UnitId, level: number): number => Math.round((UNITS[id].income * (level + 1)) / 2);

// Income is rounded for one building before it is multiplied. A smokehouse at level 2 earns 75 * 3
// / 2 = 112.5, rounded to 113, so ten of them earn 1130. Asking for the level also finishes an
// improvement that is due.
addIncome((player) =>
  [...ownedLandOf(player).owned].reduce((sum, [id, count]) => sum + count * incomeAt(id, levelOf(player, id)), 0),
);

// --- the rules

type Result = PurchaseResult & { unit?: ImprovedUnit };
/**
 * The id has already been checked against the table. The number is the raw text from the path, and
 * only buying uses it.
 */
type LandAction = (player: Player, id: UnitId, number: string) => Result;

const FULLY_IMPROVED = "This building can't be improved any further.";

/** Runs a purchase or improvement, and adds the new income to the answer. Refused requests cost nothing. */
function runAction(player: Player, id: string, act: LandAction, number = ''): Result & { cashflow?: CashFlow } {
  if (!isUnit(id)) return refusal("This building isn't for sale.");
  const result = act(player, id, number);
  // Worked out after the action, so that it includes the new building.
  return result.txn ? { ...result, cashflow: cashFlowOf(player) } : result;
}

function buy(player: Player, id: UnitId, number: string): Result {
  const count = QUANTITIES.find((offered) => String(offered) === number);
  const { name, place, cost, level = 0 } = UNITS[id];
  if (!count) return refusal('You can buy 1, 5 or 10 at once.');
  if (place !== ownedLandOf(player).place.id) return refusal('Travel there first.');
  if (player.level < level) return refusal(`Come back at level ${level}.`);
  // With 20 owned, 5 more are allowed and 10 are refused as a whole.
  if (ownedBy(player, id) + count > MAX_PER_KIND) return refusal(`You can own up to ${MAX_PER_KIND} of these.`);
  // Paying comes after the other checks, since nothing gives the coins back if a later one fails.
  const paid = pay(player, 'cash', count * cost);
  // The result of the payment is spread last, so its own fields, such as the missing amount, win
  // over the general refusal.
  if (!paid.txn) return { ...refusal("You can't afford this."), ...paid };
  ownedLandOf(player).owned.set(id, ownedBy(player, id) + count);
  finishStage(player, 'properties_buy');
  const msg = `Bought: ${name}${count > 1 ? ` x${count}` : ''}`;
  return {
    txn: true,
    msg,
    cost: count * cost,
    purchase_type: 'cash',
    image: unitPicture(id),
    unit: record(player, id),
  };
}

/** Returns the price of the next level. */
function priceOf(player: Player, id: UnitId) {
  // All prices grow with the current level. For a farm at level 2 they are 2 * 2 * 500 = 2000
  // coins, 2 parts and 10 * 4 = 40 minutes, or 10 Favor Points instead.
  const level = levelOf(player, id);
  return { cash: 2 * level * UNITS[id].cost, parts: level, seconds: 10 * level ** 2 * MINUTE, favorPoints: 5 * level };
}

/**
 * The order matters: the id must be known before its count and level are looked up. It also
 * narrows the type for callers that pass plain text.
 */
const canImprove = (player: Player, id: string): id is UnitId =>
  isUnit(id) && ownedBy(player, id) > 0 && levelOf(player, id) < MAX_LEVEL;

function improve(player: Player, id: UnitId): Result {
  if (!canImprove(player, id)) return refusal(FULLY_IMPROVED);
  const { cash, parts, seconds } = priceOf(player, id);
  // There is one site per player, so work on one kind of building blocks the others too.
  if (updatedLandOf(player).site) return refusal('Your builders are still busy. One of them is even working!');
  // Checked before paying, or the coins would be gone when the parts turn out to be missing.
  if (player.landParts < parts) return refusal("You don't have enough land parts. Look for them in chests.");
  const paid = pay(player, 'cash', cash);
  if (!paid.txn) return { ...refusal("You can't afford this."), ...paid };
  player.landParts -= parts;
  // Taken before the site is set, so it still shows the income of the current level. Afterwards it
  // would show that of the next one.
  const unit = record(player, id);
  const lvl = levelOf(player, id);
  ownedLandOf(player).site = { unit: id, due: now() + seconds };
  const next = { src: unitPicture(id), lvl: lvl + 1, inc: incomeAt(id, lvl + 1) };
  // The text replaces the true or false that the record has under the same name.
  return { txn: true, cost: cash, unit: { ...unit, lvl, next, time: `${seconds / MINUTE} minutes` } };
}

/**
 * Needs neither coins nor land parts and doesn't wait for the builders. If this building is on the
 * site, its improvement ends here, with a gain of one level in total.
 */
function improveNow(player: Player, id: UnitId): Result {
  if (!canImprove(player, id)) return refusal(FULLY_IMPROVED);
  // Read before finish raises the level, which would raise the price as well.
  const { favorPoints } = priceOf(player, id);
  const paid = payFavorPoints(player, favorPoints);
  if (!paid.txn) return paid;
  const lvl = levelOf(player, id);
  finish(player, id);
  const unit = { ...record(player, id), lvl: lvl + 1, prev: { lvl }, upgrade_cost: favorPoints };
  return { txn: true, cost: favorPoints, purchase_type: 'offer', unit };
}

// --- answers

function landOf(player: Player): LandAnswer {
  const { place } = ownedLandOf(player);
  // Keeps the order of the table, which is the order on the screen.
  const ids = (Object.keys(UNITS) as UnitId[]).filter((id) => UNITS[id].place === place.id);
  return {
    land: { units: ids.map((id) => record(player, id)) },
    loc_data: journey(player, place),
    cashflow: cashFlowOf(player),
  };
}

/** Returns a building for the list. During an improvement it shows the next level's income. */
function record(player: Player, id: UnitId): LandUnit {
  const { name, cost, level = 0 } = UNITS[id];
  const own = ownedBy(player, id);
  // While a farm goes from level 1 to 2, this adds one level to the income below: 45 instead of
  // 30.
  const isImproving = isBeingImproved(player, id);
  return {
    id,
    name,
    src: unitPicture(id),
    own,
    cost: cost.toLocaleString('en'),
    inc: incomeAt(id, levelOf(player, id) + Number(isImproving)),
    max: own >= MAX_PER_KIND,
    up: own > 0,
    up_max: levelOf(player, id) >= MAX_LEVEL,
    time: isImproving,
    ...(player.level < level && { locked: true, level }),
  };
}

/**
 * The difference is sent without its sign, which goes into the prefix. An income of 300 with an
 * upkeep of 450 gives 150 and "-".
 */
function cashFlowOf(player: Player): CashFlow {
  const [income, upkeep] = [incomeOf(player), upkeepOf(player)];
  return {
    total_income: income,
    upkeep,
    adjusted_income: Math.abs(income - upkeep),
    prefix: income < upkeep ? '-' : '',
  };
}

function costOf(player: Player, id: UnitId): UpgradeCost {
  const { cash, parts, seconds, favorPoints } = priceOf(player, id);
  // Any site sets the progress flag below, but the times are added only if it belongs to this
  // building. They are in seconds, like the clock.
  const { site } = updatedLandOf(player);
  const level = levelOf(player, id);
  const at = (each: number) => ({ src: unitPicture(id), level: each, income: incomeAt(id, each) });
  return {
    land_id: id,
    name: UNITS[id].name,
    current: at(level),
    next: at(level + 1),
    kit_qty: player.landParts,
    kits_required: parts,
    cash_cost: cash,
    fp_cost: favorPoints,
    duration: seconds,
    in_progress_max: Boolean(site),
    ...(site?.unit === id && { total_upgrade_time: seconds, remaining_upgrade_time: site.due - now() }),
  };
}

// Fills the store directly, without payment or the checks on place and player level.
whenVeteran((player) => {
  for (const id of Object.keys(UNITS) as UnitId[]) {
    ownedLandOf(player).owned.set(id, MAX_PER_KIND);
    // Above the limit for improvements, so these buildings count as fully improved. A farm earns
    // 30 * 10 / 2 = 150 here.
    ownedLandOf(player).levels.set(id, 9);
  }
});
