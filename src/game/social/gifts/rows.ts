import _ from 'underscore';
import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { faceOf, pictureOf, safeMarkup } from '../../shell';
import { flagIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { GiftReturned, ReceivedGift } from './answers';

/** What a row says of a gift, and how it can be answered. */
export interface GiftRow {
  title: string;
  text?: string;
  text_html?: Markup;
  answers?: { look: string; name: string }[];
  /** Nothing has to be done about it any more. */
  calm?: boolean;
  /** It has just been opened. */
  pops?: boolean;
}

const ANSWERS = {
  accept: 'moss bb_accept_gift',
  ignore: 'bb_ignore_gift',
  send_back: 'frost bb_send_back_gift',
} as const;

export function receivedRow(view: ZEPView, { name, item_name, accepted, can_gift }: ReceivedGift): GiftRow {
  const answers = (...names: (keyof typeof ANSWERS)[]) =>
    names.map((key) => ({ look: ANSWERS[key], name: view.getText(`gifts.${key}`) }));
  if (!flagIn(accepted)) {
    const text = [name, view.getText('gifts.has_sent'), item_name].join(' ');
    return { title: view.getText('gifts.pending'), text, answers: answers('accept', 'ignore') };
  }
  const title = view.getText('gifts.gift_received');
  const text = [view.getText('gifts.you_received'), item_name].join(' ');
  if (!flagIn(can_gift)) return { title, text, calm: true };
  return { title, text: `${text}\n${view.getText('gifts.return')}`, answers: answers('send_back'), calm: true };
}

/** Who has sent it, and what. */
export const picturesOf = ({ id, sender_id, name, user_image, item_image, added_timestamp: at }: ReceivedGift) => ({
  id,
  item_image,
  age: at && OrrinMobile.formatTime(at),
  ...faceOf({ name, src: pictureOf({ u_id: sender_id ?? '', src: user_image }) }),
});

/** Many send the same. */
export const piled = (gifts: readonly ReceivedGift[]) =>
  Object.values(_.groupBy(gifts, ({ item_name, item_image }) => `${item_name} ${item_image}`)).map((pile) => ({
    item_image: pile[0]?.item_image,
    many: pile.length > 1 && pile.length,
  }));

/** What went back to one of many, or why nothing did. */
export function returnedRow(view: ZEPView, gift: GiftReturned): object {
  const { user_id = '', user_img, alias, gift_img, gift_name = '', msg, error } = gift;
  const said = flagIn(error)
    ? { title: view.getText('gifts.unable_to_send_gift'), text_html: safeMarkup(msg) }
    : {
        title: view.getText('gifts.sent_gift'),
        text: `${view.getText('gifts.you_sent')} ${gift_name} ${view.getText('gifts.to_one')}`,
      };
  const face = faceOf({ name: alias, src: pictureOf({ u_id: user_id, src: user_img }) });
  return { ...said, ...face, id: user_id, item_image: gift_img, calm: true };
}
