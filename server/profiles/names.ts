import { answers } from '../answers';
import { createStore } from '../world';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';

/** Favor points. The first change is free. */
const PRICE = 10;
const MOST = 50;

const changes = createStore((_player: Player) => ({ count: 0 }));
const priceFor = (player: Player): number => (changes(player).count ? PRICE : 0);

export const names = answers({
  'can_change_name/': ({ player }) => {
    const cost = priceFor(player);
    return { cost, msg: cost ? 'The rune carver wants to be paid again.' : 'The first new name is on the house.' };
  },

  'change_name/': ({ world, player, text }) => {
    const name = text('name').trim();
    if (!name || [...name].length > MOST) return { txn: false, invalid_name: true };
    const isTaken = [...world.players.values()].some((other) => other.name.toLowerCase() === name.toLowerCase());
    if (isTaken) return refusal(`Somebody answers to ${name} already.`);
    const paid = payFavorPoints(player, priceFor(player));
    if (!paid.txn) return paid;
    player.name = name;
    changes(player).count += 1;
    return { txn: true, msg: `From now on they call you ${name}.` };
  },
});
