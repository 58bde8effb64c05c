import { formatShort } from '../../../application/formatting/number-formats';
import { faceOf, pictureOf } from '../../../shell';
import { listOf, type Numeric, numberIn } from '../../../views/server-values';
import type { BossBattleData, Participant } from '../../record';

interface Leader {
  u_id: Numeric;
  name: string;
  rank: number;
  value: string;
  face: object;
}

/** Ranks the participants by one of their numbers. Ties keep the server's order. */
export function rankedBy(boss: BossBattleData, by: 'dam' | 'heal' | 'num_att'): Leader[] {
  const { l_board, l_board_imgs } = boss;
  const countOf = (participant: Participant) => numberIn(participant[by]);
  return listOf(l_board)
    .sort((a, b) => countOf(b) - countOf(a))
    .map((participant, index) => {
      const { u_id, name } = participant;
      const src = pictureOf({ u_id, src: l_board_imgs?.[u_id] });
      return { u_id, name, rank: index + 1, value: formatShort(countOf(participant)), ...faceOf({ name, src }) };
    });
}
