import { answers } from '../answers';
import { createStore } from '../world';
import { escapeHtml } from '../world/escape-html';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';

/** Price of a new name in Favor Points. The first one is free. */
const PRICE = 10;
const MAX_LENGTH = 50;

const changes = createStore((_player: Player) => ({
  count: 0,
  /** Price that each device has shown, by access token. */
  shownPrices: new Map<string, number>(),
}));
const priceFor = (player: Player): number => (changes(player).count ? PRICE : 0);

export const names = answers({
  'can_change_name/': ({ player, text }) => {
    const cost = priceFor(player);
    changes(player).shownPrices.set(text('access_token'), cost);
    return {
      cost,
      msg: cost ? 'Your first new name was free. This one costs Favor Points.' : 'Your first new name is free!',
    };
  },

  'change_name/': ({ world, player, text }) => {
    const name = text('name').trim();
    if (!name || [...name].length > MAX_LENGTH) return { txn: false, invalid_name: true };
    const isTaken = [...world.players.values()].some((other) => other.name.toLowerCase() === name.toLowerCase());
    if (isTaken) return refusal(`The name ${escapeHtml(name)} is already taken.`);
    const price = priceFor(player);
    const shownPrice = changes(player).shownPrices.get(text('access_token')) ?? price;
    if (price > shownPrice)
      return refusal("You've already used your free name. Open this card again for the new price.");
    const paid = payFavorPoints(player, price);
    if (!paid.txn) return paid;
    player.name = name;
    changes(player).count += 1;
    return { txn: true, msg: `You're now called ${escapeHtml(name)}.` };
  },
});
