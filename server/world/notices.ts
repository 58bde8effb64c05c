import type { TopEvent } from '../../src/game/application/answers';
import { createStore } from './index';
import type { Player } from './player';

const pendingNotices = createStore((_player: Player): TopEvent[] => []);

/** Shows a notice at the top of the player's screen. Each poll delivers one. */
export const announce = (player: Player, event: TopEvent): void => void pendingNotices(player).push(event);
export const nextNotice = (player: Player): TopEvent | undefined => pendingNotices(player).shift();
