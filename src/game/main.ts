// Everything that the game exports is found on the page by its name, since a content update may
// put a newer script in the place of this one.
import * as game from './index';

Object.assign(window, game);
