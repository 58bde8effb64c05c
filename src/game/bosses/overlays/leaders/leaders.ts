import { OrrinMobile } from '../../../application';
import { faceOf, pictureOf } from '../../../shell';
import { type Count, listOf, numberIn } from '../../../views/reading';
import type { BossBattleData, Participant } from '../../record';

interface Leader {
  u_id: Count;
  name: string;
  rank: number;
  value: string;
  face: object;
}

/** From here on a number leaves no room for the name. */
const LONG = 10_000_000;

/** Everybody who takes part, by one of the numbers. Who is even stays in the order of the record. */
export function rank(boss: BossBattleData, by: 'dam' | 'heal' | 'num_att'): Leader[] {
  const { l_board, l_board_imgs } = boss;
  const countOf = (participant: Participant) => numberIn(participant[by]);
  return listOf(l_board)
    .sort((a, b) => countOf(b) - countOf(a))
    .map((participant, index) => {
      const { u_id, name } = participant;
      const src = pictureOf({ u_id, src: l_board_imgs?.[u_id] });
      return { u_id, name, rank: index + 1, value: written(countOf(participant)), ...faceOf({ name, src }) };
    });
}

const written = (value: number): string =>
  value < LONG ? OrrinMobile.commaSplitNumber(value) : `${OrrinMobile.formatNumber(value, { digit_count: 4 })}`;
