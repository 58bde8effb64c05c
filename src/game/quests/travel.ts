import { load, OrrinMobile, Router } from '../application';
import { inlineCard } from '../application/navigation/screens';
import { flagIn, listOf } from '../views/server-values';
import type { Journey, Location, TravelAnswer } from './answers';

/** The screens that show the locations. Each travels to itself. */
export type TravelSource = 'quest' | 'land';

/** Where in the list of locations the player is. */
export const placeIn = ({ loc_item, current }: Journey): number =>
  listOf(loc_item).findIndex(({ loc_id }) => Number(loc_id) === Number(current));

/** Opens the screen of another location, or says why that one is closed. */
export function travel(
  location: Location['loc_id'],
  source: TravelSource,
  arrive: (answer: TravelAnswer) => void = Router.redirect,
  hasArrived = ({ travel }: TravelAnswer) => flagIn(travel),
): void {
  const refused = (msg = '') => {
    inlineCard().render('locked_location', msg);
    OrrinMobile.playSoundEffect('general_failure');
  };
  const open = (answer: TravelAnswer) => (hasArrived(answer) ? arrive(answer) : refused(answer.msg));
  load(`do_location_new/${location}/${source}`, open, { refused });
}
