/*
 * Answers the loyalty request with an empty object for every player.
 */
import { answers } from '../answers';

export const later = answers({
  'load_loyalty/': () => ({}),
});
