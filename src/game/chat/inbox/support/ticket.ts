import { OrrinMobile } from '../../../application';
import { ZEPLanguage } from '../../../plugins';
import { faceOf, safeMarkup } from '../../../shell';
import { isSameId, listOf } from '../../../views/server-values';
import { parseGameLinks } from '../../engine/messages';
import type { SupportAnswer, SupportMessage, SupportTicket } from '../answers';
import { isOwn } from '../letter';

/** The employee who answers, with the name that players see. */
export type Staff = SupportAnswer['admin_data'];

const COLORS = ['grey', 'amber', 'moss'] as const;

/** Returns whose turn it is, as a text and colour. The player can write only if `isOpen` is true. */
export function stateOf({ state }: SupportTicket): { color: string; text: string; isOpen: boolean } {
  const turn = ([2, 1] as const).find((each) => each === Number(state)) ?? 0;
  const text = ZEPLanguage.fetch(`message_view.support_pm_state_${turn}`);
  return { color: COLORS[turn], text, isOpen: turn === 2 };
}

/** Returns the variables of `{{> letter_template}}`. Names in tickets have no profiles. */
export function supportVars({ admin_id, alias }: SupportTicket, message: SupportMessage, staff: Staff): object {
  const { user, ts, msg, src } = message;
  const isStaff = isSameId(user, admin_id);
  const name = isStaff ? staff?.name : alias;
  return {
    name,
    ...faceOf({ name, src }),
    own: isOwn({ fu_id: user }),
    sealed: true,
    ts: OrrinMobile.formatTime(ts),
    // Only support may use markup.
    text_html: isStaff ? safeMarkup(msg) : parseGameLinks(msg, user, ts),
  };
}

/** Returns a ticket's row in the inbox, which shows the last message. */
export function ticketVars(ticket: SupportTicket, staff: Staff): object {
  const last = listOf(ticket.messages).at(-1);
  if (!last) return {};
  const { color, text } = stateOf(ticket);
  return {
    ...supportVars(ticket, last, staff),
    own: false,
    is_short: true,
    ticket: { id: ticket._id, can_answer: !isOwn({ fu_id: last.user }), color, text, isOpen: Number(ticket.state) > 0 },
  };
}
