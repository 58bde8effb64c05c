import { eventBattlesAtHome } from './home';
import { later } from './later';

export const eventBattles = [eventBattlesAtHome, later].flat();
