import { later } from './later';
import { neighbours } from './neighbours';

export const fights = [later, neighbours].flat();
