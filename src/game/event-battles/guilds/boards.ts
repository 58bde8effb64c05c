import { ZEPLanguage } from '../../plugins';

/** All guilds, or one of the five divisions: "overall_0", "division_4". */
export type Board = `overall_0` | `division_${0 | 1 | 2 | 3 | 4}`;

/** For a filter. */
export function boards(chosen: Board): { key: Board; name: string; default: boolean }[] {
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

/** As a path names it. */
export const pathOf = (board: unknown): string => String(board).replace('_', '/');
