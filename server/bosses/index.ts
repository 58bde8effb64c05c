import { answers } from '../answers';
import { CDN } from '../hosts/addresses';
import { extendQuests } from '../quests/extensions';
import { isLocked } from '../world/gates';
import './first-battles';
import { events } from './events';
import { extras } from './extras';
import { fight } from './fight';
import { bossesAtHome } from './home';
import { bossAt, bossList } from './lists';
import { raids } from './raids';

extendQuests({
  place: (player, place) => ({ boss: bossAt(player, place) }),
  opened: (player, places) => ({
    unlocks: (isLocked(player, 'boss') ? [] : places).flatMap((place) => {
      const { id, name, src = '' } = bossAt(player, place) ?? {};
      return id ? { type: 'coop', bid: id, title: name, img: src.slice(CDN.length) } : [];
    }),
  }),
});

const lists = answers({
  'load_bosses_new/:type': ({ world, player }, type) => bossList(player, world, type),
});

export const bosses = [extras, bossesAtHome, events, fight, lists, raids].flat();
