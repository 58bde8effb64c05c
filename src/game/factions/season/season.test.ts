/*
 * Opens the season panel in a started game with various answers and reads what it shows. The first
 * test follows a player through opening, unfolding and closing it, and the second checks answers
 * without a rank.
 */
import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { inlineCard } from '../../application/navigation/screens';
import { openPanel } from '../../shell';
import type { SeasonAnswer } from './answers';

const show = (answer: unknown) =>
  openPanel('season_panel_view', 'SeasonPanelView', (panel) => panel.render(answer as SeasonAnswer));
/**
 * Reads the second bold text in each part of the details, which is the rank. The number of entries
 * therefore also tells whether the war is shown.
 */
const ranks = () => texts('#season_reward_details > div > b:nth-of-type(2)');

test('the season panel replaces an open card, and shows the details on request', async () => {
  await startGame();
  inlineCard().render('modal', 'Later.');
  show({ xp: 120, gp: { rank: 12, season_percent: 40, reward: 100 }, war: { rank: '3', reward: '20' } });
  expect([$('#inline_card_container').length, text('#season_panel_contents > p:first-of-type')]).toEqual([
    0,
    "You've collected 120 XP",
  ]);
  // The details are in the page from the start and merely hidden, so their presence alone would
  // prove nothing.
  expect($('#season_reward_details')[0]?.checkVisibility()).toBe(false);
  await tap('.bb_toggle_season_details');
  expect([$('#season_reward_details')[0]?.checkVisibility(), ranks()]).toEqual([true, ['#12', '#3']]);
  await tap('.bb_close_panel');
  expect($('#season_panel_contents')).toHaveLength(0);
});

// The first row has a war with a rank but no reward, which must not appear. The last passes
// `false` in place of an answer, and the panel still opens.
test.each([
  [{ gp: { rank: 0 }, war: { rank: 3, reward: 0 } }, ['N/A']],
  [{ gp: { rank: null }, war: null }, ['N/A']],
  [false, ['N/A']],
])('with %o the panel shows no rank and no war', async (answer, wanted) => {
  await startGame();
  show(answer);
  expect(ranks()).toEqual(wanted);
});
