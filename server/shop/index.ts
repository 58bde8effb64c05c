import { battlePass } from './battle-pass';
import { items } from './items';
import { later } from './later';

export const shop = [battlePass, items, later].flat();
