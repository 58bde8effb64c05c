// Invitations to clans.
import type { InviteTarget } from '../../src/game/social/invites/answers';
import { answers } from '../answers';
import { areSeparated } from '../fights/feuds';
import { finishStage } from '../tutorial';
import { createStore, type World, whenWelcomed } from '../world';
import { countActions, limitAction } from '../world/actions';
import { befriend, maxAlliesOf } from '../world/allies';
import { createPeriodStore, DAY, HOUR, now } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { addHelpPoints } from '../world/gamer-points';
import { addToHistory } from '../world/history';
import type { Player } from '../world/player';
import { refusal, resultOf } from '../world/refusal';
import { schedule } from '../world/schedule';
import { whenVeteran } from '../world/veterans';
import { addFavourToReturn } from './gifts';

const MAX_SUGGESTIONS = 6;
/** Seconds until a neighbour answers an invitation. */
const REPLY_DELAY = 30;

/** Players who have invited this player, with the time in seconds since 1970. */
export const invitesOf = createStore((_player: Player) => new Map<Player, number>());
/** Players invited by this player today. If they ignore the invitation, they can be invited again tomorrow. */
const invitedToday = createPeriodStore(DAY, (_player: Player) => new Set<Player>());
const hasInvited = (player: Player, other: Player): boolean =>
  invitesOf(other).has(player) || invitedToday(player).has(other);

/** Whether the player has no room for another ally. Neighbours always have room. */
export const isClanFull = (player: Player): boolean => !player.isNeighbour && player.allies.size >= maxAlliesOf(player);
limitAction('invites', isClanFull);

/** Invites a player to the clan. Returns the reason if that isn't possible. */
export function invite(world: World, player: Player, id: string): string | undefined {
  const other = world.players.get(Number(id));
  if (!other) return "This player doesn't exist.";
  if (other === player) return "You can't invite yourself.";
  if (player.allies.has(other)) return `${escapeHtml(other.name)} is already in your clan.`;
  if (invitesOf(player).has(other)) return acceptInvite(player, other);
  if (hasInvited(player, other)) {
    // A beginner's page that was reloaded before the answer arrived offers the same player again.
    finishStage(player, 'human_generals');
    return player.extraFields.ftue_key ? undefined : `You've already invited ${escapeHtml(other.name)}.`;
  }
  if (isClanFull(player)) return CLAN_FULL;
  invitedToday(player).add(other);
  invitesOf(other).set(player, now());
  countActions(player, { invites: 1 });
  finishStage(player, 'human_generals');
  if (other.isNeighbour) schedule(player, REPLY_DELAY, () => acceptAsNeighbour(other, player));
  return undefined;
}

/** Makes a neighbour accept the player's invitation. If the clan is full, the player can invite them again later. */
function acceptAsNeighbour(neighbour: Player, player: Player): void {
  if (!acceptInvite(neighbour, player)) return;
  invitedToday(player).delete(neighbour);
  invitesOf(neighbour).delete(player);
}

/** Accepts an invitation. Returns the reason if that isn't possible. */
function acceptInvite(player: Player, from: Player | undefined): string | undefined {
  if (!from || !invitesOf(player).has(from)) return INVITE_GONE;
  if (isClanFull(player)) return CLAN_FULL;
  if (isClanFull(from)) return `${escapeHtml(from.name)}'s clan is full.`;
  makeAllies(player, from);
  addHelpPoints(player);
  // This also completes the lesson for players who invite somebody whose invitation they already have.
  finishStage(player, 'human_generals');
  return undefined;
}

const INVITE_GONE = 'This invitation is no longer open.';
const CLAN_FULL = 'Your clan is full. Your next level makes room for another ally.';

/** Makes two players allies and removes the invitations between them. */
export function makeAllies(one: Player, other: Player): void {
  for (const [player, ally] of [
    [one, other],
    [other, one],
  ] as const) {
    invitedToday(player).delete(ally);
    invitesOf(player).delete(ally);
    addToHistory(player, { type: 'ally', title: 'New Ally', text: `${ally.name} has joined your clan.`, other: ally });
  }
  befriend(one, other);
  addFavourToReturn(one, other);
}

/**
 * Returns players to invite: real ones first, then the strongest neighbours. Allies can't fight each other, so
 * beginners should keep the neighbours of their own level as opponents.
 */
export const suggestedAllies = ({ players }: World, player: Player): InviteTarget[] =>
  [...players.values()]
    .filter((other) => other !== player && !player.allies.has(other) && !areSeparated(player, other))
    .filter((other) => !hasInvited(player, other) && !isClanFull(other))
    .sort((one, other) => Number(one.isNeighbour) - Number(other.isNeighbour) || other.level - one.level)
    .slice(0, MAX_SUGGESTIONS)
    .map(({ id, name, level, picture }) => ({ id, name, lvl: level, src: picture }));

export const invites = answers({
  'invite_user_new/:player': ({ world, player }, id) => {
    const msg = invite(world, player, id);
    return { txn: !msg, response: resultOf(msg, 'Your invitation is on its way.') };
  },
  'do_accept_invite/:player': ({ world, player }, id) => {
    const from = world.players.get(Number(id));
    const msg = acceptInvite(player, from);
    return {
      response: { txn: !msg, acc: !msg, msg: msg ?? `You and ${escapeHtml(from?.name ?? '')} are allies now.` },
    };
  },
  'do_ignore_invite/:player': ({ world, player }, id) => {
    const from = world.players.get(Number(id));
    const isGone = !from || !invitesOf(player).delete(from);
    return {
      response: { txn: !isGone, acc: false, msg: isGone ? INVITE_GONE : `${escapeHtml(from.name)} will get over it.` },
    };
  },
  do_accept_invite_all: ({ player }) => {
    const refusals = [...invitesOf(player).keys()].map((from) => acceptInvite(player, from));
    const joined = refusals.filter((reason) => !reason).length;
    if (!joined) return { response: refusal(refusals[0] ?? INVITE_GONE) };
    return {
      response: { txn: true, msg: joined > 1 ? `You have ${joined} new allies.` : 'You have a new ally.' },
    };
  },
  'do_ignore_invite_all/': ({ player }) => {
    const isGone = !invitesOf(player).size;
    invitesOf(player).clear();
    return { response: { txn: !isGone, msg: isGone ? INVITE_GONE : 'You have ignored all invitations.' } };
  },
});

whenWelcomed((player, { neighbours }) => {
  const from = neighbours.find((neighbour) => !player.allies.has(neighbour));
  if (from) invitesOf(player).set(from, now());
});

whenVeteran((player, { strangers }) => {
  for (const [index, from] of strangers.entries()) invitesOf(player).set(from, now() - index * HOUR);
});
