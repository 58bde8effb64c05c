import { randomUUID } from 'node:crypto';
import type { Bounty as BountyRecord, FightAnswer } from '../../src/game/fights/answers';
import { answers } from '../answers';
import { createStore, type World } from '../world';
import { DAY, MINUTE, now, periodCounter } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { addToHistory } from '../world/history';
import { pickRandom } from '../world/luck';
import { isKnockedOut } from '../world/medic';
import type { Player } from '../world/player';
import { areSeparated } from './feuds';
import { failedResponse, isUndead, otherPlayerWith, UNKNOWN_PLAYER } from './opponents';
import { attack, fightAnswer, opponentRecord } from './records';
import { fightStatsOf } from './rules';

/** Coins for each level of the target. If a player pays for the bounty, the harbour keeps the tax. */
const COINS_PER_LEVEL = 60;
const TAX = 0.1;
const STAMINA = 1;
/** Neighbours add bounties while there are fewer than this. */
const MIN_BOUNTIES = 5;
/** Seconds until a bounty expires. */
const BOUNTY_LIFETIME = DAY;

interface Bounty {
  /** Identifies this bounty in the client's request, so that it is paid only once. */
  code: string;
  target: Player;
  payer: Player;
  coins: number;
  /** Seconds since 1970. */
  since: number;
}

const newBounties = periodCounter(10 * MINUTE);
const board = createStore((world: World) => {
  const bounties: Bounty[] = [];
  while (bounties.length < MIN_BOUNTIES) addNeighbourBounty(world, bounties);
  return { bounties };
});

export const bounties = answers({
  'load_hitlist/': ({ world, player }) => ({
    type: 'hitlist',
    battle: openBounties(world)
      .filter(({ target }) => target !== player && !player.allies.has(target))
      .map((bounty) => record(bounty, player)),
  }),

  log_hl_click: () => ({}),

  'do_hitlist_attack_target_new/:target': ({ world, player, text }, id) => {
    const target = world.players.get(Number(id));
    const bounty = openBounties(world).find((each) => each.target === target && each.code === text('hlc'));
    if (bounty?.payer === player) return failedResponse("You can't collect your own bounty.");
    if (bounty) return attackForBounty(world, player, bounty);
    const tooLate = { txn: false, def_dead: true, msg: 'This bounty has already been collected.' };
    return target ? fightAnswer(player, target, tooLate, 'bounty_attack') : failedResponse(UNKNOWN_PLAYER);
  },

  'do_add_to_hitlist_target/:target/:step': ({ world, player }, id, step) => {
    const target = otherPlayerWith(world, player, id);
    if (!target) return failedResponse(UNKNOWN_PLAYER);
    if (openBounties(world).some((bounty) => bounty.target === target))
      return failedResponse(`${escapeHtml(target.name)} already has a bounty on their head.`);
    const cost = COINS_PER_LEVEL * target.level;
    if (step !== '1') return { profile: { u_id: target.id, name: target.name }, response: { ...TERMS, cost } };
    if (player.cash < cost) return failedResponse(`You need ${cost.toLocaleString('en')} coins for that.`);
    if (!player.stamina.spend(STAMINA)) return failedResponse("You don't have enough Stamina to announce a bounty.");
    player.cash -= cost;
    fightStatsOf(player).offered = Math.max(fightStatsOf(player).offered, cost);
    openBounties(world).unshift(createBounty(player, target, Math.floor(cost * (1 - TAX))));
    addToHistory(target, {
      type: 'raid',
      title: 'Bounty',
      text: `${player.name} has put a price on your head.`,
      other: player,
    });
    return { response: { txn: true, msg: `The whole harbour is looking for ${escapeHtml(target.name)} now!` } };
  },
});

const TERMS = {
  txn: true,
  bounty_list_label: 'Bounty List',
  bounty_label: 'bounty',
  tax_msg: 'The harbour keeps a tenth of the bounty.',
  stamina: STAMINA,
};

/** Returns the open bounties. Neighbours may have added some since the last call. */
function openBounties(world: World): Bounty[] {
  const { bounties } = board(world);
  const old = bounties.filter(({ since }) => since + BOUNTY_LIFETIME < now());
  for (const bounty of old) bounties.splice(bounties.indexOf(bounty), 1);
  for (let times = newBounties(world); times > 0 && bounties.length < MIN_BOUNTIES; times--)
    addNeighbourBounty(world, bounties);
  return bounties;
}

/** Lets a neighbour put a bounty on another one who has none. Avoids allies of players, who couldn't attack them. */
function addNeighbourBounty({ neighbours }: World, bounties: Bounty[]): void {
  const isWanted = (neighbour: Player) => bounties.some(({ target }) => target === neighbour);
  const isAlly = ({ allies }: Player) => [...allies].some(({ isNeighbour }) => !isNeighbour);
  const free = neighbours.filter((neighbour) => !isWanted(neighbour) && !isUndead(neighbour));
  const target = pickRandom(free.filter((neighbour) => !isAlly(neighbour))) ?? pickRandom(free);
  const payers = neighbours.filter((neighbour) => neighbour !== target);
  const payer = pickRandom(payers);
  if (target && payer) bounties.unshift(createBounty(payer, target, COINS_PER_LEVEL * target.level));
}

const createBounty = (payer: Player, target: Player, coins: number): Bounty => ({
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
    psrc: target.picture,
    act: opponent.act && payer !== player && !areSeparated(player, target),
    hitlist: true,
    hitlist_paid_by: payer.name,
    hitlist_amt: coins.toLocaleString('en'),
    hl_code: code,
  };
}

/** Attacks the target of a bounty, which pays if the player wins. */
function attackForBounty(world: World, player: Player, bounty: Bounty): FightAnswer {
  const { target, coins, code } = bounty;
  const answer = attack(player, target, '0', 'bounty_attack');
  const { response } = answer;
  if (response?.txn !== true) return { ...answer, hl_code: code };
  const xp = 1 + Math.floor(target.level / 10);
  openBounties(world).splice(openBounties(world).indexOf(bounty), 1);
  player.cash += coins;
  player.gainExperience(xp);
  const record = fightStatsOf(player);
  record.hunts += 1;
  record.hunted += Number(isKnockedOut(target));
  record.earned = Math.max(record.earned, coins);
  const earned = { hitlist_cash: coins, hitlist_xp_bonus: xp, disable_target_attack: true };
  return { ...answer, response: { ...response, ...earned } };
}
