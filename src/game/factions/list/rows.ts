import type { GuildRow } from '../answers';
import { guildFaceOf } from '../guild';

/** Returns the rows of `{{> faction_rows_template}}`. `action` selects the button; `isLinked` makes the name a link. */
export const rowsOf = (guilds: readonly GuildRow[], action: 'view' | 'cancel', isLinked = false): object[] =>
  guilds.map((guild) => {
    const { id, f_id, tag, name, qty, size, div, division } = guild;
    const row = { id: id ?? f_id, f_id: f_id ?? id, tag, name, size: qty ?? size, division: div ?? division };
    return { ...row, ...guildFaceOf(guild), [action]: true, isLinked };
  });
