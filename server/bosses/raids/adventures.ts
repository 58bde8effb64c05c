import { extendQuests } from '../../quests/extensions';
import { raidOfWeek } from '../bosses';
import { countOf, eachKey, findKey, KEYS, missingKeys, oldKeys, srcOf } from './keys';

const keyIn = (id: number) => KEYS.find(({ quest }) => quest === id);

extendQuests({
  list: (player) => ({
    raid: {
      raid_keys_enabled: true,
      has_turn_in: oldKeys(player).num > 0,
      ...eachKey((key) => ({ image: srcOf(key), own: countOf(player, key) > 0 })),
    },
  }),
  quest: ({ id }) => {
    const key = keyIn(id);
    return key ? { inv_out: [{ name: key.name, src: srcOf(key) }] } : {};
  },
  outcome: (player, { id }, times) => {
    const key = keyIn(id);
    if (!key) return {};
    if (!findKey(player, key, times)) return { raid_drop: false };
    return {
      raid_drop: true,
      raid_info: { count: KEYS.length - missingKeys(player).length, name: raidOfWeek().name },
      inv_out: [{ name: key.name, src: srcOf(key), qty: 1, att: 0, def: 0, own: countOf(player, key) }],
    };
  },
});
