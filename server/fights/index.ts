import { fightsAtHome } from './home';
import { later } from './later';
import { neighbours } from './neighbours';

export const fights = [fightsAtHome, later, neighbours].flat();
