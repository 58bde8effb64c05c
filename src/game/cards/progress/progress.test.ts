import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { arming } from '../../application/navigation/screens';
import type { User } from '../../models';
import type { SkillKey, SkillRecord } from '../../skills/answers';
import type { InlineCardView } from '../inline-card-view';

let server: GameServer;
let user: User;
let card: InlineCardView;

const buttons = (key: SkillKey) => [
  { type: `${key}-min`, class: 'red', text: '+1' } as const,
  { type: `${key}-max`, class: 'red', text: '+5' } as const,
];
const skills: SkillRecord = {
  en_action: buttons('en'),
  st_action: buttons('st'),
  hp_action: buttons('hp'),
  hp_unlocked: true,
};

beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {}, 'check_skill_balance/': { user: { skills } } } });
  const { framework } = OrrinMobile;
  user = player();
  card = framework.fetchView('inline_card') as InlineCardView;
  user.set({ lvl: 60, skl: 0, en_max: 20, st_max: 5, hp_max: 100 });
});

const container = () => $('#inline_card_container');
const title = () => container().find('h2').text();
const labels = () =>
  container()
    .find('.buttons button')
    .map((_, { textContent }) => textContent)
    .get();

test('achievements and level-ups show one after the other, and again if the server sends the same ones later', () => {
  const won = { a_id: 3, msg: 'A hundred wolves', st_rgn_val: '1', en_rgn_val: '0', rb: null as never };
  const alerts = [won, { skl_pts: 5 }];
  for (const _ of [1, 2]) {
    user.set({ alert: [...alerts] });
    expect(title()).toBe('Achievement!');
    expect(text(container()).match(/\d+ seconds? faster/g)).toEqual(['1 second faster']);
    tap('#alert_card_close');
    expect(title()).toBe('Level Up!');
    tap('#alert_card_close');
    expect(container().length).toBe(0);
  }
});

test.each([
  ['must be spent by beginners', { lvl: 50, skl: 3 }, { skl_pts: 5 }, ['Upgrade (3)']],
  ['may wait later on', { lvl: 51, skl: 3 }, { skl_pts: 5 }, ['Upgrade (3)', 'Continue']],
  ['are not mentioned when none were won', { lvl: 51, skl: 3 }, {}, ['Continue']],
  ['are all spent', { lvl: 5, skl: 0 }, {}, ['Continue']],
])('skill points %s', (_how, player, alert, expected) => {
  user.set(player);
  card.render('lvl_up', alert);
  expect(labels()).toEqual(expected);
});

test('the card of a level-up leads to the skill points, and then to the next alert', async () => {
  server.answers['do_allocate_stats/'] = { skill: skills, user: { skl: 0 } };
  user.set({ lvl: 5, skl: 1, alert: [{ skl_pts: 1 }, { a_id: 3 }] });
  tap('#upgrade_skills_button');
  await server.idle();
  expect(title()).toBe('Upgrade Skills');
  raise('en-min');
  await server.idle();
  expect([title(), labels()]).toEqual(['Achievement!', ['Continue']]);
});

test.each([
  ['has closed the card early', 1, ['Upgrade (4)']],
  ['has spent all', 5, ['Continue']],
])('the card that follows the skill points shows how many are left if the player %s', async (_who, spent, expected) => {
  const answer = held({ skill: skills, user: { skl: 5 - spent } });
  server.answers['do_allocate_stats/'] = answer;
  user.set({ lvl: 5, skl: 5, alert: [{ skl_pts: 5 }, { a_id: 3, skl_pts: 1 }] });
  tap('#upgrade_skills_button');
  await server.idle();
  for (let i = 0; i < spent; i++) raise('en-min');
  if (spent < 5) tap('#close_skill_allocator');
  else answer.release();
  await expect.poll(title).toBe('Achievement!');
  expect(labels()).toEqual(expected);
  answer.release();
});

test('alerts that arrive together or later wait for the open card', async () => {
  const quests = ['Five fights', 'Ten wolves'].map((name) => ({ name, subname: '' }));
  user.set({ daily_quest_complete: quests, alert: [{ a_id: 3 }] });
  expect(text(container())).toContain('Five fights');
  user.set({ alert: { 0: { skl_pts: 5 } } as never });
  expect(text(container())).toContain('Five fights');
  tap('.alert-close');
  await expect.poll(() => text(container())).toContain('Ten wolves');
  tap('.alert-close');
  await expect.poll(title).toBe('Achievement!');
  // Alerts survive a change of screen, because they may have arrived with the new screen.
  OrrinMobile.setInlineContext('quest_list_view');
  expect(title()).toBe('Achievement!');
  tap('#alert_card_close');
  expect(title()).toBe('Level Up!');
});

test('an alert that another card replaced is shown again, and reported to analytics once', async () => {
  const log = vi.spyOn(OrrinMobile, 'logAnalyticsEvent');
  user.set({ alert: [{ a_id: 3 }, { skl_pts: 5 }] });
  card.render('modal', 'You were third');
  expect(text(container())).toContain('You were third');
  tap('.alert-close');
  await expect.poll(title).toBe('Achievement!');
  tap('#alert_card_close');
  expect(title()).toBe('Level Up!');
  tap('#alert_card_close');
  expect(container().length).toBe(0);
  expect(log.mock.calls.filter(([event]) => event === 'unlock_achievement')).toHaveLength(1);
});

test('an achievement in the first record of a start is shown once', async () => {
  const alert = [{ a_id: 3, msg: 'A hundred wolves' }];
  const user = { u_id: 1001, lvl: 10, char_sel: false, gen_friend: 1, gen_max_friend: 1, alert };
  await startGame({ answers: { 'load_user/': { user: user as never } } });
  await expect.poll(title).toBe('Achievement!');
  tap('#alert_card_close');
  expect(container().length).toBe(0);
});

test('two quests finished one after the other are both shown', async () => {
  for (const name of ['Five fights', 'Ten wolves']) user.set({ daily_quest_complete: [{ name, subname: '' }] });
  expect(text(container())).toContain('Five fights');
  tap('.alert-close');
  await expect.poll(() => text(container())).toContain('Ten wolves');
});

test.each([
  ['an achievement', { alert: [{ a_id: 3 }] }, 'Achievement!'],
  ['a finished quest', { daily_quest_complete: [{ name: 'Five fights', subname: '' }] }, 'Quest Completed!'],
])('%s waits for an open card, and shows when the next screen removes that card', async (_, news, told) => {
  card.render('modal', 'Hello');
  user.set(news);
  expect(text(container())).toContain('Hello');
  OrrinMobile.setInlineContext('quest_list_view');
  await expect.poll(title).toBe(told);
});

test.each([true, false])(
  'in the tutorial level-ups show at once, and finished quests only after the tutorial (card open: %s)',
  async (isOpen) => {
    const tutorial = vi.spyOn(user, 'isInFtue').mockReturnValue(true);
    if (isOpen) card.render('modal', 'Hello');
    user.set({ daily_quest_complete: [{ name: 'Five fights', subname: '' }], alert: [{ a_id: 3 }, { skl_pts: 5 }] });
    tap('#alert_card_close');
    tap('#ftue_level_up_close');
    expect(container().length).toBe(0);
    tutorial.mockReturnValue(false);
    OrrinMobile.setInlineContext('quest_list_view');
    await expect.poll(title).toBe('Quest Completed!');
  },
);

test('an alert stays hidden behind a card of the current screen until that one closes', () => {
  const open = $('<div class="shade"><div class="card">You have won!</div></div>').prependTo('#game_container');
  user.set({ alert: [{ a_id: 3 }] });
  expect(container().is(':visible')).toBe(false);
  open.remove();
  expect(container().is(':visible')).toBe(true);
});

// --- spending skill points

async function openSkills(skl: number): Promise<void> {
  user.set({ skl });
  card.render('skills');
  await server.idle();
}
const raise = (type: string) => $(`.skill-action[data-type="${type}"]:not(.disabled)`).trigger('click');
const posted = () => server.requests.filter(({ path }) => path === 'do_allocate_stats/').map(({ data }) => data);
const values = () =>
  container()
    .find('.row .amount')
    .map((_, { textContent }) => textContent)
    .get()
    .slice(0, 3);

test('spending the last point sends all points in one request and closes the card', async () => {
  server.answers['do_allocate_stats/'] = { skill: skills, user: { skl: 0, hp_max: 120, en_max: 21, st_max: 6 } };
  await openSkills(5);
  expect(container().find('[data-type="st-max"]').hasClass('disabled')).toBe(true);
  for (const type of ['hp-min', 'hp-min', 'st-min', 'st-min', 'en-min', 'en-min']) raise(type);
  expect(values()).toEqual(['21', '6', '120']);
  await server.idle();
  expect(posted()).toMatchObject([{ hp: '2', st: '1', en: '1' }]);
  expect(container().length).toBe(0);
});

test('spent points are saved no matter how the card is closed', async () => {
  server.answers['do_allocate_stats/'] = { skill: skills };
  const ways = [
    () => tap('#close_skill_allocator'),
    () => OrrinMobile.framework.notify('launching_energy_panel', 'panel'),
    () => openSkills(9),
    () => OrrinMobile.setInlineContext('quest_list_view'),
  ];
  for (const go of ways) {
    await openSkills(9);
    raise('hp-max');
    go();
    await server.idle();
  }
  expect(posted()).toMatchObject([{ hp: '5' }, { hp: '5' }, { hp: '5' }, { hp: '5' }]);
});

test('points gained while the card is open are added to the rest', async () => {
  await openSkills(5);
  raise('en-min');
  user.set({ skl: 14 });
  expect([values()[0], $('#alert_user_skill_points').text()]).toEqual(['21', '13']);
  expect(container().find('[data-type="hp-max"]').hasClass('disabled')).toBe(false);
});

test.each([
  ['We lost the connection', fails(500)],
  ['Not in winter.', { txn: false, msg: 'Not in winter.' }],
])(`points that the server didn't accept are returned, with the reason "%s"`, async (words, reply) => {
  const answer = held(reply);
  server.answers['do_allocate_stats/'] = answer;
  await openSkills(1);
  raise('en-min');
  raise('en-min');
  expect(values()[0]).toBe('21');
  answer.release();
  await server.idle();
  expect([values()[0], $('#alert_user_skill_points').text(), posted().length]).toEqual(['20', '1', 1]);
  expect($('#attribute_response_panel_contents').text()).toContain(words);
});

test('the card closes at once if the player has no points', async () => {
  await openSkills(0);
  expect(container().length).toBe(0);
});

// --- summaries

test.each([
  [
    { offline_attacks: '3', offline_wins: '2', experience_earned: '1,240' },
    ['3Attacks on you', '2Fights you won'],
    ['+1,240 XP'],
  ],
  [{ offline_attacks: '3', offline_wins: '2', experience_earned: '0' }, ['3Attacks on you'], []],
  [{ offline_attacks: '0', cash_earned: 75 }, [], ['+75']],
])('the summary after an absence leaves out what is zero: %o', (summary, facts, gains) => {
  card.render('offline_achievement', summary);
  const texts = (selector: string) =>
    container()
      .find(selector)
      .get()
      .map(({ textContent }) => textContent?.trim());
  expect([texts('.facts p'), texts('.gains b')]).toEqual([facts, gains]);
});

test('players without battle achievements in progress read why the card is empty', () => {
  card.render('battle_achievements', []);
  expect(text('#inline_card_container .empty')).toBe('There are none right now.');
  const achievement = { name_text: 'Known in the Fjord', info_text: 'Win 10 fights.', image_path: '' };
  card.render('battle_achievements', [{ ...achievement, percent_completed: 40, rounded_percent_completed: 40 }]);
  expect(text('#inline_card_container')).toContain('Win 10 fights. 40% complete');
  expect($('#inline_card_container .empty')).toHaveLength(0);
});

test("the card of the clan's battle items closes like any other, and leads to the armoury", async () => {
  server.answers['load_arming/'] = {};
  const armoury = vi.spyOn(arming(), 'render').mockReturnValue();
  OrrinMobile.setInlineContext('inventory_view');
  const weapons = { weapon_count: '5', max_weapons: 5, unused_weapons: 2 };
  const soldiers = { soldier_count: 0, max_soldiers: 3, unused_soldiers: 2 };
  const open = () => card.render('armed_squad', { ...weapons, ...soldiers });
  open();
  expect(texts('#inline_card_container .amount').slice(-2)).toEqual(['5+ / 5', '0 / 3']);
  tap('#inline_card_container .alert-close');
  expect(OrrinMobile.getCurrentContext()).toBe('inventory_view');
  open();
  tap('#inv_squad_arm');
  await server.idle();
  expect([container().length, armoury.mock.calls.length]).toEqual([0, 1]);
});
