import { expect } from 'vitest';
import { arenas } from '../server/event-battles/arena/arena';
import { startPhase } from '../server/event-battles/clock';
import { now } from '../server/world/clock';
import { test } from './player';

test('a player joins an arena, fights, is revived and collects the rewards', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  const { world } = player.server;
  startPhase(world, 'join');
  await player.signIn();
  await player.press('#bb_home_battle_arena');
  await player.sees('Battle Starts in');
  await player.tap('Join Now');
  await player.sees('Who Will You Be Tonight?');
  await player.press('.ba_join_char');
  await player.press('#arena_nickname');
  await player.page.keyboard.type('The Polite Axe');
  await player.pressTwice('#battle_arena_join_button', 'do_join_battle_arena');
  await player.tap('Ok, got it');
  await player.sees('You are currently enrolled');
  await player.press('.war-back');
  await player.sees('Currently in:');

  const { current: arena } = arenas(world);
  const fighter = arena.fighterOf(account);
  expect(fighter?.alias).toBe('The Polite Axe');
  arena.starts = now() + 3;
  await player.press('#bb_home_battle_arena');
  // The battle replaces the lobby automatically.
  await player.sees('Brawl Phase');
  await player.pressTwice('.bb_fw_attack_target', 'do_attack_battle_arena');
  await player.sees('The Polite Axe');
  expect(fighter?.attacks).toBe(1);

  Object.assign(fighter ?? {}, { health: 0, backAt: now() + 2 });
  await player.press('#fw_back_to_list');
  await player.tap('Click to Revive');
  await player.press('.bb_fw_attack_target');
  await player.sees('The Polite Axe');

  arena.starts -= arena.ends - now();
  await player.press('#fw_back_to_list');
  await player.press('.war-back');
  await player.press('#bb_home_battle_arena');
  await player.tap('Collect Last Battle Arena Rewards');
  await player.sees('Your last Battle Arena Rewards are:');
  expect([fighter?.isPaid, player.problems]).toEqual([true, []]);
});
