import { ZEPLanguage } from '../../plugins';

/** A leaderboard of all guilds or of one of the five divisions. */
export type Board = `overall_0` | `division_${0 | 1 | 2 | 3 | 4}`;

/** Returns the choices of a filter for leaderboards. */
export function boardOptions(chosen: Board): { key: Board; name: string; default: boolean }[] {
  const [overall, division] = [ZEPLanguage.fetch('faction_wars.overall'), ZEPLanguage.fetch('faction_wars.division')];
  const divisions = ([0, 1, 2, 3, 4] as const).map((index) => ({
    key: `division_${index}` as const,
    name: `${division} ${'ABCDE'.charAt(index)}`,
  }));
  return [{ key: 'overall_0' as const, name: overall }, ...divisions].map((board) => ({
    ...board,
    default: board.key === chosen,
  }));
}

/** Returns the part of a request path that names the leaderboard, such as "division/4". */
export const pathOf = (board: unknown): string => String(board).replace('_', '/');
