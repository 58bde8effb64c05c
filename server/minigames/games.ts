import { CALENDAR } from './calendar';
import { type Game, isRunning } from './game';
import { HIGH_ROLLER } from './high-roller';
import { SHOOTER } from './shooter';

/** Those that run, as the list shows them. */
export const GAMES: Game[] = [CALENDAR, HIGH_ROLLER, SHOOTER];

/** Nothing for one that has ended. */
export const gameWith = (id: string): Game | undefined => GAMES.find((game) => isRunning(game, id));
