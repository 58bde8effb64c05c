import { beforeEach, expect, test, vi } from 'vitest';
import { type Ask, startWorld } from '../testing';
import { countActions } from '../world/actions';
import { DAY, SEASON } from '../world/clock';
import type { Player } from '../world/player';
import { CHALLENGES } from './challenges';
import { passOf, TIER_EXPERIENCE } from './rules';

/** Seconds after which the same challenges come again. */
const ROUND = CHALLENGES.length * DAY;

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld(Math.ceil((100 * SEASON) / ROUND) * ROUND * 1000));
});

const rewards = () => ask('get_battle_pass_reward_data');

test('a challenge pays less each time, and the home screen shows the same progress as the pass', async () => {
  const challenge = async () => {
    const { challenge_data } = await ask('get_battle_pass_challenge_data');
    return challenge_data.find(({ type }: { type: string }) => type === 'TYPE_REFILL_ENERGY');
  };
  expect(await challenge()).toMatchObject({ progress: 0, req: 20, num_x_completed: 0, xp_payout: 50 });
  countActions(player, { energy: 45 });
  expect(await challenge()).toMatchObject({ progress: 5, num_x_completed: 2, xp_earned: 90, xp_payout: 30 });
  expect(await rewards()).toMatchObject({ curr_tier: 1, curr_xp_to_tier: 90, needed_xp_to_tier: 110 });
  const { battle_pass } = await ask('load_home_new/');
  expect(battle_pass.user_progress).toMatchObject({ curr_tier: 1, next_tier: 2, curr_xp_to_tier: 90 });

  vi.setSystemTime(Date.now() + ROUND * 1000);
  expect(await challenge()).toMatchObject({ progress: 0, num_x_completed: 0 });
  expect(await rewards()).toMatchObject({ curr_xp_progress: 90 });
  vi.setSystemTime(Date.now() + SEASON * 1000);
  expect(await rewards()).toMatchObject({ curr_xp_progress: 0 });
});

test('players can collect a reward once, after they have reached its tier', async () => {
  passOf(player).experience = 4 * TIER_EXPERIENCE;
  const { favorPoints } = player;
  for (const path of ['5/0', '4/1', '99/0', 'x/0']) {
    expect(await ask(`collect_battle_pass_tier/${path}`)).toMatchObject({ txn: false });
  }
  const answer = await ask('collect_battle_pass_tier/4/0');
  expect(answer).toMatchObject({ collected_tier: { title: '5 FP' }, user: { offer_num: favorPoints + 5 } });
  expect(answer.tiers[3].regular).toMatchObject({ can_collect: false, has_collected: true });
  expect(await ask('collect_battle_pass_tier/4/0')).toMatchObject({ txn: false });
  player.level = 10;
  expect(await ask('collect_battle_pass_tier/4/1')).toMatchObject({ collected_tier: { is_inv_item: true } });
  expect([player.favorPoints, player.items.amber]).toEqual([favorPoints + 5, 1]);
});

test('players can buy one tier at a time, up to the last', async () => {
  player.favorPoints = 40;
  for (const txn of [true, false]) expect(await ask('unlock_battle_pass_tier/1')).toMatchObject({ txn });
  expect(await rewards()).toMatchObject({ curr_tier: 2, curr_xp_to_tier: 0 });
  expect(player.favorPoints).toBe(25);
  passOf(player).experience = 20 * TIER_EXPERIENCE;
  expect(await rewards()).toMatchObject({ is_all_complete: true, curr_tier: 20, prev_tier: 20 });
  expect(await ask('unlock_battle_pass_tier/20')).toMatchObject({ txn: false });
  expect(await ask('unlock_battle_pass_tier/21')).toMatchObject({ txn: false });
});
