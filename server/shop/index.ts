import { battlePass } from './battle-pass';
import { later } from './later';

export const shop = [battlePass, later].flat();
