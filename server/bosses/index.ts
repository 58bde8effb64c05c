import { answers } from '../answers';
import { inviteToQuests } from '../quests/guests';
import './arrival';
import { battle } from './battle';
import { beside } from './beside';
import { events } from './events';
import { bossesAtHome } from './home';
import { bossAt, bossList } from './lists';
import { raids } from './raids';

inviteToQuests({ place: (player, place) => ({ boss: bossAt(player, place) }) });

const lists = answers({
  'load_bosses_new/:type': ({ world, player }, type) => bossList(player, world, type),
});

export const bosses = [battle, beside, bossesAtHome, events, lists, raids].flat();
