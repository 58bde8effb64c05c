import { isDeepStrictEqual } from 'node:util';
import { Router } from 'express';
import type { Envelope } from '../../src/game/application/answers';
import type { PlayerRecord } from '../../src/game/models/player-record';
import { actingFor } from '../account/staff';
import type { PlayerRequest, Request, Route } from '../answers';
import { features } from '../features';
import { advanceTutorial } from '../tutorial';
import { createStore, type World } from '../world';
import { mergeAnswers } from '../world/merge';
import { payIncome } from '../world/money';
import type { Player } from '../world/player';
import { runScheduled } from '../world/schedule';

const extensions = features.filter(({ isExtension }) => isExtension);
const parametersIn = ({ path }: Route): number => path.split(':').length;
/** Paths with fewer parameters come first, so that `load/all` isn't taken for `load/:id`. */
const routes = features
  .filter(({ isExtension }) => !isExtension)
  .sort((one, other) => parametersIn(one) - parametersIn(other));

/** The player's record as each device knows it. Another device may have changed it since. */
const knownRecords = createStore((_player: Player) => new Map<string, { at: number; record: Partial<PlayerRecord> }>());

/** Serves the paths of all features, with or without a slash at the end. */
export function game(world: World): Router {
  const router = Router({ caseSensitive: true });
  for (const route of routes) {
    router.all(`/${route.path}`, (request, response) => {
      const data: Request['data'] = { ...request.query, ...request.body };
      const text = (field: string) => (typeof data[field] === 'string' ? data[field] : '');
      response.json(answer(route, { world, data, text }, Object.values(request.params) as string[]));
    });
  }
  return router;
}

function answer(route: Route, request: Request, ids: string[]): Envelope {
  const signedIn = request.world.playerOf(request.text('auth_network'), request.text('access_token'));
  const player = signedIn && actingFor(request.world, signedIn, request.text('tessel_force_uid'));
  if (!player) return route.signedIn ? { invalid: true } : route.answer(request as PlayerRequest, ...ids);

  const device = request.text('access_token');
  const now = Date.now();
  const known = knownRecords(player).get(device) ?? { at: now, record: structuredClone(player.record(now)) };
  payIncome(player);
  runScheduled(player);
  advanceTutorial(player, route.path);
  const merged: Envelope = mergeAnswers(
    route.answer({ ...request, player }, ...ids),
    ...extensions
      .filter(({ path }) => path === route.path.split(':')[0])
      .map((addition) => addition.answer({ ...request, player })),
  );
  // The client counts Energy and other meters by itself, so send only changes that it can't predict.
  const changed = Object.entries(player.record(known.at)).filter(
    ([field, value]) =>
      field in player.oneTimeFields || !isDeepStrictEqual(value, known.record[field as keyof PlayerRecord]),
  );
  Object.assign(player, { alerts: [], newLevels: 0, oneTimeFields: {} });
  knownRecords(player).set(device, { at: now, record: structuredClone(player.record(now)) });
  if (!changed.length) return merged;
  return { ...merged, user: { ...Object.fromEntries(changed), ...player.meters(), ...merged.user } };
}
