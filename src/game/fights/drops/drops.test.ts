import '../../styles.css';
import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails } from '../../../testing/server';
import { Router } from '../../application';
import type { DropTier, FightDrops } from './answers';

const drop = { src: '/x.png', qty: 1, att: 0, def: 4 };
const tier = (min_level: number, more: Partial<DropTier> = {}): DropTier => ({
  min_level,
  max_level: min_level + 9,
  owned_count: 1,
  item_count: 3,
  current: false,
  has_rare: true,
  rare: [drop],
  common: [drop, { ...drop, qty: 0 }],
  ...more,
});
const OWN: FightDrops = { owned_counts: 3, total_counts: 12, drops: [tier(1), tier(10, { current: true })] };

test("the window shows the drops up to the player's level, and all on request", async () => {
  const all = { ...OWN, drops: [...OWN.drops, tier(20, { max_level: 999, has_rare: false })] };
  const server = await startGame({ answers: { 'get_fight_drops/': OWN, 'get_fight_drops/1': fails(500) } });
  Router.redirect({ battle: [], owned_drop: 3, total_drop: 12, count: 1 });
  await tap('#battle_drop_button');
  expect(text('#drops_view .note')).toBe('You have collected a total of 3 of 12 Battle Drops.');
  expect(text('details[open] summary')).toBe('Level 10-19 (1 of 3) Current Level Range');
  // The list is scrolled to its end, but the tabs above it stay visible.
  expect($('#fight_drop_wrapper').scrollTop()).toBeGreaterThan(0);
  expect($('#new_modal_contents').scrollTop()).toBe(0);

  await tap('#view_all_drops');
  expect($('#drops_view details')).toHaveLength(2);
  server.answers['get_fight_drops/1'] = all;
  await tap('#view_all_drops');
  expect($('#drops_view details')).toHaveLength(3);
  expect(text('#drops_view details:last-child summary')).toBe('Level 20+ (1 of 3)');
  expect(text('#drops_view details:last-child .label')).toBe('Common Drops');

  await tap('.show-info');
  expect([$('#drops_view').is(':visible'), $('#info_view').is(':visible')]).toEqual([false, true]);
  await tap('#modal_close_button');
  expect([$('#fight_drop_container').length, $('#fight_list_content').length]).toEqual([0, 1]);

  await tap('#battle_drop_button');
  Router.redirect({ quests: [] });
  expect($('#modal_container, #alert_shade')).toHaveLength(0);
});
