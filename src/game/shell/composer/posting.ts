import type { Answers, Path } from '../../../framework/names';
import { player } from '../../application';
import { plainTextOf } from '../../application/formatting/plain-text';
import { isSameId, listOf, type Numeric } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import { type Found, findSent, qPostForm } from '../forms';

interface Board<P extends Path> {
  /** Selector of the list on the page. Its rows are drawn with `{{> faction_msg_entry_template}}`. */
  list: string;
  /** The request that loads the board. */
  path: P;
  read(answer: Answers[P]): { u_id: Numeric; msg: unknown }[] | undefined;
}

/**
 * Posts a message to a board. If the answer gets lost, the message counts as sent when the board has it:
 *
 *   postToBoard(this, 'post_hoard_board', { msg }, {
 *     list: '#hoard_board',
 *     path: 'load_hoard_board',
 *     read: ({ messages }) => messages,
 *   });
 */
export function postToBoard<P extends Path, B extends Path>(
  view: ZEPView,
  path: P,
  data: { msg: string },
  board: Board<B>,
): Promise<Answers[P] | Found<B>> {
  const { u_id: id = 0 } = player().attributes;
  const isSame = (msg: unknown) => isSameText(msg, data.msg);
  const countOwn = (answer: Answers[B]) =>
    listOf(board.read(answer)).filter(({ u_id, msg }) => isSameId(u_id, id) && isSame(msg)).length;
  const list = view.$(board.list);
  const shown = list.find(`.said:has([data-uid="${id}"]) p`).filter((_, { textContent }) => isSame(textContent));
  // Until the board is loaded, an older message with the same text can't be told from this one.
  const before = list.length ? shown.length : Number.POSITIVE_INFINITY;
  return qPostForm(view, path, data, { suppress_load_fn: true }).catch((reason) =>
    findSent(board.path, (answer) => countOwn(answer) > before, reason),
  );
}

/** Returns whether a text from the server is what the player typed. The server may have escaped it. */
export const isSameText = (received: unknown, typed: string): boolean =>
  [`${received}`.trim(), plainTextOf(`${received}`)].includes(typed.trim());
