// Medals for the three who have done most to a dead raid boss.
import { answers } from '../../answers';
import { createStore } from '../../world';
import type { Player } from '../../world/player';
import { bossList } from '../lists';
import { addRaidEvent } from '../raid-events';
import { refused } from '../told';

const PLACES = 3;
/** As many as the wall has nails. */
const MOST = 5;
/** Skill points for each. */
const PAY = 2;

const medals = createStore((_player: Player) => ({ count: 0 }));

addRaidEvent({
  hear(player, { kind, battle: { fighters } }) {
    const own = fighters.get(player)?.damage ?? 0;
    const ahead = [...fighters.values()].filter(({ damage }) => damage > own);
    if (kind === 'kill' && ahead.length < PLACES) medals(player).count = Math.min(MOST, medals(player).count + 1);
  },
  list(player) {
    const { count } = medals(player);
    if (!count) return {};
    const progress = { progress_per: (100 * count) / MOST, progress_string: `${count} / ${MOST}` };
    return { raid_ach_collect: { rewards: [{ title: 'Among the Best Three', ...progress }] } };
  },
});

export const raidMedals = answers({
  payout_raid_lb_ach: ({ player, world }) => {
    const { count } = medals(player);
    if (!count) return refused({ msg: 'You have no medals to hang up.' });
    medals(player).count = 0;
    player.skillPoints += count * PAY;
    return bossList(player, world, 'raid');
  },
});
