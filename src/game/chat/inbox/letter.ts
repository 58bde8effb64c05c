import _ from 'underscore';
import type { Markup } from '../../../framework/names';
import { OrrinMobile, player } from '../../application';
import { faceOf } from '../../shell';
import { flagIn, isSameId } from '../../views/server-values';
import { formatLink } from '../engine/links';
import type { InboxMessage, LetterKind } from './answers';

const ADDRESS = /\b(?:https?|ftp|file):\/\/[-\w+&@#/%?=~|!:,.;]*[-\w+&@#/%=~|]/gi;

export const isOwn = ({ fu_id }: Pick<InboxMessage, 'fu_id'>): boolean => isSameId(fu_id, player().get('u_id'));

interface LetterContext {
  kind: LetterKind;
  /** In a conversation, letters show their author's name. In an inbox, they show the other player's. */
  isConversation?: boolean;
}

/** Returns the variables of `{{> letter_template}}`. */
export function letterVars(letter: InboxMessage, { kind, isConversation = false }: LetterContext): object {
  const { fu_id, tu_id, raw_ts, ts, fbsrc, user, is_local } = letter;
  const own = isOwn(letter);
  const { name, src } = user?.profile ?? {};
  const author = own ? player().attributes : { name, src };
  // A letter has no time until the server has received it.
  const isSent = Number(raw_ts) > 0;
  const canReply = !own && !isConversation;
  const isOffered = canReply && Boolean(letter.invite_code);
  return {
    id: `msg_${fu_id}_${raw_ts}`,
    uid: own ? tu_id : fu_id,
    name: isConversation ? author.name : name,
    has_profile: !own || !isConversation,
    ...faceOf({ name: author.name, src: fbsrc || author.src }),
    own,
    sealed: isSent,
    raw_ts,
    ts,
    kind,
    is_local,
    text_html: textOf(letter),
    // Shortened to one line. The conversation shows the whole text.
    is_short: canReply && !isOffered,
    can_reply: canReply,
    has_more: isSent && (own || !isConversation),
    invites: isOffered && !letter.invite_not_available,
    not_available: isOffered && letter.invite_not_available,
  };
}

/** Returns the text as markup. Everything except links into the game is escaped. */
function textOf({ fu_id, raw_ts, msg, parsed, stripped }: InboxMessage): Markup {
  const { framework } = OrrinMobile;
  if (typeof msg === 'object' && msg !== null) {
    if ('base_string' in msg) return OrrinMobile.renderSocialLink({ ...msg }) as Markup;
    return framework.html('faction_board_stub_link', { text: msg.txt, stub: msg.link });
  }
  const text = String(msg ?? '');
  if (!parsed?.name) return _.escape(text) as Markup;
  const link = formatLink({ ...parsed, gc_code: undefined }, fu_id, raw_ts, '');
  return (flagIn(stripped) ? link : text.split(ADDRESS).map(_.escape).join(link)) as Markup;
}
