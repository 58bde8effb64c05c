// Saves the guild form: creates a guild or changes an existing one.
import type { FormField, SavedGuild } from '../../src/game/factions/form/answers';
import type { Request } from '../answers';
import type { World } from '../world';
import { DAY, HOUR, now } from '../world/clock';
import { foundGuild, type Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { canManage, detailsOf, type GuildSettings } from './details';
import { flagAddressOf, isFlagOwned } from './flags';
import { withdrawRequests } from './joining';
import { addEvent } from './news';

type Errors = Partial<Record<FormField, string>>;
type Form = Pick<Request, 'text' | 'data'>;

const NAME_LENGTH = { least: 3, most: 30 };
const TAG_LENGTH = { least: 1, most: 4 };
const MAX_MESSAGE_LENGTH = 200;
const OFFICER_SEATS = [1, 2, 3] as const;

/** How long players have to wait before they change a setting again. They can always switch war mode on. */
const CHANGE_COOLDOWNS: Partial<Record<keyof GuildSettings, { time: number; why: string }>> = {
  privacy: { time: 7 * DAY, why: 'You can only change this once every 7 days.' },
  auto_invite: { time: 7 * DAY, why: 'You can only change this once every 7 days.' },
  war: { time: 48 * HOUR, why: 'War mode stays on for 48 hours.' },
};

/** Creates a guild. If a field is wrong, returns the errors and saves nothing. */
export function createGuild(world: World, player: Player, form: Form): SavedGuild {
  const [name, tag, flag] = [form.text('name').trim(), form.text('tag').trim(), Number(form.text('icon_id'))];
  const others = [...world.guilds.values()];
  const isTaken = (field: 'name' | 'tag', value: string) =>
    others.some((guild) => guild[field].toLowerCase() === value.toLowerCase());
  const errors = definedErrors({
    mobile: player.guild && "You're already in a guild.",
    name: isTaken('name', name) ? 'This name is taken.' : lengthError(name, NAME_LENGTH),
    tag: isTaken('tag', tag) ? 'This tag is taken.' : lengthError(tag, TAG_LENGTH),
    ...settingErrors(form, flag),
  });
  if (Object.keys(errors).length) return { error_response: errors };

  const guild = foundGuild(world, player, { name, tag, flag: flagAddressOf(flag) });
  Object.assign(detailsOf(guild).settings, settingsIn(form));
  withdrawRequests(world, player);
  const strays = world.neighbours.filter((neighbour) => !neighbour.guild);
  for (const stray of strays) detailsOf(guild).applicants.set(stray, now());
  return { success: 1, f_id: guild.id };
}

export function editGuild(world: World, player: Player, form: Form): SavedGuild {
  const { guild } = player;
  if (!guild || !canManage(guild, player))
    return { error_response: { mobile: 'Only the leader and officers can change this.' } };
  const details = detailsOf(guild);
  const flag = Number(form.text('icon_id'));
  const settings = settingsIn(form);
  const changes = (Object.keys(settings) as (keyof GuildSettings)[]).filter(
    (key) => settings[key] !== details.settings[key],
  );
  const tooSoon = changes.flatMap((key) => {
    const { time, why } = CHANGE_COOLDOWNS[key] ?? { time: 0, why: '' };
    const isStarting = key === 'war' && settings.war === 1;
    return isStarting || now() - (details.changed[key] ?? 0) >= time ? [] : [[key, why]];
  });

  const seats = OFFICER_SEATS.map((seat) => memberIn(world, guild, form.text(`officer_${seat}_id`)));
  const heir = memberIn(world, guild, form.text('leader_id'));
  const errors = definedErrors({
    ...settingErrors(form, flag, guild),
    ...Object.fromEntries(tooSoon),
    ...Object.fromEntries(OFFICER_SEATS.map((seat, index) => [`officer_${seat}_id`, seatError(guild, seats, index)])),
    leader_id: heirError(player, guild, heir),
  });
  if (Object.keys(errors).length) return { error_response: errors };

  if (flag) guild.flag = flagAddressOf(flag);
  Object.assign(details.settings, settings);
  for (const key of changes) details.changed[key] = now();
  details.officers = seats.map((member) => member || undefined);
  if (heir) {
    details.officers = details.officers.map((officer) => (officer === heir ? guild.leader : officer));
    guild.leader = heir;
    addEvent(guild, 'crown', 'is the new leader', heir);
  }
  return { success: 1, f_id: guild.id };
}

const lengthError = (text: string, { least, most }: typeof NAME_LENGTH): string | undefined =>
  [...text].length < least || [...text].length > most ? `Use ${least} to ${most} characters.` : undefined;

function settingErrors(form: Form, flag: number, guild?: Guild): Errors {
  const tooLong = (field: string) =>
    [...form.text(field)].length > MAX_MESSAGE_LENGTH ? `Use up to ${MAX_MESSAGE_LENGTH} characters.` : undefined;
  return {
    ext_message: tooLong('ext_message'),
    int_message: tooLong('int_message'),
    // Number 0 keeps the guild's current flag, which may be one that isn't for sale.
    icon_id: isFlagOwned(flag, guild) || (guild && !flag) ? undefined : 'You have to buy this flag first.',
  };
}

/** Reads the settings from the form. Numbers that weren't sent are left out, so that they stay as they are. */
function settingsIn({ text, data }: Form): Partial<GuildSettings> {
  const words = { ext_message: text('ext_message').trim(), int_message: text('int_message').trim() };
  const numbers = { recruit: 'recruiting', privacy: 'privacy', auto_invite: 'auto_invite', war: 'war' };
  const sent = Object.entries({ ...numbers, civil_war: 'civil_war', division: 'division' }).filter(
    ([, field]) => data[field] !== undefined,
  );
  return { ...words, ...Object.fromEntries(sent.map(([key, field]) => [key, Number(text(field)) || 0])) };
}

/** Returns the member with this id, undefined if none was chosen, or null if the player isn't in the guild. */
function memberIn({ players }: World, guild: Guild, id: string): Player | undefined | null {
  if (!Number(id)) return undefined;
  const player = players.get(Number(id));
  return player?.guild === guild ? player : null;
}

function seatError(guild: Guild, seats: (Player | undefined | null)[], index: number): string | undefined {
  const { [index]: member } = seats;
  if (member === null) return "This player isn't in your guild.";
  if (member === guild.leader) return "The leader can't be an officer.";
  return member && seats.indexOf(member) < index ? 'This player is already an officer.' : undefined;
}

function heirError(player: Player, guild: Guild, heir: Player | undefined | null): string | undefined {
  if (heir === undefined) return undefined;
  if (guild.leader !== player) return 'Only the leader can change this.';
  return heir && detailsOf(guild).officers.includes(heir) ? undefined : 'Only an officer can become the new leader.';
}

const definedErrors = (errors: Errors): Errors => Object.fromEntries(Object.entries(errors).filter(([, why]) => why));
