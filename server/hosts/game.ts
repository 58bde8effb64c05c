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

const additions = features.filter(({ isExtension }) => isExtension);
const marksIn = ({ path }: Route): number => path.split(':').length;
/** A path with more fixed words goes before one that would take them for marked parts. */
const routes = features.filter(({ isExtension }) => !isExtension).sort((one, other) => marksIn(one) - marksIn(other));

/** What each device was last told of its player, who may have changed on another one since. */
const told = createStore((_player: Player) => new Map<string, { at: number; record: Partial<PlayerRecord> }>());

/** Every feature's paths, with and without a slash at the end. */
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
  const known = told(player).get(device) ?? { at: now, record: structuredClone(player.record(now)) };
  payIncome(player);
  runScheduled(player);
  advanceTutorial(player, route.path);
  const given: Envelope = mergeAnswers(
    route.answer({ ...request, player }, ...ids),
    ...additions
      .filter(({ path }) => path === route.path.split(':')[0])
      .map((addition) => addition.answer({ ...request, player })),
  );
  // The client counts energy and the like by itself: only what wasn't to be foreseen is a change.
  const changed = Object.entries(player.record(known.at)).filter(
    ([field, value]) => !isDeepStrictEqual(value, known.record[field as keyof PlayerRecord]),
  );
  Object.assign(player, { alerts: [], newLevels: 0, oneTimeFields: {} });
  told(player).set(device, { at: now, record: structuredClone(player.record(now)) });
  if (!changed.length) return given;
  return { ...given, user: { ...Object.fromEntries(changed), ...player.meters(), ...given.user } };
}
