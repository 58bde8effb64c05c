// What the form writes: a new guild, or changes to one.
import type { FormField, SavedGuild } from '../../src/game/factions/form/answers';
import type { Request } from '../answers';
import type { World } from '../world';
import { DAY, HOUR, now } from '../world/clock';
import { foundGuild, type Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { addressOf, owns } from './flags';
import { type Charter, hallOf, rules } from './halls';
import { withdraw } from './joining';
import { tell } from './news';

type Errors = Partial<Record<FormField, string>>;
type Form = Pick<Request, 'text' | 'data'>;

const NAME = { least: 3, most: 30 };
const TAG = { least: 1, most: 4 };
const MESSAGE = 200;
const SEATS = [1, 2, 3] as const;

/** How long these have to stay as they are. War mode may be switched on at any time. */
const WAITS: Partial<Record<keyof Charter, { time: number; why: string }>> = {
  privacy: { time: 7 * DAY, why: 'You can change this once in 7 days.' },
  auto_invite: { time: 7 * DAY, why: 'You can change this once in 7 days.' },
  war: { time: 48 * HOUR, why: 'War mode stays on for 48 hours.' },
};

/** Where something is wrong nothing is stored. */
export function found(world: World, player: Player, form: Form): SavedGuild {
  const [name, tag, flag] = [form.text('name').trim(), form.text('tag').trim(), Number(form.text('icon_id'))];
  const others = [...world.guilds.values()];
  const isTaken = (field: 'name' | 'tag', value: string) =>
    others.some((guild) => guild[field].toLowerCase() === value.toLowerCase());
  const errors = known({
    mobile: player.guild && 'You are in a guild already.',
    name: isTaken('name', name) ? 'Somebody answers to that name.' : lengthError(name, NAME),
    tag: isTaken('tag', tag) ? 'Somebody carries that tag.' : lengthError(tag, TAG),
    ...settingErrors(form, flag),
  });
  if (Object.keys(errors).length) return { error_response: errors };

  const guild = foundGuild(world, player, { name, tag, flag: addressOf(flag) });
  Object.assign(hallOf(guild).charter, settingsIn(form));
  withdraw(world, player);
  const strays = world.neighbours.filter((neighbour) => !neighbour.guild);
  for (const stray of strays) hallOf(guild).applicants.set(stray, now());
  return { success: 1, f_id: guild.id };
}

export function edit(world: World, player: Player, form: Form): SavedGuild {
  const { guild } = player;
  if (!guild || !rules(guild, player)) return { error_response: { mobile: 'That is for your leader to say.' } };
  const hall = hallOf(guild);
  const flag = Number(form.text('icon_id'));
  const settings = settingsIn(form);
  const changes = (Object.keys(settings) as (keyof Charter)[]).filter((key) => settings[key] !== hall.charter[key]);
  const tooSoon = changes.flatMap((key) => {
    const { time, why } = WAITS[key] ?? { time: 0, why: '' };
    const isStarting = key === 'war' && settings.war === 1;
    return isStarting || now() - (hall.changed[key] ?? 0) >= time ? [] : [[key, why]];
  });

  const seats = SEATS.map((seat) => memberIn(world, guild, form.text(`officer_${seat}_id`)));
  const heir = memberIn(world, guild, form.text('leader_id'));
  const errors = known({
    ...settingErrors(form, flag, guild),
    ...Object.fromEntries(tooSoon),
    ...Object.fromEntries(SEATS.map((seat, index) => [`officer_${seat}_id`, seatError(guild, seats, index)])),
    leader_id: heirError(player, guild, heir),
  });
  if (Object.keys(errors).length) return { error_response: errors };

  if (flag) guild.flag = addressOf(flag);
  Object.assign(hall.charter, settings);
  for (const key of changes) hall.changed[key] = now();
  hall.officers = seats.map((member) => member || undefined);
  if (heir) {
    hall.officers = hall.officers.map((officer) => (officer === heir ? guild.leader : officer));
    guild.leader = heir;
    tell(guild, 'crown', 'leads from now on', heir);
  }
  return { success: 1, f_id: guild.id };
}

const lengthError = (text: string, { least, most }: typeof NAME): string | undefined =>
  [...text].length < least || [...text].length > most ? `It takes ${least} to ${most} letters.` : undefined;

function settingErrors(form: Form, flag: number, guild?: Guild): Errors {
  const tooLong = (field: string) =>
    [...form.text(field)].length > MESSAGE ? `Nobody reads more than ${MESSAGE} letters.` : undefined;
  return {
    ext_message: tooLong('ext_message'),
    int_message: tooLong('int_message'),
    // The first guilds have flags that nobody else gets.
    icon_id: owns(flag, guild) || (guild && !flag) ? undefined : 'This flag has to be bought first.',
  };
}

/** What isn't sent stays as it is. */
function settingsIn({ text, data }: Form): Partial<Charter> {
  const words = { ext_message: text('ext_message').trim(), int_message: text('int_message').trim() };
  const numbers = { recruit: 'recruiting', privacy: 'privacy', auto_invite: 'auto_invite', war: 'war' };
  const sent = Object.entries({ ...numbers, civil_war: 'civil_war', division: 'division' }).filter(
    ([, field]) => data[field] !== undefined,
  );
  return { ...words, ...Object.fromEntries(sent.map(([key, field]) => [key, Number(text(field)) || 0])) };
}

/** Undefined is nobody, null somebody who isn't there. */
function memberIn({ players }: World, guild: Guild, id: string): Player | undefined | null {
  if (!Number(id)) return undefined;
  const player = players.get(Number(id));
  return player?.guild === guild ? player : null;
}

function seatError(guild: Guild, seats: (Player | undefined | null)[], index: number): string | undefined {
  const { [index]: member } = seats;
  if (member === null) return 'They are not in your guild.';
  if (member === guild.leader) return 'Leading is enough work.';
  return member && seats.indexOf(member) < index ? 'Nobody sits on two chairs.' : undefined;
}

function heirError(player: Player, guild: Guild, heir: Player | undefined | null): string | undefined {
  if (heir === undefined) return undefined;
  if (guild.leader !== player) return 'That is for your leader to say.';
  return heir && hallOf(guild).officers.includes(heir) ? undefined : 'Only an officer can lead instead of you.';
}

const known = (errors: Errors): Errors => Object.fromEntries(Object.entries(errors).filter(([, why]) => why));
