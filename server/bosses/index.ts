import { answers } from '../answers';
import { addToPlace } from '../quests/records';
import { battle } from './battle';
import { bossesAtHome } from './home';
import { later } from './later';
import { bossAt, bossList } from './lists';

addToPlace((player, place) => ({ boss: bossAt(player, place) }));

const lists = answers({
  'load_bosses_new/:type': ({ world, player }, type) => bossList(player, world, type),
});

export const bosses = [battle, bossesAtHome, later, lists].flat();
