// Actions of a member during a guild war. A refused action costs nothing.
import type { TokenAnswer } from '../../../src/game/cards/refills/answers';
import { faction_wars_settings as settings } from '../../../src/game/config/guild-wars';
import type { GuildFight } from '../../../src/game/event-battles/answers';
import type { World } from '../../world';
import { now } from '../../world/clock';
import { escapeHtml } from '../../world/escape-html';
import { payFavorPoints } from '../../world/favor-points';
import type { Player } from '../../world/player';
import { reward } from '../side';
import { headerOf, viewOf } from './records';
import { type Band, guildWars, tokensOf } from './war';

export const NOT_IN_WAR = "You're not in this war.";
const OVER = 'This war is over.';

/** Returns the guild for which the player is fighting, while the war is running. */
export function bandIn(world: World, player: Player): Band | undefined {
  const { current } = guildWars(world);
  return current.isRunning ? current.bandOf(player) : undefined;
}

export function attack(world: World, player: Player, id: string, spend: string): GuildFight {
  const { current } = guildWars(world);
  const [band, other, tokens] = [bandIn(world, player), current.bandWithId(id), Number(spend)];
  const refusal = {
    txn: false,
    header: headerOf(current, player),
    ...(band && other && { view: viewOf(band, player, other) }),
  };
  const { min, max } = settings.stamina;
  if (!band) return { ...refusal, msg: current.isRunning ? NOT_IN_WAR : OVER };
  if (!other || other === band) return { ...refusal, msg: "This guild isn't in the war." };
  if (!Number.isInteger(tokens) || tokens < min || tokens > max) {
    return { ...refusal, msg: `Choose between ${min} and ${max} war tokens.` };
  }
  if (band.isDown) return { ...refusal, ...defeated(band) };
  if (other.isDown) return { ...refusal, msg: `${escapeHtml(other.alias)} are already defeated. Try another guild.` };
  if (tokensOf(player).value() < tokens) return { ...refusal, ...outOfTokens };
  if (!player.stamina.spend(tokens)) return { ...refusal, er_code: 15, msg: "You don't have enough Stamina." };

  tokensOf(player).spend(tokens);
  const { won, killed, taken, points } = current.fight(band, player, other, tokens, now());
  band.statsOf(player).last = other;
  const xp = reward(player, tokens, won);
  return {
    txn: true,
    msg: killed
      ? `You defeated ${escapeHtml(other.alias)}!`
      : won
        ? `You won this attack on ${escapeHtml(other.alias)}!`
        : `${escapeHtml(other.alias)} were stronger this time.`,
    header: headerOf(current, player),
    view: viewOf(band, player, other),
    data: { winner: won, kill_opp: killed, points, stamina: tokens, token: tokens, xp, health_lost: taken },
  };
}

export function heal(world: World, player: Player): GuildFight {
  const { current } = guildWars(world);
  const band = bandIn(world, player);
  const refusal = { txn: false, header: headerOf(current, player) };
  const { heal_cost: cost } = settings;
  if (!band) return { ...refusal, msg: current.isRunning ? NOT_IN_WAR : OVER };
  if (band.isDown) return { ...refusal, ...defeated(band) };
  if (band.health >= band.maxHealth) return { ...refusal, msg: 'Your guild is at full health.' };
  if (!band.healsAt(now()).left) return { ...refusal, msg: 'Your guild has no heals left. Wait a little while.' };
  if (!tokensOf(player).spend(cost)) return { ...refusal, ...outOfTokens };

  const points = band.heal(now());
  const stats = band.statsOf(player);
  stats.heals += 1;
  const xp = reward(player, cost, false);
  return {
    txn: true,
    msg: 'You healed your guild!',
    header: headerOf(current, player),
    // The client redraws the result of the last attack, which is still on the screen.
    ...(stats.last && { view: viewOf(band, player, stats.last) }),
    data: { points: 0, stamina: 0, token: cost, xp, health_gained: points },
  };
}

const defeated = ({ backAt }: Band) => ({
  er_code: 4,
  r_ts: backAt,
  msg: 'Your guild is defeated, but it will be back soon.',
});

const outOfTokens = {
  er_code: 14,
  msg: "You're out of war tokens.",
  refill_cost: settings.token_refill_cost,
  refill_amount: settings.token_refill_qty,
};

/** Buys war tokens for the player, or for another member in the same war. */
export function refill(world: World, player: Player, id = String(player.id)): TokenAnswer['response'] {
  const { current } = guildWars(world);
  const band = bandIn(world, player);
  const mate = [...(band?.memberStats.keys() ?? [])].find((member) => String(member.id) === id);
  // A member who has left the guild can't use war tokens any more.
  const isOnSameSide = mate !== undefined && current.bandOf(mate) === band;
  const { token_refill_qty: count, token_refill_cost: price, token_max_qty: most } = settings;
  const refuse = (msg?: string) => ({ txn: false, msg });
  if (!band) return refuse('You can only buy war tokens during a war.');
  if (!isOnSameSide) return refuse("This player isn't in the war with you.");
  if (tokensOf(mate).value() + count > most) return refuse(`You can't have more than ${most} war tokens.`);
  const paid = payFavorPoints(player, price);
  if (!paid.txn) return refuse(paid.msg);

  tokensOf(mate).add(count);
  band.statsOf(player).refills += 1;
  return {
    txn: true,
    msg:
      mate === player ? `You have ${count} more war tokens.` : `${escapeHtml(mate.name)} has ${count} more war tokens.`,
    header: headerOf(current, player),
    data: { u_id: mate.id, token: count },
  };
}
