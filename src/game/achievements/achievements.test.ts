import '../styles.css';
import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text, texts } from '../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../testing/server';
import { OrrinMobile, Router } from '../application';
import { achievements, trophies } from '../application/navigation/screens';
import type { AchievementsAnswer, AchievementTile, TrophySlot } from './answers';

let server: GameServer;
beforeEach(async () => {
  server = await startGame();
  server.requests.length = 0;
});
const reply = (answers: Replies) => Object.assign(server.answers, answers);

const tile = (ach_id: number, name: string, more?: Partial<AchievementTile>): AchievementTile => ({
  ach_id,
  name,
  src: '',
  ...more,
});
const FILTERS = [
  { title: 'Battles', type: 'battle', current: 0 },
  { title: 'Renown', type: 7, current: 1 },
];
const ALL: AchievementsAnswer = {
  filter: { filters: FILTERS },
  data: [
    {
      name: 'Growing Up',
      count: 2,
      total: '3',
      a_data: [
        tile(1, 'Axe', { earn: 1, skl: '2', ofr: 0, xp: 50 }),
        tile(2, 'Name', { earn: true, cash: '1200' }),
        tile(3, 'Song', { earn: '0' }),
      ],
    },
  ],
  feats: [[tile(8, 'Harbour', { earn: 1 })], []],
  user_count: 3,
  total: 8,
};

// --- the page

test('achievements are shown in groups, and only one at a time shows its rewards', async () => {
  Router.redirect(ALL);
  expect(texts('#achievement_page summary, #progress_bar_container')).toEqual([
    '3/8 Completed: (38%)',
    'Growing Up (2/3)',
    'Feats of Strength',
    'Feats of Strength',
  ]);
  expect([text('#filter_header_state'), texts('.achievement.earned')]).toEqual([
    'Renown',
    ['+2+50 XP Axe', '+1,200 Name', 'Harbour'],
  ]);
  const open = () => texts('.achievement.open > b:last-child');
  const [axe, name] = $('.show-achievement-details').get();
  const seen = [axe, name, name, axe, $('.progress-bar-container')[0]].map((tapped) => {
    tapped?.click();
    return open();
  });
  expect(seen).toEqual([['Axe'], ['Name'], [], ['Axe'], []]);
});

test('the rewards of an achievement fit over its picture', async () => {
  const brings = tile(1, 'Axe', { skl: 3, cash: 1_234_567_890, xp: 123_456, ofr: 25 });
  Router.redirect({ ...ALL, data: [{ name: 'Growing Up', count: 0, total: 1, a_data: [brings] }] });
  await tap('.show-achievement-details');
  const [niche] = $('.gains').get();
  const lines = $('.gains > .amount').get();
  expect(lines).toHaveLength(4);
  expect([niche?.scrollHeight, niche?.scrollWidth]).toEqual([niche?.clientHeight, niche?.clientWidth]);
});

test.each([{}, { data: null, feats: '', total: 0 }, { filter: [], data: {}, feats: {} }])(
  'the page opens even with %o',
  (answer) => {
    achievements().render(answer as AchievementsAnswer);
    expect([text('#progress_bar_container'), text('.empty')]).toEqual([
      '0/0 Completed: (0%)',
      'No achievements here yet.',
    ]);
  },
);

test("a category that can't be loaded leaves the previous one open", async () => {
  Router.redirect(ALL);
  reply({ 'load_achievements/battle': fails(500) });
  await tap('#filter_header');
  await tap('[data-key="battle"]');
  expect([text('#filter_header_state'), requestedPaths()]).toEqual(['Renown', ['load_achievements/battle']]);
  reply({ 'load_achievements/battle': { feats: [], filter: { filters: [{ ...FILTERS[0], current: 1 } as never] } } });
  await tap('#filter_header');
  await tap('[data-key="battle"]');
  expect([text('#filter_header_state'), text('.empty')]).toEqual(['Battles', 'No achievements here yet.']);
  Router.redirect({ menu: {} });
  server.requests.length = 0;
  OrrinMobile.revertContext();
  await server.idle();
  expect([requestedPaths(), text('#filter_header_state')]).toEqual([['load_achievements/battle'], 'Battles']);
});

// --- the trophies

const slot = (ach_id: number): TrophySlot => ({ ach_id, title: `T${ach_id}` });
const CASE = [slot(1), { ach_id: '0' }, slot(8)];

async function edit(selected: number | false = false, trophy_case: (TrophySlot | null)[] = CASE): Promise<void> {
  reply({ get_trophy_case_achievement_data: { trophy_case }, 'load_achievements/': ALL });
  trophies().loadTrophyCase(selected, true);
  await server.idle();
  server.requests.length = 0;
}
/** Texts of the enabled buttons. */
const buttons = (selector: string) => texts($(selector).not('.disabled'));
const adds = () => buttons('.bb-trophy-case-equip');
const swaps = () => buttons('.bb-trophy-case-swap-selected');
const removable = () => $('#trophy_case_achievement_list .bb-trophy-case-unequip:not(.disabled)').length;

test('earned achievements can be added while the trophy case has room', async () => {
  await edit();
  expect(texts('#trophy_case_achievement_list .row h3')).toEqual(['Axe', 'Name', 'Harbour']);
  expect([adds(), swaps(), removable()]).toEqual([['Add'], ['Swap', 'Swap'], 2]);
  reply({ 'equip_trophy_case_achievement/2': { txn: true, trophy_case: [slot(1), slot(2), slot(8)] } });
  await tap('#profile_achievement_2_row .bb-trophy-case-equip');
  expect([adds(), texts('.trophy-slot > b'), removable()]).toEqual([[], ['T1', 'T2', 'T8'], 3]);
});

test('a trophy can be swapped for another, and the selection cancelled', async () => {
  await edit();
  await tap('.bb-trophy-case-swap-selected');
  expect([adds(), swaps(), removable()]).toEqual([['Swap', 'Swap'], ['Cancel'], 0]);
  await tap('.bb-trophy-case-swap-selected');
  expect([adds(), swaps()]).toEqual([['Add'], ['Swap', 'Swap']]);
  await tap('.bb-trophy-case-swap-selected');
  reply({
    'swap_trophy_case_achievements/1/2': { txn: true, trophy_case: { 0: slot(2), 1: null, 2: slot(8) } as never },
  });
  await tap('#profile_achievement_2_row .bb-trophy-case-equip');
  expect([requestedPaths(), texts('.trophy-slot > b')[0], adds()]).toEqual([
    ['swap_trophy_case_achievements/1/2'],
    'T2',
    ['Add'],
  ]);
});

test('a tapped trophy is selected for swapping, but no longer after a tap on an empty place', async () => {
  await edit(8);
  expect([$('.trophy-slot.chosen').index(), adds(), swaps()]).toEqual([2, ['Swap', 'Swap'], ['Swap']]);
  await edit();
  expect([$('.trophy-slot.chosen').length, adds()]).toEqual([0, ['Add']]);
});

test.each([
  [{ txn: false, msg: 'Not yours.' }, 'Not yours.'],
  [{ txn: true }, "You can't do that right now."],
  [fails(500), 'We lost the connection'],
])('after %o the trophy case and the selection stay the same', async (answer, words) => {
  await edit();
  await tap('.bb-trophy-case-swap-selected');
  reply({ 'swap_trophy_case_achievements/1/2': answer as never });
  await tap('#profile_achievement_2_row .bb-trophy-case-equip');
  expect(text('#attribute_response_panel_contents')).toContain(words);
  expect([texts('.trophy-slot > b')[0], swaps(), adds()]).toEqual(['T1', ['Cancel'], ['Swap', 'Swap']]);
});

test('the second of two quick choices counts, and a lost answer brings back the previous list', async () => {
  await edit();
  const slow = held(ALL);
  reply({ 'load_achievements/battle': slow, 'load_achievements/7': { feats: [], filter: { filters: FILTERS } } });
  const choose = (key: string) => {
    $('#filter_header')[0]?.click();
    $(`[data-key="${key}"]`)[0]?.click();
  };
  choose('battle');
  expect(text('#trophy_case_achievement_list')).toBe('Loading Achievements...');
  choose('7');
  slow.release();
  await server.idle();
  const none = "There's nothing here! Earn some Achievements to populate this category.";
  expect(text('#trophy_case_achievement_list')).toBe(none);
  reply({ 'load_achievements/battle': fails(500) });
  choose('battle');
  await server.idle();
  expect([text('#trophy_case_achievement_list'), text('#filter_header_state')]).toEqual([none, 'Renown']);
  reply({ 'load_achievements/7': ALL });
  await tap('.bb-achievement-link');
  expect(OrrinMobile.getCurrentContext()).toBe('achievement_view');
  server.requests.length = 0;
  OrrinMobile.revertContext();
  await server.idle();
  expect(requestedPaths()).toEqual(['get_trophy_case_achievement_data', 'load_achievements/7']);
});
