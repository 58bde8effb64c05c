import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { faceOf, messageOf } from '../../shell';
import { flagIn, isEmpty, numberIn } from '../../views/server-values';
import type { BoardAnswer, BoardMessage, FeedEntry } from './answers';

/** Returns the variables of `{{> faction_msg_entry_template}}`. Members' messages aren't markup, only links are. */
export const boardRow =
  ({ user_images }: BoardAnswer, flag: string) =>
  (message: BoardMessage): object => {
    const { u_id, link, ts } = message;
    const src = user_images?.[u_id];
    return {
      ...messageOf({ ...message, src: src || flag }),
      has_flag: !src,
      ts: numberIn(ts) ? OrrinMobile.formatTime(ts) : ts,
      msg_html: flagIn(link) !== false && !isEmpty(link) && linkOf(message),
    };
  };

function linkOf({ data, ...message }: BoardMessage): Markup | string {
  const { framework } = OrrinMobile;
  if (!isEmpty(data)) return OrrinMobile.renderSocialLink({ ...data });
  const template = message.stub ? 'faction_board_stub_link' : 'faction_board_boss_link';
  return framework.html(template, { ...message, text: message.msg });
}

/** Returns the variables of a feed entry. Events of the whole guild show their own picture in place of a player's. */
export const feedRow = ({ img, ...entry }: FeedEntry): object => {
  const isOfGuild = entry.type === 'faction_feed';
  return { ...entry, ...faceOf({ name: entry.name, src: isOfGuild ? img : entry.u_img }), icon: !isOfGuild && img };
};
