// The Inner Circle: up to five allies who earn coins for the player and exchange boosts with them.
import { answers } from '../answers';
import { whenWelcomed } from '../world';
import { CIRCLE_SEATS } from '../world/allies';
import { MINUTE, now } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { whenVeteran } from '../world/veterans';

/** Each ally earns one coin per minute for the player, up to this many. */
const MAX_OWED_COINS = 500;
/** The player can collect the earnings once they add up to this many coins. */
const MIN_PAYOUT_COINS = 50;

/** Adds an ally to the Inner Circle. Returns the reason if that isn't allowed. */
export function addToCircle(player: Player, ally: Player | undefined): string | undefined {
  if (!ally || !player.allies.has(ally)) return 'Only allies can join your Inner Circle.';
  if (player.circle.has(ally)) return `${escapeHtml(ally.name)} is already in your Inner Circle.`;
  if (player.circle.size >= CIRCLE_SEATS) return 'Your Inner Circle is full.';
  player.circle.set(ally, now());
  return undefined;
}

/** Removes an ally from the Inner Circle and collects their coins. Returns the reason if that isn't possible. */
export function removeFromCircle(player: Player, ally: Player | undefined): string | undefined {
  if (!ally || !player.circle.has(ally)) return "This player isn't in your Inner Circle.";
  player.cash += owedBy(player, ally);
  player.circle.delete(ally);
  return undefined;
}

const owedBy = ({ circle }: Player, ally: Player): number =>
  Math.min(MAX_OWED_COINS, Math.floor((now() - (circle.get(ally) ?? now())) / MINUTE));

/** Returns the coins that each ally has earned, or an empty list if there are too few to collect. */
export function earningsOf(player: Player): [ally: Player, coins: number][] {
  const all = [...player.circle.keys()].map((ally): [Player, number] => [ally, owedBy(player, ally)]);
  return sumOf(all) < MIN_PAYOUT_COINS ? [] : all.filter(([, coins]) => coins);
}

const sumOf = (owed: [Player, number][]): number => owed.reduce((sum, [, coins]) => sum + coins, 0);

export const circles = answers({
  do_accept_earnings: ({ player }) => {
    const coins = sumOf(earningsOf(player));
    if (!coins) return refusal('Your Inner Circle has no coins for you yet.');
    for (const ally of player.circle.keys()) player.circle.set(ally, now());
    player.cash += coins;
    return { txn: true, msg: `Your Inner Circle has earned you ${coins.toLocaleString('en')} coins.` };
  },
});

whenWelcomed((player) => {
  const [ally] = player.allies;
  addToCircle(player, ally);
});

whenVeteran((player, { allies }) => {
  for (const ally of allies.slice(0, CIRCLE_SEATS)) addToCircle(player, ally);
});
