import { minigamesAtHome } from './home';
import { later } from './later';

export const minigames = [later, minigamesAtHome].flat();
