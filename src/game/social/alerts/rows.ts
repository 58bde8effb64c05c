import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { plainTextOf } from '../../application/formatting/plain-text';
import { faceOf, pictureOf, safeMarkup } from '../../shell';
import { flagIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { GiftReturned } from '../gifts/answers';
import { refillOf } from '../news/boost-ally';
import type { AlertResult, Earner, GameAlert } from './answers';

/** Variables of `{{> received_content_template}}`, without those of the sender. */
export interface AlertRow {
  title: string;
  tint?: string;
  text?: string;
  text_html?: Markup;
  icon?: string;
  /** Picture of the item that was sent. */
  item_image?: string;
  buttons?: { classes: string; name: string }[];
  is_done?: boolean;
}
export type ListedAlert = [alert: GameAlert, row: AlertRow];

/** Class of the player names in messages. A tap on one opens the profile. */
const PROFILE = 'bb-profile-link';

/** Returns the element id of an alert's row. It includes `b_id`, since two types of boosts may arrive in one second. */
export const idOf = ({ u_id, type, raw_ts, b_id = '' }: GameAlert): string => `alert_${u_id}_${type}${b_id}_${raw_ts}`;

/** Returns the variables that all rows share: id, age and face. Earnings have a number instead of a face. */
export function commonVars(alert: GameAlert): object {
  const { u_id = '', name, src, fbsrc, type, count, ts } = alert;
  const face =
    type === 'earnings' && count
      ? { face: { letter: `${count}`, glow: 'gold' } }
      : faceOf({ name, src: fbsrc || pictureOf({ u_id, src }) });
  return { id: idOf(alert), is_alert: true, age: ts, ...face };
}

/** Returns the row of an alert that the player can still answer. */
export function pendingRow(view: ZEPView, alert: GameAlert): AlertRow {
  const { type, msg, name, b_id, val, count } = alert;
  const accept = { classes: 'moss bb_alert_accept', name: view.getText('game_alert.accept') };
  if (type === 'earnings') {
    const vars = { count, val: OrrinMobile.commaSplitNumber(OrrinMobile.formatNumber(val, { long_form: true })) };
    const text_html = view.markup('alert_earnings_template', 'game_alert', vars);
    return { title: view.getText('game_alert.earnings'), text_html, buttons: [accept] };
  }
  if (type === 'boost') {
    const icon = refillOf(b_id);
    const text = `${name ?? ''} ${view.getText(icon ? `game_alert.${icon}` : 'game_alert.some_boost')}`;
    return { title: view.getText('game_alert.boost'), text, icon, buttons: [accept] };
  }
  const ignore = { classes: 'bb_alert_ignore', name: view.getText('game_alert.ignore') };
  return { title: view.getText('game_alert.invite'), text_html: safeMarkup(msg, PROFILE), buttons: [accept, ignore] };
}

// --- rows of answered alerts

export function answeredInviteRow(view: ZEPView, { response }: AlertResult): AlertRow {
  const isAlly = flagIn(response?.acc);
  return {
    title: view.getText(isAlly ? 'game_alert.invite_accepted' : 'game_alert.invite_rejected'),
    tint: isAlly ? 'text-moss' : 'text-ember',
    ...(response?.msg && { text_html: safeMarkup(response.msg, PROFILE) }),
    buttons: isAlly ? [{ classes: 'frost bb_reply_invite_gift', name: view.getText('game_alert.send_gift') }] : [],
  };
}

/** The title says "received" only if the answer confirms it. */
export const acceptedBoostRow = (view: ZEPView, { txn }: AlertResult): AlertRow => ({
  ...(flagIn(txn)
    ? { title: view.getText('game_alert.boost_received'), tint: 'text-moss' }
    : { title: view.getText('game_alert.boost') }),
  buttons: [{ classes: 'frost bb_send_boost_back', name: view.getText('game_alert.send_back') }],
});

export const acceptedEarningsRow = (view: ZEPView, { msg }: AlertResult): AlertRow => ({
  title: view.getText('game_alert.earnings_accepted'),
  tint: 'text-moss',
  ...(msg && { text_html: safeMarkup(msg) }),
  buttons: [],
});

// --- rows of several players

/** Returns a row for each member of the inner circle who earned coins. They have no buttons of their own. */
export const earnerRows = (view: ZEPView, earners: readonly Earner[]): ListedAlert[] =>
  earners.map(({ uid, val, name, src, fbsrc }) => [
    { type: 'earnings', u_id: uid, name, src, fbsrc },
    {
      title: view.getText('game_alert.earnings'),
      text_html: view.markup('alert_earnings_template', 'game_alert', { single: true, val, name }),
    },
  ]);

/** Returns a row for each gift that was sent back. If none was sent, the rows give the reasons. */
export function returnedGiftRows(view: ZEPView, gifts: Record<string, GiftReturned> | undefined): ListedAlert[] {
  const all = Object.entries(gifts ?? {});
  const sent = all.filter(([, { error }]) => !flagIn(error));
  return (sent.length ? sent : all).map(([u_id, { user_img, gift_img, msg, alias, error }]) => [
    { type: 'gift', u_id, name: alias, src: user_img },
    {
      title: view.getText(flagIn(error) ? 'game_alert.send_all_gift_error' : 'game_alert.send_all_gift_title'),
      text: flagIn(error) ? plainTextOf(msg) : `${plainTextOf(msg)} ${alias ?? ''}`,
      item_image: gift_img,
      is_done: true,
    },
  ]);
}
