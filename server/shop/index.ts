import { battlePass } from './battle-pass';
import { items } from './items';
import { later } from './later';
import { offers } from './offers';
import { vitals } from './vitals';

export const shop = [battlePass, items, later, offers, vitals].flat();
