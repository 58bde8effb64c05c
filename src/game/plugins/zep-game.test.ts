/*
 * Follows a player from before the sign-in to a submitted score, with a fake game service that
 * keeps its own `player`. It checks that a score is refused before the sign-in, that a second
 * login is ignored, and that the player's id and name can be read afterwards.
 */
import { expect, test, vi } from 'vitest';
import type { GamePlayer } from '../../platform/play-services';
import { openPage } from '../../testing/page';
import { ZEPGame } from './zep-game';

test('scores are only sent while the player is signed in to the game service', async () => {
  let signedIn: (player: GamePlayer) => void = () => {};
  let player: GamePlayer | undefined;
  const done = vi.fn(async () => {});
  const gameServices = {
    setUp: done,
    // Keeps the handler, so that the fake `login` can report the player as a device would.
    onSignedIn: (handler: typeof signedIn) => {
      signedIn = handler;
    },
    onSignInFailed: () => {},
    login: vi.fn(async () => {
      player = { playerId: 'G:7', playerDisplayName: 'Ylva' };
      signedIn(player);
    }),
    isLoggedIn: () => player !== undefined,
    submitScore: vi.fn(async () => {}),
    unlock: done,
    showLeaderboards: done,
    showAchievements: done,
    resetAchievements: done,
  };
  ZEPGame.init(await openPage({ gameServices }));
  // The first call of `done` is `setUp`. The service is only usable after its promise has
  // resolved.
  await done.mock.results[0]?.value;

  const failed = vi.fn();
  ZEPGame.submitLeaderboardScore('level', 12, undefined, failed);
  expect(gameServices.submitScore).not.toHaveBeenCalled();
  expect(failed.mock.lastCall?.[0].message).toBe('ZEPGAME :: Plugin not available or user not logged in');
  expect(ZEPGame.getPlayerId()).toBe(false);

  ZEPGame.login();
  // The fake signs the player in before its `login` returns, so this second call finds a signed-in
  // player and does nothing.
  ZEPGame.login();
  expect(gameServices.login).toHaveBeenCalledOnce();
  expect([ZEPGame.getPlayerId(), ZEPGame.getPlayerName()]).toEqual(['G:7', 'Ylva']);
  await new Promise<void>((resolve) => ZEPGame.submitLeaderboardScore('level', 12, resolve));
  expect(gameServices.submitScore).toHaveBeenCalledWith('level', 12);
});
