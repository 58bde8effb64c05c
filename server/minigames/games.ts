import { CALENDAR } from './calendar';
import { type Game, isRunning } from './game';
import { HIGH_ROLLER } from './high-roller';

/** Those that run, as the list shows them. */
export const GAMES: Game[] = [CALENDAR, HIGH_ROLLER];

/** Nothing for one that has ended. */
export const gameWith = (id: string): Game | undefined => GAMES.find((game) => isRunning(game, id));
