import { arena } from './arena';
import { eventBattlesAtHome } from './home';
import { later } from './later';

export const eventBattles = [arena, eventBattlesAtHome, later].flat();
