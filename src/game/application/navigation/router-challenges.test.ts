import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { recordScreens } from '../../../testing/screens';
import type { Replies } from '../../../testing/server';
import { OrrinMobile } from '../index';
import { Router } from './router';

test.each([
  ['TYPE_FIGHT_WIN', 'load_battle_list/', { battle: [] }, 'battle_view.loadFight'],
  ['TYPE_HELP_KEYS', 'load_social_new/', { social: [] }, 'news_view.render'],
  ['TYPE_OF_LATER_DAYS', 'load_home_new/', {}, 'home_view.render'],
])('the challenge %s opens the screen of %s', async (type, path, answer, operation) => {
  const server = await startGame({ answers: { [path]: answer } as Replies });
  const asked = recordScreens(OrrinMobile.framework);
  server.requests.length = 0;
  Router.redirectByBattlePassChallengeType(type);
  await server.idle();
  expect(server.requests.map((request) => request.path)).toEqual([path]);
  expect(asked.map(([name]) => name)).toContain(operation);
});

test.each([
  ['TYPE_BOOST_SEND', 'boost_view.render'],
  ['TYPE_BR_KILL', 'battle_royale.loadBattleRoyale'],
  // The answer of a closed lottery has no field that identifies it.
  ['TYPE_LOTTERY_PRIZE', 'lottery_view.showLottery'],
])('the challenge %s opens a screen that loads itself', async (type, operation) => {
  const server = await startGame();
  const asked = recordScreens(OrrinMobile.framework);
  server.requests.length = 0;
  Router.redirectByBattlePassChallengeType(type);
  await server.idle();
  expect([asked, server.requests]).toEqual([[[operation]], []]);
});
