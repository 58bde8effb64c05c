import { load, OrrinMobile, Router } from '../application';
import { inlineCard } from '../application/navigation/screens';
import { flagIn, listOf } from '../views/server-values';
import type { Journey, Location, TravelAnswer } from './answers';

/** The screens with a strip of locations. Travelling opens the same screen at the new location. */
export type TravelSource = 'quest' | 'land';

/** Returns the index of the player's location in the list. */
export const currentLocationIndex = ({ loc_item, current }: Journey): number =>
  listOf(loc_item).findIndex(({ loc_id }) => Number(loc_id) === Number(current));

/** Travels to a location and opens its screen, or shows why it is locked. */
export function travel(
  location: Location['loc_id'],
  source: TravelSource,
  onArrival: (answer: TravelAnswer) => void = Router.redirect,
  hasArrived = ({ travel }: TravelAnswer) => flagIn(travel),
): void {
  const refused = (msg = '') => {
    inlineCard().render('locked_location', msg);
    OrrinMobile.playSoundEffect('general_failure');
  };
  const open = (answer: TravelAnswer) => (hasArrived(answer) ? onArrival(answer) : refused(answer.msg));
  load(`do_location_new/${location}/${source}`, open, { refused });
}
