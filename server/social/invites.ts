// How players come into each other's clans.
import type { InviteTarget } from '../../src/game/social/invites/answers';
import { answers } from '../answers';
import { areApart } from '../fights/feuds';
import { finishStage } from '../tutorial';
import { keep, type World, whenWelcomed } from '../world';
import { befriend, roomIn } from '../world/allies';
import { DAY, keepFor, now } from '../world/clock';
import { countDeeds, endsWhen } from '../world/deeds';
import { scoreHelp } from '../world/gamer-points';
import { note } from '../world/history';
import type { Player } from '../world/player';
import { refusal, verdict } from '../world/refusal';
import { soon } from '../world/soon';
import { owe } from './gifts';

/** Suggested at once. */
const SOME = 6;
/** Seconds that a neighbour takes to think about it. */
const THOUGHT = 30;

/** Who has asked the player, and when. */
export const invitesOf = keep((_player: Player) => new Map<Player, number>());
/** Whom the player has asked today. Who has ignored it can be asked again tomorrow. */
const asked = keepFor(DAY, (_player: Player) => new Set<Player>());
const hasAsked = (player: Player, other: Player): boolean => invitesOf(other).has(player) || asked(player).has(other);

/** Neighbours don't count their allies. */
export const isFull = (player: Player): boolean => !player.isNeighbour && player.allies.size >= roomIn(player);
endsWhen('invites', isFull);

/** Asks somebody to join, or says why not. */
export function invite(world: World, player: Player, id: string): string | undefined {
  const other = world.players.get(Number(id));
  if (!other) return 'Nobody here answers to that name.';
  if (other === player) return 'You are in your own clan already.';
  if (player.allies.has(other)) return `${other.name} is in your clan already.`;
  if (invitesOf(player).has(other)) return accept(player, other);
  if (hasAsked(player, other)) return `${other.name} has heard you. Give it time.`;
  if (isFull(player)) return FULL;
  asked(player).add(other);
  invitesOf(other).set(player, now());
  countDeeds(player, { invites: 1 });
  finishStage(player, 'human_generals');
  if (other.isNeighbour) soon(player, THOUGHT, () => come(other, player));
  return undefined;
}

/** Whoever finds no room may be asked again once there is some. */
function come(neighbour: Player, player: Player): void {
  if (!accept(neighbour, player)) return;
  asked(player).delete(neighbour);
  invitesOf(neighbour).delete(player);
}

/** Takes the place that was offered, or says why not. */
export function accept(player: Player, from: Player | undefined): string | undefined {
  if (!from || !invitesOf(player).has(from)) return GONE;
  if (isFull(player)) return FULL;
  if (isFull(from)) return `There is no room left in the clan of ${from.name}.`;
  join(player, from);
  scoreHelp(player);
  // Who calls somebody that has called them first has found a friend, too.
  finishStage(player, 'human_generals');
  return undefined;
}

const GONE = 'This invitation is gone.';
const FULL = 'Your clan is full. There is room for one more with your next level.';

/** Both are allies from now on, whoever has asked whom. */
export function join(one: Player, other: Player): void {
  for (const [player, ally] of [
    [one, other],
    [other, one],
  ] as const) {
    asked(player).delete(ally);
    invitesOf(player).delete(ally);
    note(player, { type: 'ally', title: 'New Ally', text: `${ally.name} has joined your clan.`, other: ally });
  }
  befriend(one, other);
  owe(one, other);
}

/**
 * Those who may be asked: players, then the strongest neighbours. Allies don't fight each other, and beginners need
 * their like for that.
 */
export const suggestions = ({ players }: World, player: Player): InviteTarget[] =>
  [...players.values()]
    .filter((other) => other !== player && !player.allies.has(other) && !areApart(player, other))
    .filter((other) => !hasAsked(player, other) && !isFull(other))
    .sort((one, other) => Number(one.isNeighbour) - Number(other.isNeighbour) || other.level - one.level)
    .slice(0, SOME)
    .map(({ id, name, level, picture }) => ({ id, name, lvl: level, src: picture }));

export const invites = answers({
  'invite_user_new/:player': ({ world, player }, id) => {
    const msg = invite(world, player, id);
    return { txn: !msg, response: verdict(msg, 'Your messenger is on the way.') };
  },
  'do_accept_invite/:player': ({ world, player }, id) => {
    const from = world.players.get(Number(id));
    const msg = accept(player, from);
    return { response: { txn: !msg, acc: !msg, msg: msg ?? `You and ${from?.name} are allies now.` } };
  },
  'do_ignore_invite/:player': ({ world, player }, id) => {
    const from = world.players.get(Number(id));
    const isGone = !from || !invitesOf(player).delete(from);
    return { response: { txn: !isGone, acc: false, msg: isGone ? GONE : `${from.name} will get over it.` } };
  },
  do_accept_invite_all: ({ player }) => {
    const refusals = [...invitesOf(player).keys()].map((from) => accept(player, from));
    const joined = refusals.filter((reason) => !reason).length;
    if (!joined) return { response: refusal(refusals[0] ?? GONE) };
    return {
      response: { txn: true, msg: joined > 1 ? `${joined} new allies sit at your table.` : 'You have a new ally.' },
    };
  },
  'do_ignore_invite_all/': ({ player }) => {
    const isGone = !invitesOf(player).size;
    invitesOf(player).clear();
    return { response: { txn: !isGone, msg: isGone ? GONE : 'Nobody waits at your door any more.' } };
  },
});

whenWelcomed((player, { neighbours }) => {
  const from = neighbours.find((neighbour) => !player.allies.has(neighbour));
  if (from) invitesOf(player).set(from, now());
});
