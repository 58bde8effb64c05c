// Records of opponents and fights for the client.
import type {
  Armed,
  AttackKind,
  Breakdown,
  EliteAlly,
  FightAnswer,
  FightResponse,
  Opponent,
} from '../../src/game/fights/answers';
import { clanSize } from '../world/allies';
import { armsOf, itemsIn } from '../world/arms';
import { fighterOf, isActive } from '../world/chieftains';
import { fromNow } from '../world/clock';
import { armRecord, itemRecord } from '../world/items';
import { pickRandom } from '../world/luck';
import { isKnockedOut } from '../world/medic';
import type { Player } from '../world/player';
import { isOnline } from '../world/presence';
import { refusal } from '../world/refusal';
import { lookOf } from '../world/wardrobe';
import { achievementsOf } from './achievements';
import { clanSizeOf, failedResponse, healthPercentOf, isUndead, UNKNOWN_PLAYER } from './opponents';
import { boostFor, type Fight, fight } from './rules';

export const opponentRecord = (opponent: Player): Opponent => ({
  u_id: opponent.id,
  name: opponent.name,
  psrc: opponent.picture,
  lvl: opponent.level,
  ally: clanSizeOf(opponent),
  battle: true,
  online: isOnline(opponent),
  hp_prog: healthPercentOf(opponent),
  act: !isKnockedOut(opponent),
  dead: isUndead(opponent),
});

/** Attacks a player. `boost` is the extra stamina, as in the request's path. */
export function attack(player: Player, target?: Player, boost = '0', atk_type: AttackKind = 'attack'): FightAnswer {
  if (!target || target === player) return failedResponse(UNKNOWN_PLAYER);
  const stamina = Number(boost) + 1;
  const outcome = fight(player, target, stamina);
  const response = typeof outcome === 'string' ? REFUSALS[outcome] : fightResponse(player, target, stamina, outcome);
  return fightAnswer(player, target, response, atk_type);
}

/** Returns the answer to an attack: both fighters and the result. */
export function fightAnswer(
  player: Player,
  target: Player,
  response: FightResponse,
  atk_type: AttackKind,
): FightAnswer {
  return {
    atk_type,
    response,
    target: {
      u_id: target.id,
      name: target.name,
      lvl: target.level,
      ally: clanSizeOf(target),
      hp_prog: healthPercentOf(target),
      psrc: target.picture,
      vanity_data: lookOf(target),
    },
    user: {
      name: player.name,
      lvl: player.level,
      gen_count: clanSize(player),
      hp_prog: healthPercentOf(player),
      src: player.picture,
      psrc: player.picture,
      vanity_data: lookOf(player),
    },
    items: { user: armed(player), target: armed(target) },
    achievements: achievementsOf(player),
  };
}

const REFUSALS: Record<Extract<ReturnType<typeof fight>, string>, FightResponse> = {
  amount: refusal("You can't use that much Stamina at once."),
  ally: refusal("You can't attack your own allies."),
  blacklist: refusal("You can't fight each other while one of you is on the other's blacklist."),
  'target down': { txn: false, def_dead: true, msg: 'This player is already knocked out. Try someone else.' },
  health: { txn: false, action: { state: 'heal-user' }, msg: "You're too weak to fight. Heal first." },
  stamina: { txn: false, action: { state: 'offer-stamina' }, msg: "You don't have enough Stamina." },
};

function fightResponse(player: Player, target: Player, stamina: number, outcome: Fight): FightResponse {
  const { won, coins, xp, hp, dam, gp, found, medic } = outcome;
  const isLast = won && isKnockedOut(target);
  return {
    txn: won,
    // Without an action the client offers another opponent instead of a rematch.
    ...(isLast ? { def_dead: true } : { action: { state: 'attack' } }),
    msg: resultText(won, target),
    cash: coins,
    xp,
    stamina,
    hp,
    dam,
    gp,
    att_dead: isKnockedOut(player),
    disable_target_attack: isKnockedOut(target),
    formatted_cost: player.healPrice.toLocaleString('en'),
    medic_enabled: player.medic,
    personal_medic: medic,
    elite_mob: { defense: eliteAlly(player, 'defence'), attack: eliteAlly(player, 'attack') },
    has_drop: Boolean(found),
    inv_out: found && [{ ...armRecord(found.item), rare: found.rare }],
    details: breakdown(player, target, stamina, outcome),
  };
}

function eliteAlly(player: Player, side: 'attack' | 'defence'): EliteAlly {
  const chieftain = fighterOf(player, side);
  const title = `Elite ${side === 'attack' ? 'Attack' : 'Defense'}`;
  return chieftain && isActive(chieftain) ? { title, toggle: true, ts: fromNow(chieftain.until) } : { title };
}

function breakdown(player: Player, target: Player, stamina: number, { player: own, target: theirs }: Fight): Breakdown {
  const chieftains = [clanSize(player), clanSizeOf(target)] as const;
  const boost = boostFor(stamina);
  const orTrue = (isEqual: boolean) => isEqual || undefined;
  return {
    total_strength_win: own.strength > theirs.strength,
    total_strength_diff: ((100 * Math.abs(own.strength - theirs.strength)) / theirs.strength).toFixed(2),
    user_generals_count: chieftains[0],
    target_generals_count: chieftains[1],
    generals_count_equal: orTrue(chieftains[0] === chieftains[1]),
    user_generals_win: chieftains[0] > chieftains[1],
    user_attack_boost: boost,
    target_defense_boost: 0,
    boosts_equal: orTrue(boost === 0),
    user_boost_win: boost > 0,
    user_total_fight_items_count: itemsIn(armsOf(player)).length,
    target_total_fight_items_count: itemsIn(armsOf(target)).length,
    user_total_fight_items_strength: own.arms,
    target_total_fight_items_strength: theirs.arms,
    fight_items_strength_equal: orTrue(own.arms === theirs.arms),
    user_fight_items_win: own.arms > theirs.arms,
    user_armed_strength: own.arms,
    target_armed_strength: theirs.arms,
    armed_strength_equal: orTrue(own.arms === theirs.arms),
    user_armed_win: own.arms > theirs.arms,
  };
}

function armed(player: Player): Armed {
  const slots = Object.entries(armsOf(player));
  return Object.fromEntries(slots.flatMap(([slot, item]) => (item ? [[slot, { path: itemRecord(item).src }]] : [])));
}

const RESULT_TEXTS = {
  won: ['They asked for the wind. You brought the weather.', '%s will tell it differently.', '%s needs to lie down.'],
  lost: ['%s fed the crows. You were on the menu.', '%s has the longer reach.', 'It looked easier from afar.'],
};

function resultText(won: boolean, { name }: Player): string {
  const tales = RESULT_TEXTS[won ? 'won' : 'lost'];
  return (pickRandom(tales) ?? '').replace('%s', () => name);
}
