import _ from 'underscore';
import type { Markup } from '../../../framework/names';
import { OrrinMobile, player } from '../../application';
import { ZEPLanguage } from '../../plugins';
import type { ChatMessage } from '../../shell/chat';
import { flagIn } from '../../views/server-values';
import { type ChatGameLink, formatLink } from './links';

/** Marks a message that the page itself shows when the player can't enter a room. */
export interface ChatNotice {
  is_empty_faction?: boolean;
  is_lounge_opt?: boolean;
  is_lounge_closed?: boolean;
  lounge_opt_valid?: boolean;
}

/** A message as the screens draw it. */
interface ChatDisplayRecord extends Pick<ChatMessage, 'img' | 'u_id' | 'name' | 'chat_color'>, ChatNotice {
  raw_ts?: ChatMessage['ts'];
  /** Age of the message, such as "5m". */
  ts?: string;
  msg?: Markup;
  /** The text for use in an attribute. */
  escaped_msg: string;
  /** Whether to offer more actions, such as muting the author. */
  show_more: boolean;
  name_width: number;
  mobile: boolean;
  /** Texts of a notice. */
  [text: `msg_${number}`]: string;
  faction_string?: string;
  lounge_opt_button?: string;
}

export function parseMessage(message: ChatMessage & ChatNotice): ChatDisplayRecord {
  const { img, u_id, name, chat_color, ts, msg, mobile } = message;
  return {
    img,
    u_id,
    name,
    chat_color,
    raw_ts: ts,
    ...(ts && { ts: OrrinMobile.formatTime(ts) }),
    msg: parseGameLinks(msg, u_id, ts),
    escaped_msg: stripTags(msg).replaceAll("'", '').replaceAll('"', '&#34'),
    // Compare ids and not names: a player may be called "System".
    show_more: ![0, player().get('u_id')].map(String).includes(String(u_id)),
    name_width: 175,
    mobile: flagIn(mobile) === true,
    ...noticeVars(message),
  };
}

function noticeVars({ is_empty_faction, is_lounge_opt, is_lounge_closed, lounge_opt_valid }: ChatNotice) {
  const text = ZEPLanguage.getDictionary('chat');
  return {
    ...(is_empty_faction && { is_empty_faction, faction_string: text.join_faction }),
    ...(is_lounge_opt && {
      is_lounge_opt,
      msg_1: text.lounge_opt_1,
      msg_2: text.lounge_opt_2,
      msg_3: text.lounge_opt_3,
      msg_4: text.lounge_opt_4,
      lounge_opt_button: text.lounge_opt_button,
    }),
    ...(is_lounge_closed && { is_lounge_closed, msg_1: text.lounge_closed_1, msg_2: text.lounge_closed_2 }),
    ...(lounge_opt_valid !== undefined && { lounge_opt_valid }),
  };
}

/** Matches a link into the game. Its JSON contains no "$". */
const GAME_LINK = /link(\{[^$]*\})\$/;

/** Returns the markup of a message. A link into the game replaces the whole text. Of other markup only web links stay. */
export function parseGameLinks(
  text: string | undefined,
  post_uid: number | string,
  post_ts?: number | string,
): Markup | undefined {
  if (text === undefined || text === null) return undefined;
  const [, token] = GAME_LINK.exec(text) ?? [];
  if (!token) return escapeText(text, post_uid);
  const link = parseLink(token);
  if (!link?.name || link.path === undefined) return '' as Markup;
  return formatLink(link, post_uid, post_ts, text);
}

function parseLink(token: string): ChatGameLink | undefined {
  try {
    return JSON.parse(token);
  } catch {
    OrrinMobile.framework.log('ChatEngine :: Unable to handle game link; Invalid JSON');
    return undefined;
  }
}

/** Escapes a text but keeps its web links. A parsed document, unlike a detached element, runs and loads nothing. */
function escapeText(text: string, post_uid: number | string): Markup {
  const { body } = new DOMParser().parseFromString(`<body>${text}`, 'text/html');
  const pieces = [...body.childNodes].map((piece) => {
    if (piece instanceof Comment) return '';
    const label = _.escape(piece.textContent ?? '');
    const address = piece instanceof HTMLAnchorElement && addressOf(piece, post_uid);
    return address ? `<a class="bb_external chat-link" data-url="${_.escape(address)}">${label}</a>` : label;
  });
  return pieces.join('') as Markup;
}

/** Returns the address of a web link. For players' links it is the visible text, so that they can't hide the target. */
function addressOf(link: HTMLAnchorElement, post_uid: number | string): string | undefined {
  const address = (post_uid === 0 && link.dataset.url) || link.textContent?.trim() || '';
  return /^https?:\/\//i.test(address) ? address : undefined;
}

/** Removes comments and tags, but keeps texts such as "<3". Messages that consist of digits may arrive as numbers. */
export const stripTags = (text?: string | null): string =>
  `${text ?? ''}`.replace(/<!--.*?-->|<\?.*?\?>/gs, '').replace(/<\/?[a-z][a-z0-9]*\b[^>]*>/gi, '');
