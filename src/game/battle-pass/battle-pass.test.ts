import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text } from '../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../testing/server';
import { OrrinMobile, Router } from '../application';
import { battlePass, shop } from '../application/navigation/screens';
import type { BattlePassAnswer, Challenge, Reward, Tier } from './answers';

const reward = (more?: Partial<Reward>): Reward => ({ title: 'Axe', images: ['/axe.png'], ...more });
const tier = (number: number, more?: Partial<Tier>): Tier => ({
  tier: `${number}`,
  progress_percent: 0,
  is_complete: number < 4,
  regular: reward(),
  premium: reward(),
  ...more,
});
const OPEN = reward({ can_collect: 1 });
const TIERS = [1, 2, 3, 4, 5, 6, 7, 8, 9].map((number) => tier(number));
const PASS: BattlePassAnswer = {
  header_banner_url: '/season.png',
  event_info: 'The <b>Long</b> Night',
  time_remaining: '12 days',
  is_active: true,
  is_premium: false,
  curr_tier: '4',
  prev_tier: '3',
  num_tiers: 9,
  is_all_complete: false,
  curr_xp_progress: 1340,
  max_xp_progress: '4000',
  total_progress_percent: 33,
  tier_percent: [0, 25, 50, 100],
  curr_xp_to_tier: 60,
  total_xp_to_tier: 200,
  needed_xp_to_tier: 140,
  unlock_tier_fp_cost: 15,
  tiers: TIERS,
};
/** Returns the tiers with a changed third one. */
const after = (third: Partial<Tier>, more?: Partial<BattlePassAnswer>): Partial<BattlePassAnswer> => ({
  tiers: Object.fromEntries(TIERS.map((row) => [row.tier, row.tier === '3' ? tier(3, third) : row])),
  ...more,
});

let server: GameServer;

async function open(pass: Partial<BattlePassAnswer> = {}, answers?: Replies): Promise<void> {
  const user = { u_id: 1001, char_sel: false, gen_friend: 1, gen_max_friend: 1, offer_num: 10 } as const;
  const data = { ...PASS, ...pass };
  server = await startGame({
    answers: {
      'load_user/': { user },
      'refresh_user/': {},
      get_battle_pass_reward_data: data,
      get_battle_pass_challenge_data: data,
      ...answers,
    },
  });
  battlePass().showRewards();
  await server.idle();
  server.requests.length = 0;
}
const NOTICE = '#attribute_response_panel_contents';
const COLLECT = '#battle_pass_row_tier_3 .bp-reward-collect';

test("the header shows the season's time and the player's progress", async () => {
  await open();
  expect(text('.bp-season')).toBe('The <b>Long</b> Night 12 days Current Reward Tier: 4 of 9 1,340/4,000 BP XP');
  expect(
    $('.bp-season s')
      .get()
      .map(({ style }) => style.left),
  ).toEqual(['25%', '50%']);
  expect(text('.next-tier')).toBe('Unlock Next Tier 15 FP');
  await tap('.bp-previous-tier');
  expect(text('.bp-tip:not(.hide)')).toBe('60/140 BP XP towards next tier');
});

test.each<[string, Partial<BattlePassAnswer>, number]>([
  ['the current tier', {}, 4],
  ['a completed tier with a reward to collect', after({ regular: OPEN }), 3],
  ['a premium reward for premium players', after({ premium: OPEN }, { is_premium: '1' }), 3],
  ['the current tier for players without premium', after({ premium: OPEN }), 4],
  ['the last tier when all are completed', { is_all_complete: true, curr_tier: 9, prev_tier: 9 }, 9],
])('the list scrolls to %s', async (_what, pass, expected) => {
  const scroll = vi.spyOn(OrrinMobile, 'scrollTo');
  await open(pass);
  expect(scroll).toHaveBeenLastCalledWith(expect.objectContaining({ target_id: `#battle_pass_row_tier_${expected}` }));
  scroll.mockRestore();
});

test.each([{ is_active: false }, { is_all_complete: true, tiers: [tier(4, { is_complete: 1 })] }])(
  'no tier is for sale: %j',
  async (pass) => {
    await open(pass);
    expect($('.next-tier')).toHaveLength(0);
  },
);

test.each([
  [['/a.png'], 1],
  [['/a.png', '/b.png'], 2],
])('a double tap collects a reward once and shows it: %j', async (images, pictures) => {
  const collected_tier = { title: 'Axe', is_premium: '0', is_inv_item: true, images };
  const answer = held({ ...PASS, collected_tier });
  await open(after({ regular: OPEN }), { 'collect_battle_pass_tier/3/0': answer });
  tap(COLLECT);
  tap(COLLECT);
  answer.release();
  await server.idle();
  expect(requestedPaths()).toEqual(['collect_battle_pass_tier/3/0']);
  expect($(COLLECT)).toHaveLength(0);
  expect(text('#item_purchase_response_results')).toContain('You have earned Axe!');
  expect($('#item_purchase_response_results img')).toHaveLength(pictures);
});

test.each([[undefined], [false], [[]]])(
  'a crate from a tier opens like any other, even with a reward of %j',
  async (none) => {
    const crate_payout_result = { txn_result: true, payout: [{ name: 'Rune', src: '/rune.png' }] };
    const answer = { ...PASS, crate_payout_result, collected_tier: none as never };
    await open(after({ regular: OPEN }), { 'collect_battle_pass_tier/3/0': answer });
    await tap(COLLECT);
    expect([text('#card_prizes').includes('Rune'), $(COLLECT).length]).toEqual([true, 0]);
  },
);

test('an answer with only the new tiers counts as collected', async () => {
  await open(after({ regular: OPEN }), { 'collect_battle_pass_tier/3/0': { tiers: PASS.tiers } });
  await tap(COLLECT);
  expect([text(NOTICE), $(COLLECT).length, requestedPaths()]).toEqual(['', 0, ['collect_battle_pass_tier/3/0']]);
});

test.each([
  ['a refusal', { txn: false, msg: 'Too <b>late</b>.' }, 'Too late.'],
  ['half an answer', {}, "can't do that right now"],
  ['no answer', fails(500), 'lost the connection'],
])('after %s the player sees the reason and the refreshed tiers', async (_case, answer, reason) => {
  await open(after({ regular: OPEN }), { 'collect_battle_pass_tier/3/0': answer });
  const scroll = vi.spyOn(OrrinMobile, 'scrollTo');
  server.answers.get_battle_pass_reward_data = PASS;
  await tap(COLLECT);
  expect(text(NOTICE)).toContain(reason);
  expect([$('.bp-tier').length, $(COLLECT).length]).toEqual([9, 0]);
  // The list stays where it is, so that the player sees the result.
  expect(scroll).not.toHaveBeenCalled();
  scroll.mockRestore();
});

test('collecting a reward of the last season shows the new season', async () => {
  await open(after({ regular: OPEN }), { 'collect_battle_pass_tier/3/0': { txn: false, msg: 'Too late.' } });
  server.answers.get_battle_pass_reward_data = { ...PASS, event_info: 'Spring', curr_tier: 1, prev_tier: 0 };
  await tap(COLLECT);
  expect(text('.bp-season')).toMatch(/^Spring/);
});

test.each<[string, Replies['unlock_battle_pass_tier/4'], string]>([
  ['done', { txn: true }, ''],
  ['refused', { txn: false, msg: 'Not now.' }, 'Not now.'],
  ['too expensive', { txn: false, msg: 'You need more Favor Points.' }, 'You need 5 more.'],
  ['not understood', { user: {} }, "can't do that right now"],
  ['lost', fails(500), 'lost the connection'],
])('buying the next tier: %s', async (_case, answer, said) => {
  await open({}, { 'unlock_battle_pass_tier/4': answer });
  await tap('.next-tier');
  expect(text('#generic_modal_container')).toContain('Purchase an advance from Reward Tier 4 to 5!');
  await tap('.bp-unlock-tier');
  expect($('#generic_modal_container')).toHaveLength(0);
  expect(text(NOTICE)).toContain(said);
  expect(requestedPaths().filter((path) => path === 'get_battle_pass_reward_data')).toHaveLength(1);
});

test('the card on the last tier names no next one', async () => {
  await open({ num_tiers: '4' });
  await tap('.next-tier');
  expect(text('#generic_modal_container')).not.toContain('5!');
});

const challenge = (times: number): Challenge => ({
  type: 'TYPE_FIGHT',
  title: 'Fight',
  progress: 1,
  req: 3,
  percent_complete: 33,
  num_x_completed: `${times}`,
  xp_payout: 20,
  xp_earned: 0,
});

test('stars count how often a challenge was completed, and a tap opens its screen', async () => {
  await open({ challenge_data: [0, 1, 7].map(challenge) });
  await tap('#bb_show_challenges');
  const stars = $('.bp-stars')
    .get()
    .map((row) => [$('i', row).length, $('.text-gold', row).length, $(row).text()]);
  expect(stars).toEqual([
    [1, 0, ''],
    [1, 1, ''],
    [5, 5, '+2'],
  ]);
  const lead = vi.spyOn(Router, 'redirectByBattlePassChallengeType').mockReturnValue();
  await tap('.bp-challenge-title');
  expect(lead).toHaveBeenCalledWith('TYPE_FIGHT');
  lead.mockRestore();
});

test('the banner in the shop opens the battle pass', async () => {
  await open({}, { 'load_offers_new/': { offers: {}, battle_pass: PASS } });
  shop().showOffers();
  await server.idle();
  expect(text('#battle_pass_offer_items')).toContain('Current Reward Tier: 4 of 9');
  await tap('.battle-pass-purchase-image');
  expect(OrrinMobile.getCurrentContext()).toBe('battle_pass_rewards_view');
});

test('one step back leaves the battle pass, no matter which tabs were open', async () => {
  await open();
  for (const tab of ['challenges', 'rewards', 'challenges']) await tap(`#bb_show_${tab}`);
  await tap('#bp_back');
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  expect(requestedPaths()).toContain('load_home_new/');
});

test.each([
  [{ txn: false, msg: 'Winter is over.' }, 'Winter is over.'],
  [{}, "can't do that right now"],
])('the player stays on the page and sees the reason if there is no season: %j', async (answer, reason) => {
  await open();
  server.answers.get_battle_pass_challenge_data = answer as never;
  await tap('#bb_show_challenges');
  expect([text(NOTICE).includes(reason), $('.bp-tier').length]).toEqual([true, 9]);
});

test("the season's card opens on request of the server, and with a tap", async () => {
  const card = () => text('#generic_modal_container h2');
  await open();
  await tap('.bp-header-desc');
  expect(card()).toBe('');
  server.answers.get_battle_pass_reward_data = { ...PASS, info_modal: { title: 'Winter' }, show_info_modal: 1 };
  await tap('#bb_show_rewards');
  expect(card()).toBe('Winter');
  await tap('#generic_modal_container .bb_close_inline_card');
  await tap('.bp-header-desc');
  expect(card()).toBe('Winter');
});
