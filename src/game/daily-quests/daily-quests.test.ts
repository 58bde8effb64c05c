import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text, texts } from '../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../testing/server';
import { OrrinMobile } from '../application';
import { shop } from '../application/navigation/screens';
import type { DailyQuest, DailyQuestList } from './answers';

const HOUR = 3600;
const reward = { name: 'Loot Chest', image: '/chest.png', quantity: 2, level: 1 };
const quest = (id: number, more?: Partial<DailyQuest>): DailyQuest => ({
  id,
  name: `Quest ${id}`,
  subname: '',
  types: [1],
  progress: { percent: 66, string_p1: '2/3', string_p2: 'battles won' },
  rewards: [reward],
  ...more,
});
const LIST: DailyQuestList = {
  quest_maximum: 3,
  daily_quests: [quest(7)],
  rerolls: 1,
  quest_history: [],
  time_to_next_day: 2 * HOUR,
  time_to_second_day: 26 * HOUR,
  time_to_third_day: 50 * HOUR,
};

let server: GameServer;

async function open(list: Partial<DailyQuestList> = {}, answers?: Replies): Promise<void> {
  server = await startGame({ answers: { 'view_daily_quest_list/': { ...LIST, ...list }, ...answers } });
  shop().showDailyQuests();
  await server.idle();
  server.requests.length = 0;
}
const names = () => texts('.daily-quest h3');
const clocks = () => texts('[id^=dq_empty]');

test('free places show the time until the next quest, and the header the number of chests', async () => {
  const heard = vi.fn();
  await open();
  OrrinMobile.framework.subscribe({ handleEvent: heard } as never, 'goals');
  expect(text('.daily-quests h2')).toBe('The Gods Quests (1/3)');
  expect(clocks()).toEqual(['2:00:00', '1:02:00:00']);
  expect(text('#loot_header_daily_timer')).toBe('2:00:00');
  expect($('#loot_view_header_count').hasClass('hide')).toBe(true);
  server.answers['view_daily_quest_list/'] = { ...LIST, chest_count: 4 };
  shop().showDailyQuests();
  await server.idle();
  expect([text('#loot_view_header_count'), $('#loot_view_header_count').hasClass('hide')]).toEqual(['4', false]);
  expect(heard.mock.calls).toEqual([['set_loot_chest_count', 4]]);
});

test('missing numbers leave no gaps in the texts', async () => {
  const progress = { string_p1: '2/3', string_p2: 'battles won' } as DailyQuest['progress'];
  await open({ daily_quests: [quest(7, { progress })], quest_maximum: undefined, rerolls: undefined });
  expect([text('.daily-quests h2'), text('.daily-quest .bar')]).toEqual(['The Gods Quests (1)', '2/3 battles won']);
  expect(text('.daily-quests header .note')).toBe('Quest Re-Rolls: 0 Available');
});

test('when a countdown ends, the new quest appears', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'Date'] });
  await open({ time_to_next_day: 2 });
  server.answers['view_daily_quest_list/'] = { ...LIST, daily_quests: [quest(7), quest(8)] };
  vi.advanceTimersByTime(2000);
  await server.idle();
  vi.useRealTimers();
  expect([names(), clocks()]).toEqual([['Quest 7', 'Quest 8'], ['2:00:00']]);
});

test('a re-roll replaces the quest and updates the rest of the page', async () => {
  await open({}, { 'reroll_daily_quest/7': { ...LIST, daily_quests: [quest(8)], rerolls: 0, chest_count: 4 } });
  await tap('.dq-quest-item-reroll-btn');
  expect(names()).toEqual([]);
  await tap('.dq-quest-item-reroll-cancel-btn');
  expect([names(), requestedPaths()]).toEqual([['Quest 7'], []]);
  await tap('.dq-quest-item-reroll-btn');
  await tap('.dq-quest-item-reroll-confirm-btn');
  expect([names(), clocks(), text('#loot_view_header_count')]).toEqual([['Quest 8'], ['2:00:00', '1:02:00:00'], '4']);
  expect(text('.daily-quests header .note')).toBe('Quest Re-Rolls: 0 Available');
  expect($('.dq-quest-item-reroll-btn')).toHaveLength(0);
});

test.each([
  ['a refusal', { txn: false, msg: 'Ask <b>tomorrow</b>.' }, 'Ask tomorrow.'],
  ['an incomplete answer', {}, "can't do that right now"],
  ['no answer', fails(500), 'lost the connection'],
])('after %s the quests stay the same and the reason is shown', async (_case, answer, reason) => {
  await open({}, { 'reroll_daily_quest/7': answer, 'refresh_user/': {} });
  await tap('.dq-quest-item-reroll-btn');
  await tap('.dq-quest-item-reroll-confirm-btn');
  expect(text('#attribute_response_panel_contents')).toContain(reason);
  expect(names()).toEqual(['Quest 7']);
});

test('several taps re-roll a quest only once', async () => {
  const answer = held({ ...LIST, daily_quests: [quest(8)] });
  await open({}, { 'reroll_daily_quest/7': answer });
  await tap('.dq-quest-item-reroll-btn');
  const confirm = document.querySelector<HTMLElement>('.dq-quest-item-reroll-confirm-btn');
  confirm?.click();
  confirm?.click();
  answer.release();
  await server.idle();
  expect(requestedPaths()).toEqual(['reroll_daily_quest/7']);
});

test.each<[string, Partial<DailyQuest>, string[], string]>([
  ['an adventure', { types: [1, 2] }, ['load_quest/'], ''],
  ['a fight', { types: [2] }, ['load_battle_list/'], ''],
  ['a boss', { types: [3] }, ['load_bosses_new/coop'], ''],
  ['a challenge', { types: [4] }, ['load_minigame_list/all'], ''],
  ['help with a minigame', { types: [6], help_type: 'MG_HELP' }, ['load_social_new/'], 'minigame_help'],
  ['help with an adventure', { types: [6], help_type: 'QUEST_HELP' }, ['load_social_new/'], 'quest_help'],
  ['help of any kind', { types: [6] }, ['load_social_new/'], 'before'],
  ['a gift', { types: [7] }, ['get_gifts/'], ''],
  ['a lottery ticket', { types: [9] }, ['load_lottery_data/'], ''],
  ['a new ally', { types: [13] }, ['load_clan/'], ''],
  ['an unknown goal', { types: [99] }, [], ''],
])('"Do Quest" opens the right screen for %s', async (_goal, more, requests, filter) => {
  const answers = Object.fromEntries(requests.map((path) => [path, {}]));
  await open({ daily_quests: [quest(7, more)] }, answers as Replies);
  if (filter) OrrinMobile.framework.writeString('social_pref', 'before');
  await tap('.dq-quest-item-action-btn');
  expect(requestedPaths().slice(0, 1)).toEqual(requests);
  if (filter) expect(OrrinMobile.framework.getString('social_pref')).toBe(filter);
});

test("a tap shows the reward, and the back button returns from the quest's screen to the list", async () => {
  await open({}, { 'load_quest/': { quests: [] } });
  await tap('.dq-quest-item-img-wrapper');
  expect(text('#inline_card_container')).toMatch(/Loot Chest.*x2.*Lvl. 1/);
  await tap('.bb_close_inline_card');
  await tap('.dq-quest-item-action-btn');
  expect(names()).toEqual([]);
  OrrinMobile.revertContext();
  await server.idle();
  expect(names()).toEqual(['Quest 7']);
});

test('if the server refuses to send the list, the reason is shown', async () => {
  await open({}, { 'view_daily_quest_list/': { txn: false, msg: 'The gods sleep.' } as never });
  expect(text('#loot_content_container')).toBe('The gods sleep.');
});
