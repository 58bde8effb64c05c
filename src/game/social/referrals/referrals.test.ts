/*
 * Plays the referrals screen against a server with prepared answers. The first test goes through
 * one collection twice, refused and then granted, and each step builds on what the one before left
 * on the screen. The second opens the screen with answers that hold no referrals.
 */
import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import type { Replies } from '../../../testing/server';
import { clan } from '../../application/navigation/screens';

/**
 * `more` comes last, so it can add flags or replace the defaults.
 */
const reward = (tier: number, more: object) => ({ name: `Tier ${tier}`, tier, referree: 7, ...more });
const FRIEND = { name: 'Ylva', level: 6, join_date: 'yesterday' };
/**
 * One reward for each state: tier 3 has both flags and must count as collected, tier 5 is ready,
 * tier 10 isn't earned yet.
 */
const REFERRALS = {
  referrals: [
    {
      ...FRIEND,
      rewards: [
        reward(3, { has_collected: '1', collected_time: 'today', can_collect: 1 }),
        reward(5, { can_collect: '1' }),
        reward(10, { can_collect: '0' }),
      ],
    },
  ],
  rewards: { referrer: [{ chest: { name: 'Ring' } }, { achievement: { name: 'Well Known' } }], referree: [] },
};

test('a ready reward can be collected, and a refusal leaves the list as it was', async () => {
  const server = await startGame({ answers: { 'refresh_user/': {}, 'load_referrals/': REFERRALS } });
  await clan().showReferrals();
  const rewards = () => texts('#referrals_progress_container .arm');
  expect(rewards()).toEqual(['Tier 3 Collected - today', 'Tier 5 Collect', 'Tier 10 Collect']);
  // Tiers 5 and 10 both read "Collect", so the text can't tell them apart. Only the button of tier
  // 5 is enabled.
  expect($('#referrals_progress_container .button:not(.disabled)')).toHaveLength(1);
  expect(texts('#referrals_rewards_container .arm')).toEqual(['Ring', 'Well Known']);

  server.answers.collect_referral_reward = { txn: false, msg: 'Somebody has taken it.' } as never;
  await tap('#bb_collect_reward');
  expect(text('#attribute_response_panel_contents')).toBe('Somebody has taken it. Continue');
  expect(rewards()).toHaveLength(3);

  // This answer has no `rewards`, so the two prizes must still be there at the end.
  server.answers.collect_referral_reward = {
    collect_response: { name: 'Ring', image: '' },
    referrals: [{ ...FRIEND, rewards: [] }],
  };
  await tap('#bb_collect_reward');
  // The refused tap has sent the same path before, hence the last request.
  const { data } = server.requests.filter(({ path }) => path === 'collect_referral_reward').at(-1) ?? {};
  expect(data).toMatchObject({ type: '', tier: '5', referree: '7' });
  expect([rewards(), text('#inline_card_container')]).toEqual([[], expect.stringContaining('Ring')]);
  expect(texts('#referrals_rewards_container .arm')).toHaveLength(2);
});

// `rewards: []` is truthy, so `draw` goes on and finds neither group in it.
test.each([{}, { referrals: '', rewards: [] }])('a player without referrals sees a hint: %j', async (answer) => {
  await startGame({ answers: { 'load_referrals/': answer } as Replies });
  await clan().showReferrals();
  expect(text('#referrals_progress_container')).toContain("You currently don't have any referrals");
});
