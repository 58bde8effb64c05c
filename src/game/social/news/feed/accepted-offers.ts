import { OrrinMobile } from '../../../application';
import { now } from '../../../application/formatting/clock';
import type { FeedEntry } from '../answers';

const KEY = 'social_feed_fight_boost_entries';
/** Seconds. No offer lasts longer. */
const KEPT = 129_600;

/** Names an offer from day to day. */
const nameOf = ({ u_id, ts, type }: FeedEntry): string => `${u_id}_${ts}_${type}`;

const accepted = (): Record<string, boolean> => OrrinMobile.framework.getObject<Record<string, boolean>>(KEY) || {};

/** The server offers what the player has taken once more, so it is remembered here. */
export const keepAccepted = (entry: FeedEntry): void =>
  void OrrinMobile.framework.writeObject(KEY, { ...accepted(), [nameOf(entry)]: true });

/** Whether the player has taken this one. Old ones are forgotten. */
export function isAccepted(entry: FeedEntry): boolean {
  const names = accepted();
  const isFresh = ([name]: [string, boolean]) => Number(name.split('_')[1]) >= now() - KEPT;
  const fresh = Object.entries(names).filter(isFresh);
  if (fresh.length < Object.keys(names).length) OrrinMobile.framework.writeObject(KEY, Object.fromEntries(fresh));
  return names[nameOf(entry)] === true;
}
