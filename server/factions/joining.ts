import { sendLetter } from '../letters/boxes';
import type { World } from '../world';
import { createPeriodStore, DAY, MINUTE, now } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { type Guild, joinGuild, leaveGuild } from '../world/guilds';
import { addToHistory } from '../world/history';
import type { Player } from '../world/player';
import { canManage, detailsOf, hasFreePlace, isLedByNeighbour } from './details';
import { addEvent } from './news';
import { questsOf } from './quests';

/** Seconds until a neighbour answers a request. */
const REPLY_DELAY = MINUTE;

/** The reason why nothing was changed. */
type Reason = string;

/** Finds a guild by its id. First lets neighbours answer requests, so that the guild is up to date. */
export function findGuild(world: World, id: unknown): Guild | undefined {
  answerRequests(world);
  return world.guilds.get(Number(id));
}

/** Lets neighbours answer requests to join their guilds. They accept everybody while there is room. */
export function answerRequests(world: World): void {
  for (const guild of world.guilds.values()) {
    if (!isLedByNeighbour(world, guild)) continue;
    for (const [player, since] of detailsOf(guild).applicants) {
      if (now() - since >= REPLY_DELAY && hasFreePlace(guild)) admit(world, guild, player);
    }
  }
}

export const requestsOf = ({ guilds }: World, player: Player): Guild[] =>
  [...guilds.values()].filter((guild) => detailsOf(guild).applicants.has(player));

export function requestPlace(guild: Guild, player: Player): Reason | undefined {
  if (player.guild) return "You're already in a guild.";
  const { settings, applicants } = detailsOf(guild);
  if (!settings.recruit) return `${escapeHtml(guild.name)} isn't looking for new members.`;
  if (!applicants.has(player)) applicants.set(player, now());
  return undefined;
}

/** Allies whom the player has invited to their guild by letter today. */
const invitedToday = createPeriodStore(DAY, (_player: Player) => new Set<Player>());

/** Invites all allies who aren't in a guild. Neighbours respond with a request to join, real players get a letter. */
export function inviteAllies(player: Player): Reason | undefined {
  const { guild, allies } = player;
  if (!guild) return "You aren't in a guild.";
  const free = [...allies].filter((ally) => !ally.guild);
  if (!free.length) return 'All your allies are already in a guild.';
  const { applicants } = detailsOf(guild);
  for (const ally of free) {
    if (!ally.isNeighbour) sendInviteLetter(player, ally, guild);
    else if (!applicants.has(ally)) applicants.set(ally, now());
  }
  return undefined;
}

function sendInviteLetter(player: Player, ally: Player, { name, tag }: Guild): void {
  if (invitedToday(player).has(ally)) return;
  invitedToday(player).add(ally);
  sendLetter({ from: player, to: ally, kind: 'squad', text: `Come and join our guild: [${tag}] ${name}.` });
}

export function joinAtOnce(world: World, guild: Guild, player: Player): Reason | undefined {
  if (player.guild) return "You're already in a guild.";
  if (detailsOf(guild).settings.auto_invite !== 1) return `Send ${escapeHtml(guild.name)} a request to join.`;
  if (!hasFreePlace(guild)) return 'The guild is full.';
  admit(world, guild, player);
  return undefined;
}

/** Cancels the player's requests to join a guild. */
export function withdrawRequests(world: World, player: Player): void {
  for (const guild of requestsOf(world, player)) detailsOf(guild).applicants.delete(player);
}

export function admit(world: World, guild: Guild, player: Player): void {
  withdrawRequests(world, player);
  // First count the neighbours' adventures: new members get no reward for quests that were finished before.
  questsOf(world, guild);
  joinGuild(player, guild);
  addEvent(guild, 'horn', 'has joined', player);
  const { name, leader } = guild;
  addToHistory(player, {
    type: 'ally',
    title: 'Guild',
    text: `${leader.name} has welcomed you to ${name}.`,
    other: leader,
  });
}

/** Accepts or declines a request to join. Only the leader and officers can do this. */
export function answerRequest(world: World, ruler: Player, id: number, isWelcome: boolean): Reason | undefined {
  const { guild } = ruler;
  const applicant = world.players.get(id);
  if (!guild || !canManage(guild, ruler)) return 'Only the leader and officers can answer requests.';
  if (!applicant || !detailsOf(guild).applicants.has(applicant)) return 'This request is no longer open.';
  if (isWelcome && !hasFreePlace(guild)) return 'The guild is full.';
  if (isWelcome) admit(world, guild, applicant);
  else detailsOf(guild).applicants.delete(applicant);
  return undefined;
}

/** Removes a member. The leader can remove everybody else, officers only ordinary members. */
export function removeMember(world: World, ruler: Player, id: number): Reason | undefined {
  const { guild } = ruler;
  const member = world.players.get(id);
  if (!guild || !member || member.guild !== guild) return "This player isn't in your guild.";
  const isAbove = guild.leader === ruler || (canManage(guild, ruler) && !canManage(guild, member));
  if (!isAbove || member === ruler) return "You can't remove this member.";
  removeFromGuild(world, guild, member);
  return undefined;
}

export function leaveOwnGuild(world: World, player: Player): Reason | undefined {
  const { guild } = player;
  if (!guild) return "You aren't in a guild.";
  if (guild.leader === player && guild.members.size > 1) return 'Choose a new leader under Edit first.';
  removeFromGuild(world, guild, player);
  return undefined;
}

function removeFromGuild(world: World, guild: Guild, member: Player): void {
  const details = detailsOf(guild);
  details.officers = details.officers.map((officer) => (officer === member ? undefined : officer));
  addEvent(guild, 'boots', 'has left', member);
  leaveGuild(world, member);
}
