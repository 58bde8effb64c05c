import { randomUUID } from 'node:crypto';
import type { Bounty as BountyRecord, FightAnswer } from '../../src/game/fights/answers';
import { answers } from '../answers';
import { createStore, type World } from '../world';
import { DAY, MINUTE, now, periodCounter } from '../world/clock';
import { addToHistory } from '../world/history';
import { pickRandom } from '../world/luck';
import { isKnockedOut } from '../world/medic';
import type { Player } from '../world/player';
import { areApart } from './feuds';
import { isUndead, NOBODY, otherWith, refuse } from './opponents';
import { attack, duel, opponentRecord } from './records';
import { fightStatsOf } from './rules';

/** For each level of who is wanted. The harbour keeps its share of what a player pays. */
const COINS = 60;
const TAX = 0.1;
const STAMINA = 1;
/** Neighbours don't put up more than this. */
const USUAL = 5;
/** Nobody pays for longer than that. */
const LIFE = DAY;

interface Bounty {
  /** Good once: who brings it in first gets the coins. */
  code: string;
  target: Player;
  payer: Player;
  coins: number;
  /** Seconds since 1970. */
  since: number;
}

const quarrels = periodCounter(10 * MINUTE);
const board = createStore((world: World) => {
  const bounties: Bounty[] = [];
  while (bounties.length < USUAL) quarrel(world, bounties);
  return { bounties };
});

export const bounties = answers({
  'load_hitlist/': ({ world, player }) => ({
    type: 'hitlist',
    battle: open(world)
      .filter(({ target }) => target !== player && !player.allies.has(target))
      .map((bounty) => record(bounty, player)),
  }),

  log_hl_click: () => ({}),

  'do_hitlist_attack_target_new/:target': ({ world, player, text }, id) => {
    const target = world.players.get(Number(id));
    const bounty = open(world).find((each) => each.target === target && each.code === text('hlc'));
    if (bounty?.payer === player) return refuse('You would only pay yourself.');
    if (bounty) return hunt(world, player, bounty);
    const tooLate = { txn: false, def_dead: true, msg: 'Somebody else has brought this one in.' };
    return target ? duel(player, target, tooLate, 'bounty_attack') : refuse(NOBODY);
  },

  'do_add_to_hitlist_target/:target/:step': ({ world, player }, id, step) => {
    const target = otherWith(world, player, id);
    if (!target) return refuse(NOBODY);
    if (open(world).some((bounty) => bounty.target === target)) return refuse(`${target.name} is wanted already.`);
    const cost = COINS * target.level;
    if (step !== '1') return { profile: { u_id: target.id, name: target.name }, response: { ...TERMS, cost } };
    if (player.cash < cost) return refuse(`That takes ${cost.toLocaleString('en')} coins.`);
    if (!player.stamina.spend(STAMINA)) return refuse('You are too tired to shout it across the harbour.');
    player.cash -= cost;
    fightStatsOf(player).offered = Math.max(fightStatsOf(player).offered, cost);
    open(world).unshift(post(player, target, Math.floor(cost * (1 - TAX))));
    addToHistory(target, {
      type: 'raid',
      title: 'Bounty',
      text: `${player.name} has put a price on your head.`,
      other: player,
    });
    return { response: { txn: true, msg: `The whole harbour knows what ${target.name} is worth.` } };
  },
});

const TERMS = {
  txn: true,
  bounty_list_label: 'Bounty List',
  bounty_label: 'bounty',
  tax_msg: 'The harbour keeps a tenth of it.',
  stamina: STAMINA,
};

/** Those that can still be earned, with what neighbours have put up since the last look. */
function open(world: World): Bounty[] {
  const { bounties } = board(world);
  const old = bounties.filter(({ since }) => since + LIFE < now());
  for (const bounty of old) bounties.splice(bounties.indexOf(bounty), 1);
  for (let times = quarrels(world); times > 0 && bounties.length < USUAL; times--) quarrel(world, bounties);
  return bounties;
}

/** Somebody has had enough of somebody who isn't wanted yet. */
function quarrel({ neighbours }: World, bounties: Bounty[]): void {
  const isWanted = (neighbour: Player) => bounties.some(({ target }) => target === neighbour);
  const free = neighbours.filter((neighbour) => !isWanted(neighbour) && !isUndead(neighbour));
  const target = pickRandom(free);
  const payers = neighbours.filter((neighbour) => neighbour !== target);
  const payer = pickRandom(payers);
  if (target && payer) bounties.unshift(post(payer, target, COINS * target.level));
}

const post = (payer: Player, target: Player, coins: number): Bounty => ({
  code: randomUUID(),
  target,
  payer,
  coins,
  since: now(),
});

function record({ target, payer, coins, code }: Bounty, player: Player): BountyRecord {
  const opponent = opponentRecord(target);
  return {
    ...opponent,
    // Nobody has forgotten what they look like.
    psrc: target.picture,
    act: opponent.act && payer !== player && !areApart(player, target),
    hitlist: true,
    hitlist_paid_by: payer.name,
    hitlist_amt: coins.toLocaleString('en'),
    hl_code: code,
  };
}

/** Whoever wins has earned it. */
function hunt(world: World, player: Player, bounty: Bounty): FightAnswer {
  const { target, coins, code } = bounty;
  const answer = attack(player, target, '0', 'bounty_attack');
  const { response } = answer;
  if (response?.txn !== true) return { ...answer, hl_code: code };
  const xp = 1 + Math.floor(target.level / 10);
  open(world).splice(open(world).indexOf(bounty), 1);
  player.cash += coins;
  player.gainExperience(xp);
  const record = fightStatsOf(player);
  record.hunts += 1;
  record.hunted += Number(isKnockedOut(target));
  record.earned = Math.max(record.earned, coins);
  const earned = { hitlist_cash: coins, hitlist_xp_bonus: xp, disable_target_attack: true };
  return { ...answer, response: { ...response, ...earned } };
}
