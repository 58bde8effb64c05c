// Medals for the three players who did the most damage to a killed raid boss.
import { answers } from '../../answers';
import { createStore } from '../../world';
import type { Player } from '../../world/player';
import { failedResponse } from '../battle-answers';
import { bossList } from '../lists';
import { addRaidEvent } from '../raid-events';

const WINNERS = 3;
const MAX_MEDALS = 5;
const POINTS_PER_MEDAL = 2;

const medals = createStore((_player: Player) => ({ count: 0 }));

addRaidEvent({
  onAction(player, { kind, battle: { fighters } }) {
    const own = fighters.get(player)?.damage ?? 0;
    const ahead = [...fighters.values()].filter(({ damage }) => damage > own);
    if (kind === 'kill' && ahead.length < WINNERS)
      medals(player).count = Math.min(MAX_MEDALS, medals(player).count + 1);
  },
  list(player) {
    const { count } = medals(player);
    if (!count) return {};
    const progress = { progress_per: (100 * count) / MAX_MEDALS, progress_string: `${count} / ${MAX_MEDALS}` };
    return { raid_ach_collect: { rewards: [{ title: 'Top Three Finishes', ...progress }] } };
  },
});

export const raidMedals = answers({
  payout_raid_lb_ach: ({ player, world }) => {
    const { count } = medals(player);
    if (!count) return failedResponse({ msg: 'You have no medals to collect.' });
    medals(player).count = 0;
    player.skillPoints += count * POINTS_PER_MEDAL;
    return bossList(player, world, 'raid');
  },
});
