import _ from 'underscore';
import type { Markup } from '../../../framework/names';
import { OrrinMobile, player } from '../../application';
import { faceOf } from '../../shell';
import { flagIn, isSameId } from '../../views/server-values';
import { formatLink } from '../engine/links';
import type { InboxMessage, LetterKind } from './answers';

const ADDRESS = /\b(?:https?|ftp|file):\/\/[-\w+&@#/%?=~|!:,.;]*[-\w+&@#/%=~|]/gi;

export const isOwn = ({ fu_id }: Pick<InboxMessage, 'fu_id'>): boolean => isSameId(fu_id, player().get('u_id'));

interface Place {
  kind: LetterKind;
  /** Between two players, where both have their own names. In an inbox each letter shows whom it was with. */
  isConversation?: boolean;
}

/** For `{{> letter_template}}`. */
export function letterVars(letter: InboxMessage, { kind, isConversation = false }: Place): object {
  const { fu_id, tu_id, raw_ts, ts, fbsrc, user, is_local } = letter;
  const own = isOwn(letter);
  const { name, src } = user?.profile ?? {};
  const by = own ? player().attributes : { name, src };
  // Until the server has taken a letter it has no time.
  const isSent = Number(raw_ts) > 0;
  const canReply = !own && !isConversation;
  const isOffered = canReply && Boolean(letter.invite_code);
  return {
    id: `msg_${fu_id}_${raw_ts}`,
    uid: own ? tu_id : fu_id,
    name: isConversation ? by.name : name,
    has_profile: !own || !isConversation,
    ...faceOf({ name: by.name, src: fbsrc || by.src }),
    own,
    sealed: isSent,
    raw_ts,
    ts,
    kind,
    is_local,
    text_html: textOf(letter),
    // The rest is read in the conversation.
    is_short: canReply && !isOffered,
    can_reply: canReply,
    has_more: isSent && (own || !isConversation),
    invites: isOffered && !letter.invite_not_available,
    not_available: isOffered && letter.invite_not_available,
  };
}

/** Markup are the ways into the game in it only: all else are the writer's words. */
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
