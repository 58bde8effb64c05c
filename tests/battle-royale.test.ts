import { expect } from 'vitest';
import { hurryMatch, startAndAttack } from './battle-royale-match';
import { test } from './player';

test('a player fights in a match, loses the connection for a moment, and sees the result', async ({ newPlayer }) => {
  const player = await newPlayer();
  await player.open();
  await player.signIn();
  await player.press('#bb_home_battle_royale');
  await player.sees('0 / 12 Players');
  await player.pressTwice('#br_join_lobby', 'join_battle_royale_lobby/1');
  await player.sees('more people join');
  await startAndAttack(player);

  player.server.traffic.cutConnections();
  await player.sees('Connecting...');
  await player.page.locator('#br_start_timer_overlay').waitFor({ state: 'hidden' });
  await player.press('#br_game_select_down');
  await player.press('#br_game_attack');
  await player.sees('You dealt');

  hurryMatch(player, 400);
  await player.sees('in this match!');
  await player.tap('Next Match');
  await player.sees('The next match starts when you join!');
  await player.press('#br_view_leaderboard');
  await player.sees('Kari');
  await player.press('#header_back');
  await player.sees('The next match starts when you join!');
  await player.press('#header_back');
  await player.sees('Currently in:');
  expect(player.problems).toEqual([]);
  const paid = player.server.traffic.received.filter(({ path }) => path.startsWith('join_battle_royale_lobby'));
  expect(paid).toHaveLength(1);
});
