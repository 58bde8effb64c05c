import { OrrinMobile } from '../../../application';
import { faceOf, pictureOf } from '../../../shell';
import { flagIn } from '../../../views/server-values';
import type { ZEPView } from '../../../views/zep-view';
import { ageOf } from '../age';
import type { FeedEntry } from '../answers';
import { isAccepted } from './accepted-offers';
import { ACTIONS } from './actions';

/** Returns whether the entry was used already, or has expired. */
export const isOver = (entry: FeedEntry): boolean =>
  flagIn(entry.act?.disabled) === true || (entry.event === 'boost_share' && isAccepted(entry));

/** Returns the variables of `{{> social_feed_entry_template}}`. */
export function rowOf(view: ZEPView, entry: FeedEntry, place: number): object {
  const { u_id, alias, u_img_src, msg, act, type = '', ts, time_left } = entry;
  const is_over = isOver(entry);
  const action = act && !is_over && ACTIONS[type];
  return {
    ...entry,
    ...faceOf({ name: alias, src: pictureOf({ u_id, src: u_img_src }) }),
    place,
    is_over,
    // Only a record with links becomes markup: a plain text may be written by a player. Copy the record, since
    // `renderSocialLink` changes it and the entry may be drawn again.
    typed: typeof msg === 'object' ? '' : msg,
    msg_html: typeof msg === 'object' && OrrinMobile.renderSocialLink({ ...msg }),
    age: !time_left && ts && ageOf(ts),
    action: action && { text: view.getText(action.text), icon: action.icon ?? act.key },
  };
}
