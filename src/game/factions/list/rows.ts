import type { GuildRow } from '../answers';
import { flagOf } from '../guild';

/** For `{{> faction_rows_template}}`: each guild with its flag, and what can be done there. In cards its name is a link. */
export const rowsOf = (guilds: readonly GuildRow[], action: 'view' | 'cancel', isLinked = false): object[] =>
  guilds.map((guild) => {
    const { id, f_id, tag, name, qty, size, div, division } = guild;
    const row = { id: id ?? f_id, f_id: f_id ?? id, tag, name, size: qty ?? size, division: div ?? division };
    return { ...row, ...flagOf(guild), [action]: true, isLinked };
  });
