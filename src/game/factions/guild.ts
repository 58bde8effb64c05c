import { player } from '../application';
import { faceOf } from '../shell';
import { flagIn, type Numeric, numberIn } from '../views/server-values';
import type { GuildAnswer } from './answers';

/** What the pages of a guild need to know about it. */
export interface Guild {
  f_id: Numeric;
  tag: string;
  name: string;
  flag: string;
  is_member: boolean;
  is_recruiting: boolean;
}

export const guildIn = (answer: GuildAnswer): Guild => ({
  f_id: answer.f_id ?? '',
  tag: answer.tag ?? '',
  name: answer.name ?? '',
  flag: answer.flag ?? '',
  is_member: flagIn(answer.is_in_faction) === true,
  is_recruiting: numberIn(answer.recruiting) === 1,
});

/**
 * Removes the guild from the player's record, once the player is no longer a member. The server may only do so at the
 * next start, and until then the player couldn't create another guild.
 */
export function removeGuildFromRecord(): void {
  player().set({ in_faction: false, faction_id: 0 });
}

/** Returns the variables of `{{> face_template}}` for a guild's flag. Some answers call the picture `src`. */
export const guildFaceOf = ({ name, flag, src }: { name?: string; flag?: string; src?: string }): { face: object } =>
  faceOf({ name, src: flag || src });
