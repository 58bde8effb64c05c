import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { dailyRewards } from '../../application/navigation/screens';
import type { DailyRewards } from './answers';

const RECORD: DailyRewards = {
  preference: 'energy',
  has_collected_today: '0',
  time_rem: '3661',
  daily_rewards_details: [
    {
      day_text: 'Day 1',
      image: '<img src="/bag.png" onerror="alert()">',
      card_desc: 'Mystery Item',
      is_current_day: 1,
    },
  ],
};
const TAKEN = { ...RECORD, has_collected_today: true };
const item = { data: { name: 'Axe', image: '/axe.png' } };

let server: GameServer;

async function open(record: DailyRewards, answers?: Replies): Promise<void> {
  server = await startGame({ answers: { 'get_daily_reward_data/': record, 'refresh_user/': {}, ...answers } });
  dailyRewards().preRender();
  await server.idle();
  server.requests.length = 0;
}
const choose = async (preference: string) => {
  await tap('#filter_header');
  await tap(`[data-key="${preference}"]`);
};
const hear = () => {
  const heard = vi.fn();
  OrrinMobile.framework.subscribe({ handleEvent: heard } as never, ['daily_rewards', 'app']);
  return () => heard.mock.calls.map(([event]) => event).filter((event) => /collected|FTUE/.test(event));
};

test('a double tap collects the reward once, and its card leads back to the daily rewards', async () => {
  const collection = { has_collected_today: true, collection_results: { reward_type: 'item', rewards: [item] } };
  await open(RECORD, { 'collect_daily_rewards/': collection });
  const events = hear();
  expect([text('#daily_reward_timer'), $('#daily_rewards_container img').attr('src')]).toEqual(['1:01:01', '/bag.png']);
  server.answers['get_daily_reward_data/'] = TAKEN;
  tap('#collect_daily_reward');
  await tap('#collect_daily_reward');
  await tap('.prize.down');
  await tap('.dr-return-button:not(.hide)');
  expect(requestedPaths()).toEqual(['collect_daily_rewards/', 'get_daily_reward_data/']);
  expect([events(), $('#collect_daily_reward').length]).toEqual([['daily_reward_collected'], 0]);
  await tap('#daily_rewards_container .ember');
  expect([$('#inline_card_container').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'home_view']);
});

test('the header shows the new balance when the reward is revealed', async () => {
  const collection_results = { reward_type: 'item', rewards: [item] };
  const answer = { has_collected_today: true, collection_results, user: { offer_num: 25 } };
  const user = { u_id: 1001, char_sel: false, offer_num: 20 } as const;
  await open(RECORD, { 'load_user/': { user }, 'collect_daily_rewards/': answer });
  await tap('#collect_daily_reward');
  expect(text('#fp_value')).toBe('20');
  // The card is inside this container, which leaves the header visible.
  await tap('#game_container .prize.down');
  expect(text('#fp_value')).toBe('25');
});

test('players who have closed the card see their reward in a toast', async () => {
  const answer = held({ has_collected_today: true, collection_results: { reward_type: 'item', rewards: [item] } });
  await open(RECORD, { 'collect_daily_rewards/': answer });
  tap('#collect_daily_reward');
  dailyRewards().close();
  answer.release();
  await server.idle();
  expect([text('.toast'), $('#inline_card_container').length]).toEqual(["You collected today's reward: Axe", 0]);
});

test.each<[string, unknown, string, string]>([
  [
    'a chest',
    { reward_type: 'lootchest', name: 'Ship', image: '/c.png' },
    '#generic_modal_container',
    'Loot Chest! Ship',
  ],
  ['half a reward', { reward_type: 'item', rewards: [{}] }, '#daily_rewards_container', 'Daily Bonus'],
])(
  '%s: the card shows the reward, or the list if the reward is incomplete',
  async (_case, collection_results, card, words) => {
    const answer = { has_collected_today: true, collection_results } as never;
    await open(RECORD, { 'collect_daily_rewards/': answer });
    server.answers['get_daily_reward_data/'] = TAKEN;
    await tap('#collect_daily_reward');
    expect([text(card).includes(words), $('#collect_daily_reward').length]).toEqual([true, 0]);
  },
);

test.each<[string, unknown, string]>([
  ['a refusal', { txn: false, msg: 'Come back tomorrow.' }, 'Come back tomorrow.'],
  ['a lost answer', fails(500), 'lost the connection'],
])('after %s the player sees the reason and the refreshed rewards', async (_case, answer, words) => {
  await open(RECORD, { 'collect_daily_rewards/': answer as never });
  await tap('#collect_daily_reward');
  expect($('#collect_daily_reward:not(.disabled)')).toHaveLength(1);
  server.answers['get_daily_reward_data/'] = TAKEN;
  const events = hear();
  await tap('#collect_daily_reward');
  // The goals screen behind the card removes the reward from its list.
  expect(events()).toEqual(['daily_reward_collected']);
  expect(text('#attribute_response_panel_contents')).toContain(words);
  expect([$('#daily_rewards_container').length, $('#collect_daily_reward').length]).toEqual([1, 0]);
});

test("a collected reward whose answer got lost isn't offered again, even if the player has closed the card", async () => {
  const answer = held(fails(500));
  await open(RECORD, { 'collect_daily_rewards/': answer as never });
  tap('#collect_daily_reward');
  dailyRewards().close();
  server.answers['get_daily_reward_data/'] = TAKEN;
  const events = hear();
  answer.release();
  await server.idle();
  expect([events(), $('#inline_card_container').length]).toEqual([['daily_reward_collected'], 0]);
});

test("the rewards stay on the card if they can't be refreshed after a refusal", async () => {
  await open(RECORD, { 'collect_daily_rewards/': { txn: false, msg: 'Not now.' } as never });
  server.answers['get_daily_reward_data/'] = { msg: 'The storeroom is locked.' } as never;
  await tap('#collect_daily_reward');
  expect(text('#daily_rewards_container')).toContain('Day 1');
});

const CHANGED = { ...TAKEN, preference: 'none' } as const;

test.each([
  ['contains the rewards', CHANGED],
  ['does not', { user: {} }],
])(
  'players confirm a new preference after a warning that rewards are reset, and the answer %s',
  async (_how, answer) => {
    await open(TAKEN, {
      'get_daily_reward_preference_confirm_details/none': { image: '<img src="/bag.png">', desc: 'A <b>bag</b>' },
      'update_daily_reward_preference/none': answer,
    });
    server.answers['get_daily_reward_data/'] = CHANGED;
    await choose('energy');
    expect(requestedPaths()).toEqual([]);
    await choose('none');
    expect(text('#generic_modal_content')).toMatch(/A bag .*will reset your rewards.* to Random\?/);
    await tap('.dr-pref-confirm-button');
    expect([text('#filter_header_state'), $('#daily_rewards_container .arm').length]).toEqual(['Random', 1]);
  },
);

test("players can't change their preference before they have collected today's reward", async () => {
  await open(RECORD, { 'get_daily_reward_collect_before_confirm_details/': {} });
  await choose('stamina');
  expect([text('#generic_modal_content').includes('before changing'), $('.dr-pref-confirm-button').length]).toEqual([
    true,
    0,
  ]);
});

test('a beginner has to collect the reward, and then continues the tutorial', async () => {
  const answer = { has_collected_today: true, collection_results: { reward_type: 'item', rewards: [item] } };
  await open(RECORD, { 'collect_daily_rewards/': answer });
  vi.spyOn(player(), 'isInFtue').mockReturnValue(true);
  dailyRewards().render(RECORD);
  const events = hear();
  expect($('#daily_rewards_container .alert-close, #dr_dd_wrapper')).toHaveLength(0);
  await tap('#collect_daily_reward');
  await tap('#bb_reveal_all');
  await tap('.dr-return-button:not(.hide)');
  expect(events()).toEqual(['daily_reward_collected', 'updateFTUEStage']);
  for (const [count, button] of ['.alert-close', '.ember'].entries()) {
    dailyRewards().render(TAKEN);
    await tap(`#daily_rewards_container ${button}`);
    expect(events()).toHaveLength(count + 3);
  }
});

test('a countdown of 0 does not reload the rewards endlessly', async () => {
  await open({ ...RECORD, time_rem: 0 });
  expect([requestedPaths(), $('#daily_reward_timer').length]).toEqual([[], 0]);
});
