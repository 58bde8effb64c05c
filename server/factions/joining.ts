import { send } from '../letters/boxes';
import type { World } from '../world';
import { DAY, keepFor, MINUTE, now } from '../world/clock';
import { type Guild, joinGuild, leaveGuild } from '../world/guilds';
import { note } from '../world/history';
import type { Player } from '../world/player';
import { hallOf, hasRoom, isLocal, rules } from './halls';
import { tell } from './news';
import { questsOf } from './quests';

/** So long a neighbour thinks about a request. */
const THOUGHT = MINUTE;

/** Why not. Nothing has changed then. */
type Refusal = string | undefined;

/** The guild, once its leader has had time to think about who wants to join. */
export function guildWith(world: World, id: unknown): Guild | undefined {
  answerRequests(world);
  return world.guilds.get(Number(id));
}

/** Neighbours take whoever asks, while there is room. */
export function answerRequests(world: World): void {
  for (const guild of world.guilds.values()) {
    if (!isLocal(world, guild)) continue;
    for (const [player, since] of hallOf(guild).applicants) {
      if (now() - since >= THOUGHT && hasRoom(guild)) admit(world, guild, player);
    }
  }
}

export const requestsOf = ({ guilds }: World, player: Player): Guild[] =>
  [...guilds.values()].filter((guild) => hallOf(guild).applicants.has(player));

export function askForPlace(guild: Guild, player: Player): Refusal {
  if (player.guild) return 'You are in a guild already.';
  const { charter, applicants } = hallOf(guild);
  if (!charter.recruit) return `${guild.name} is not looking for anybody.`;
  if (!applicants.has(player)) applicants.set(player, now());
  return undefined;
}

/** Whom each player has written to about their guild. */
const called = keepFor(DAY, (_player: Player) => new Set<Player>());

/** Of the member's allies who are in no guild neighbours ask for a place. Players are asked whether they want one. */
export function callAllies(player: Player): Refusal {
  const { guild, allies } = player;
  if (!guild) return 'You are in no guild.';
  const free = [...allies].filter((ally) => !ally.guild);
  if (!free.length) return 'All your allies sit by other fires.';
  const { applicants } = hallOf(guild);
  for (const ally of free) {
    if (!ally.isNeighbour) write(player, ally, guild);
    else if (!applicants.has(ally)) applicants.set(ally, now());
  }
  return undefined;
}

function write(player: Player, ally: Player, { name, tag }: Guild): void {
  if (called(player).has(ally)) return;
  called(player).add(ally);
  send({ from: player, to: ally, kind: 'squad', text: `There is a place for you by our fire: [${tag}] ${name}.` });
}

export function joinAtOnce(world: World, guild: Guild, player: Player): Refusal {
  if (player.guild) return 'You are in a guild already.';
  if (hallOf(guild).charter.auto_invite !== 1) return `${guild.name} wants to be asked first.`;
  if (!hasRoom(guild)) return 'Every bench is taken.';
  admit(world, guild, player);
  return undefined;
}

/** Whoever belongs to a guild asks no other any more. */
export function withdraw(world: World, player: Player): void {
  for (const guild of requestsOf(world, player)) hallOf(guild).applicants.delete(player);
}

export function admit(world: World, guild: Guild, player: Player): void {
  withdraw(world, player);
  // Whoever comes now has no part in what the others have done.
  questsOf(world, guild);
  joinGuild(player, guild);
  tell(guild, 'horn', 'has joined', player);
  const { name, leader } = guild;
  note(player, {
    type: 'ally',
    title: 'Guild',
    text: `${leader.name} has made room for you in ${name}.`,
    other: leader,
  });
}

/** By the leader or an officer. */
export function answerRequest(world: World, ruler: Player, id: number, isWelcome: boolean): Refusal {
  const { guild } = ruler;
  const applicant = world.players.get(id);
  if (!guild || !rules(guild, ruler)) return 'That is for your leader to say.';
  if (!applicant || !hallOf(guild).applicants.has(applicant)) return 'They are not waiting any more.';
  if (isWelcome && !hasRoom(guild)) return 'Every bench is taken.';
  if (isWelcome) admit(world, guild, applicant);
  else hallOf(guild).applicants.delete(applicant);
  return undefined;
}

/** The leader sends anybody away, officers only those who are none. */
export function dismiss(world: World, ruler: Player, id: number): Refusal {
  const { guild } = ruler;
  const member = world.players.get(id);
  if (!guild || !member || member.guild !== guild) return 'They are not in your guild.';
  const isAbove = guild.leader === ruler || (rules(guild, ruler) && !rules(guild, member));
  if (!isAbove || member === ruler) return 'That is for your leader to say.';
  part(world, guild, member);
  return undefined;
}

export function leave(world: World, player: Player): Refusal {
  const { guild } = player;
  if (!guild) return 'You are in no guild.';
  if (guild.leader === player && guild.members.size > 1)
    return 'Somebody else has to lead first. Choose them under Edit.';
  part(world, guild, player);
  return undefined;
}

function part(world: World, guild: Guild, member: Player): void {
  const hall = hallOf(guild);
  hall.officers = hall.officers.map((officer) => (officer === member ? undefined : officer));
  tell(guild, 'boots', 'has left', member);
  leaveGuild(world, member);
}
