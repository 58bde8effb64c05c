import { OrrinMobile } from '../../../application';
import { now } from '../../../application/formatting/clock';
import type { FeedEntry } from '../answers';

const STORED_AS = 'social_feed_fight_boost_entries';
/** Longest time in seconds for which an offer is valid. */
const MAX_OFFER_SECONDS = 129_600;

/** Returns a key for the offer. It stays the same when the feed is loaded again. */
const keyOf = ({ u_id, ts, type }: FeedEntry): string => `${u_id}_${ts}_${type}`;

const accepted = (): Record<string, boolean> =>
  OrrinMobile.framework.getObject<Record<string, boolean>>(STORED_AS) || {};

/** Stores that the player took this offer: the server goes on listing it. */
export const saveAccepted = (entry: FeedEntry): void =>
  void OrrinMobile.framework.writeObject(STORED_AS, { ...accepted(), [keyOf(entry)]: true });

/** Returns whether the player took this offer. Also deletes the expired ones. */
export function isAccepted(entry: FeedEntry): boolean {
  const offers = accepted();
  const isValid = ([key]: [string, boolean]) => Number(key.split('_')[1]) >= now() - MAX_OFFER_SECONDS;
  const valid = Object.entries(offers).filter(isValid);
  if (valid.length < Object.keys(offers).length)
    OrrinMobile.framework.writeObject(STORED_AS, Object.fromEntries(valid));
  return offers[keyOf(entry)] === true;
}
