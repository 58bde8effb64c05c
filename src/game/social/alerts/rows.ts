import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { plainTextOf } from '../../application/formatting/plain-text';
import { faceOf, pictureOf, safeMarkup } from '../../shell';
import { flagIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { GiftReturned } from '../gifts/answers';
import { refillOf } from '../news/boost-ally';
import type { AlertAnswered, Earner, GameAlert } from './answers';

/** What `{{> received_content_template}}` shows beside who it is from. */
export interface AlertRow {
  title: string;
  tint?: string;
  text?: string;
  text_html?: Markup;
  icon?: string;
  /** What was sent. */
  item_image?: string;
  answers?: { look: string; name: string }[];
  calm?: boolean;
}
export type Listed = [alert: GameAlert, row: AlertRow];

/** A name in a message, which leads to the player. */
const PROFILE = 'bb-profile-link';

/** Marks an alert, and its row. Two kinds of boosts may come at once. */
export const idOf = ({ u_id, type, raw_ts, b_id = '' }: GameAlert): string => `alert_${u_id}_${type}${b_id}_${raw_ts}`;

/** Who it is from. What many have earned shows how many they are. */
export function pictureIn(alert: GameAlert): object {
  const { u_id = '', name, src, fbsrc, type, count, ts } = alert;
  const face =
    type === 'earnings' && count
      ? { face: { letter: `${count}`, glow: 'gold' } }
      : faceOf({ name, src: fbsrc || pictureOf({ u_id, src }) });
  return { id: idOf(alert), is_alert: true, age: ts, ...face };
}

/** One that waits. */
export function waitingRow(view: ZEPView, alert: GameAlert): AlertRow {
  const { type, msg, name, b_id, val, count } = alert;
  const accept = { look: 'moss bb_alert_accept', name: view.getText('game_alert.accept') };
  if (type === 'earnings') {
    const vars = { count, val: OrrinMobile.commaSplitNumber(OrrinMobile.formatNumber(val, { long_form: true })) };
    const text_html = view.markup('alert_earnings_template', 'game_alert', vars);
    return { title: view.getText('game_alert.earnings'), text_html, answers: [accept] };
  }
  if (type === 'boost') {
    const icon = refillOf(b_id);
    const text = `${name ?? ''} ${view.getText(icon ? `game_alert.${icon}` : 'game_alert.some_boost')}`;
    return { title: view.getText('game_alert.boost'), text, icon, answers: [accept] };
  }
  const ignore = { look: 'bb_alert_ignore', name: view.getText('game_alert.ignore') };
  return { title: view.getText('game_alert.invite'), text_html: safeMarkup(msg, PROFILE), answers: [accept, ignore] };
}

// --- once it was answered

export function inviteAnswered(view: ZEPView, { response }: AlertAnswered): AlertRow {
  const isAlly = flagIn(response?.acc);
  return {
    title: view.getText(isAlly ? 'game_alert.invite_accepted' : 'game_alert.invite_rejected'),
    tint: isAlly ? 'text-moss' : 'text-ember',
    ...(response?.msg && { text_html: safeMarkup(response.msg, PROFILE) }),
    answers: isAlly ? [{ look: 'frost bb_reply_invite_gift', name: view.getText('game_alert.send_gift') }] : [],
  };
}

/** Only a clear yes says that it was received. */
export const boostAnswered = (view: ZEPView, { txn }: AlertAnswered): AlertRow => ({
  ...(flagIn(txn)
    ? { title: view.getText('game_alert.boost_received'), tint: 'text-moss' }
    : { title: view.getText('game_alert.boost') }),
  answers: [{ look: 'frost bb_send_boost_back', name: view.getText('game_alert.send_back') }],
});

export const earningsAnswered = (view: ZEPView, { msg }: AlertAnswered): AlertRow => ({
  title: view.getText('game_alert.earnings_accepted'),
  tint: 'text-moss',
  ...(msg && { text_html: safeMarkup(msg) }),
  answers: [],
});

// --- others

/** What each of the inner circle has earned. They are accepted together. */
export const earnedRows = (view: ZEPView, earners: readonly Earner[]): Listed[] =>
  earners.map(({ uid, val, name, src, fbsrc }) => [
    { type: 'earnings', u_id: uid, name, src, fbsrc },
    {
      title: view.getText('game_alert.earnings'),
      text_html: view.markup('alert_earnings_template', 'game_alert', { single: true, val, name }),
    },
  ]);

/** What went back to each, or only why nothing did. */
export function returnedRows(view: ZEPView, gifts: Record<string, GiftReturned> | undefined): Listed[] {
  const all = Object.entries(gifts ?? {});
  const sent = all.filter(([, { error }]) => !flagIn(error));
  return (sent.length ? sent : all).map(([u_id, { user_img, gift_img, msg, alias, error }]) => [
    { type: 'gift', u_id, name: alias, src: user_img },
    {
      title: view.getText(flagIn(error) ? 'game_alert.send_all_gift_error' : 'game_alert.send_all_gift_title'),
      text: flagIn(error) ? plainTextOf(msg) : `${plainTextOf(msg)} ${alias ?? ''}`,
      item_image: gift_img,
      calm: true,
    },
  ]);
}
