import type { TopEvent } from '../../src/game/application/answers';
import { keep } from './index';
import type { Player } from './player';

const waiting = keep((_player: Player): TopEvent[] => []);

/** Told at the top of the player's screen, one with each poll. */
export const announce = (player: Player, event: TopEvent): void => void waiting(player).push(event);
export const nextNotice = (player: Player): TopEvent | undefined => waiting(player).shift();
