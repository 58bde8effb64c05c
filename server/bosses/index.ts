import { bossesAtHome } from './home';
import { later } from './later';

export const bosses = [bossesAtHome, later].flat();
