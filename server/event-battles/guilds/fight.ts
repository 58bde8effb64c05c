// What a member does for their guild. What is refused costs nothing.
import type { TokenAnswer } from '../../../src/game/cards/refills/answers';
import { faction_wars_settings as settings } from '../../../src/game/config/guild-wars';
import type { GuildFight } from '../../../src/game/event-battles/answers';
import type { World } from '../../world';
import { now } from '../../world/clock';
import { payFavorPoints } from '../../world/favor-points';
import type { Player } from '../../world/player';
import { reward } from '../side';
import { headerOf, viewOf } from './records';
import { type Band, guildWars, tokensOf } from './war';

export const OUTSIDE = 'Your guild is not in this war.';
const OVER = 'The war is over.';

/** The guild that the player fights for now. */
export function bandIn(world: World, player: Player): Band | undefined {
  const { current } = guildWars(world);
  return current.isRunning ? current.of(player) : undefined;
}

export function attack(world: World, player: Player, id: string, spend: string): GuildFight {
  const { current } = guildWars(world);
  const [band, other, tokens] = [bandIn(world, player), current.with(id), Number(spend)];
  const refusal = {
    txn: false,
    header: headerOf(current, player),
    ...(band && other && { view: viewOf(band, player, other) }),
  };
  const { min, max } = settings.stamina;
  if (!band) return { ...refusal, msg: current.isRunning ? OUTSIDE : OVER };
  if (!other || other === band) return { ...refusal, msg: 'No such guild is in this war.' };
  if (!Number.isInteger(tokens) || tokens < min || tokens > max) {
    return { ...refusal, msg: `An attack takes ${min} to ${max} war tokens.` };
  }
  if (band.isDown) return { ...refusal, ...resting(band) };
  if (other.isDown) return { ...refusal, msg: `${other.alias} have nothing left to lose.` };
  if (tokensOf(player).value() < tokens) return { ...refusal, ...outOfTokens };
  if (!player.stamina.spend(tokens)) return { ...refusal, er_code: 15, msg: 'You are out of breath.' };

  tokensOf(player).spend(tokens);
  const { won, killed, taken, points } = current.fight(band, player, other, tokens, now());
  band.serviceOf(player).last = other;
  const xp = reward(player, tokens, won);
  return {
    txn: true,
    msg: killed
      ? `${other.alias} are down!`
      : won
        ? `${other.alias} felt that.`
        : `${other.alias} were waiting for you.`,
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
  if (!band) return { ...refusal, msg: current.isRunning ? OUTSIDE : OVER };
  if (band.isDown) return { ...refusal, ...resting(band) };
  if (band.health >= band.maxHealth) return { ...refusal, msg: 'Nobody has as much as a scratch.' };
  if (!band.healsAt(now()).left) return { ...refusal, msg: 'The bandages are used up. New ones are being boiled.' };
  if (!tokensOf(player).spend(cost)) return { ...refusal, ...outOfTokens };

  const points = band.heal(now());
  const service = band.serviceOf(player);
  service.heals += 1;
  const xp = reward(player, cost, false);
  return {
    txn: true,
    msg: 'Your guild is better already.',
    header: headerOf(current, player),
    // The result that is on the screen.
    ...(service.last && { view: viewOf(band, player, service.last) }),
    data: { points: 0, stamina: 0, token: cost, xp, health_gained: points },
  };
}

const resting = ({ back }: Band) => ({ er_code: 4, r_ts: back, msg: 'Your guild is down. It will be back soon.' });

const outOfTokens = {
  er_code: 14,
  msg: 'You are out of war tokens.',
  refill_cost: settings.token_refill_cost,
  refill_amount: settings.token_refill_qty,
};

/** For the player, or for another member who fights beside them. */
export function refill(world: World, player: Player, id = String(player.id)): TokenAnswer['response'] {
  const { current } = guildWars(world);
  const band = bandIn(world, player);
  const mate = [...(band?.services.keys() ?? [])].find((member) => String(member.id) === id);
  // Who has left the guild since has no more use for any.
  const isBeside = mate !== undefined && current.of(mate) === band;
  const { token_refill_qty: count, token_refill_cost: price, token_max_qty: most } = settings;
  const refuse = (msg?: string) => ({ txn: false, msg });
  if (!band) return refuse('There is no war to spend war tokens on.');
  if (!isBeside) return refuse('They are not in this war with you.');
  if (tokensOf(mate).value() + count > most) return refuse(`Nobody can carry more than ${most} war tokens.`);
  const paid = payFavorPoints(player, price);
  if (!paid.txn) return refuse(paid.msg);

  tokensOf(mate).add(count);
  band.serviceOf(player).refills += 1;
  return {
    txn: true,
    msg: mate === player ? `You have ${count} more war tokens.` : `${mate.name} has ${count} more war tokens.`,
    header: headerOf(current, player),
    data: { u_id: mate.id, token: count },
  };
}
