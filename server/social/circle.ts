// Five allies sit at the player's own fire. They pay for it, and send boosts.
import { answers } from '../answers';
import { whenWelcomed } from '../world';
import { SEATS } from '../world/allies';
import { MINUTE, now } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';

/** Coins that one owes at most, at one a minute. */
const MOST = 500;
/** Below this nobody is bothered with it. */
const LEAST = 50;

/** Says why not, if so. */
export function sit(player: Player, ally: Player | undefined): string | undefined {
  if (!ally || !player.allies.has(ally)) return 'Only allies sit at your fire.';
  if (player.circle.has(ally)) return `${ally.name} sits there already.`;
  if (player.circle.size >= SEATS) return 'All places at your fire are taken.';
  player.circle.set(ally, now());
  return undefined;
}

/** What they owe is paid before they go. */
export function stand(player: Player, ally: Player | undefined): string | undefined {
  if (!ally || !player.circle.has(ally)) return 'Nobody of that name sits at your fire.';
  player.cash += owedBy(player, ally);
  player.circle.delete(ally);
  return undefined;
}

const owedBy = ({ circle }: Player, ally: Player): number =>
  Math.min(MOST, Math.floor((now() - (circle.get(ally) ?? now())) / MINUTE));

/** What each of them owes, once it is worth a word. */
export function earnings(player: Player): [ally: Player, coins: number][] {
  const all = [...player.circle.keys()].map((ally): [Player, number] => [ally, owedBy(player, ally)]);
  return sumOf(all) < LEAST ? [] : all.filter(([, coins]) => coins);
}

const sumOf = (owed: [Player, number][]): number => owed.reduce((sum, [, coins]) => sum + coins, 0);

export const circles = answers({
  do_accept_earnings: ({ player }) => {
    const coins = sumOf(earnings(player));
    if (!coins) return refusal('Your inner circle owes you nothing yet.');
    for (const ally of player.circle.keys()) player.circle.set(ally, now());
    player.cash += coins;
    return { txn: true, msg: `Your inner circle has paid ${coins.toLocaleString('en')} coins.` };
  },
});

whenWelcomed((player) => {
  const [ally] = player.allies;
  sit(player, ally);
});
