import { CALENDAR } from './calendar';
import { type Game, isRunning } from './game';
import { HIGH_ROLLER } from './high-roller';
import { SHOOTER } from './shooter';

/** All minigames in the order of the list. */
export const GAMES: Game[] = [CALENDAR, HIGH_ROLLER, SHOOTER];

/** Returns the current game with this id. Games that have ended aren't found. */
export const gameWith = (id: string): Game | undefined => GAMES.find((game) => isRunning(game, id));
