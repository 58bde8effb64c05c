import { bundles } from './bundles';
import { crates } from './crates';
import { items } from './items';
import { land } from './land';
import { loyalty } from './loyalty';
import { offers } from './offers';
import { piggyBank } from './piggy-bank';
import { vitals } from './vitals';

export const shop = [bundles, crates, items, land, loyalty, offers, piggyBank, vitals].flat();
