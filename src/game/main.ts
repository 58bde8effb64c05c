// Makes all exports of the game global. Other scripts look them up by name, because a content update may replace this
// script with a newer one.
import * as game from './index';

Object.assign(window, game);
