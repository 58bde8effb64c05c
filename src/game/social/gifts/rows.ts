import _ from 'underscore';
import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { faceOf, pictureOf, safeMarkup } from '../../shell';
import { flagIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { GiftReturned, ReceivedGift } from './answers';

/** Text and buttons of a gift's row. */
export interface GiftRow {
  title: string;
  text?: string;
  text_html?: Markup;
  buttons?: { classes: string; name: string }[];
  /** The player has answered the gift. */
  is_done?: boolean;
  /** Plays the animation of a gift that was just opened. */
  is_new?: boolean;
}

const BUTTON_CLASSES = {
  accept: 'moss bb_accept_gift',
  ignore: 'bb_ignore_gift',
  send_back: 'frost bb_send_back_gift',
} as const;

export function receivedRow(view: ZEPView, { name, item_name, accepted, can_gift }: ReceivedGift): GiftRow {
  const buttons = (...names: (keyof typeof BUTTON_CLASSES)[]) =>
    names.map((key) => ({ classes: BUTTON_CLASSES[key], name: view.getText(`gifts.${key}`) }));
  if (!flagIn(accepted)) {
    const text = [name, view.getText('gifts.has_sent'), item_name].join(' ');
    return { title: view.getText('gifts.pending'), text, buttons: buttons('accept', 'ignore') };
  }
  const title = view.getText('gifts.gift_received');
  const text = [view.getText('gifts.you_received'), item_name].join(' ');
  if (!flagIn(can_gift)) return { title, text, is_done: true };
  return { title, text: `${text}\n${view.getText('gifts.return')}`, buttons: buttons('send_back'), is_done: true };
}

/** Returns the variables that all rows of gifts share: id, age, sender and item. */
export const commonVars = ({ id, sender_id, name, user_image, item_image, added_timestamp: at }: ReceivedGift) => ({
  id,
  item_image,
  age: at && OrrinMobile.formatTime(at),
  ...faceOf({ name, src: pictureOf({ u_id: sender_id ?? '', src: user_image }) }),
});

/** Returns one picture for each kind of item, with the number of gifts that contain it. */
export const groupByItem = (gifts: readonly ReceivedGift[]) =>
  Object.values(_.groupBy(gifts, ({ item_name, item_image }) => `${item_name} ${item_image}`)).map((pile) => ({
    item_image: pile[0]?.item_image,
    many: pile.length > 1 && pile.length,
  }));

/** Returns the row of a gift that was sent back, or the reason why it wasn't. */
export function returnedGiftRow(view: ZEPView, gift: GiftReturned): object {
  const { user_id = '', user_img, alias, gift_img, gift_name = '', msg, error } = gift;
  const result = flagIn(error)
    ? { title: view.getText('gifts.unable_to_send_gift'), text_html: safeMarkup(msg) }
    : {
        title: view.getText('gifts.sent_gift'),
        text: `${view.getText('gifts.you_sent')} ${gift_name} ${view.getText('gifts.to_one')}`,
      };
  const face = faceOf({ name: alias, src: pictureOf({ u_id: user_id, src: user_img }) });
  return { ...result, ...face, id: user_id, item_image: gift_img, is_done: true };
}
