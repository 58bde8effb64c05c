import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../../testing/game';
import { tap, text, texts } from '../../../../testing/player';
import type { GameServer, Replies } from '../../../../testing/server';
import { player, Router } from '../../../application';
import type { FactionRaidRankRow, FactionRaids } from './answers';
import { previewOf } from './ranks';

const row = (rank: number, kills: number, f_id: number): FactionRaidRankRow => ({
  rank,
  kills,
  f_id,
  f_name: `G${f_id}`,
});
const extra = (...place: Parameters<typeof row>) => ({ ...row(...place), is_users_preview_row: true });

test.each<[string, FactionRaidRankRow[], number | undefined, string, boolean]>([
  ['no guilds', [], undefined, '1 2 3', true],
  ['a single guild without a kill', [extra(1, 0, 7)], 7, '1 2 3', true],
  ["the player's guild without a kill", [row(1, 9, 5), row(2, 0, 7)], 7, '1:G5 2:G7*? 2 3', false],
  ["the player's guild in the first three", [row(1, 9, 5), row(2, 5, 7), extra(2, 5, 7)], 7, '1:G5 2:G7* 3', false],
  [
    "the player's guild far behind",
    [row(1, 9, 5), row(2, 5, 6), row(3, 4, 8), extra(40, 1, 7)],
    7,
    '1:G5 2:G6 3:G8 40:G7*',
    false,
  ],
])('the preview of the leaderboard with %s', (_who, rows, own, shown, empty) => {
  const { ranks, is_empty } = previewOf(rows, own);
  const names = ranks.map(
    ({ rank, f_name, is_own, is_unranked }) =>
      `${rank}${f_name ? `:${f_name}` : ''}${is_own ? '*' : ''}${is_unranked ? '?' : ''}`,
  );
  expect([names.join(' '), is_empty]).toEqual([shown, empty]);
});

let server: GameServer;
async function open(faction_raids: FactionRaids, answers: Replies = {}): Promise<void> {
  server = await startGame({ answers });
  player().set({ in_faction: true, faction_id: 7 });
  Router.redirect({ bosses: [], init_type: 'raid', faction_raids });
  await server.idle();
}

test("folding the preview doesn't open the leaderboard, which loads further pages", async () => {
  const rows = [row(1, 9, 5), row(2, 5, 7), row(3, 4, 8)];
  await open(
    { leaderboard_preview_data: rows },
    {
      get_faction_raids_leaderboard: { page: 1, rows, has_more_pages: true },
      'get_faction_raids_leaderboard/2': { page: 2, rows: [row(4, 1, 9)] },
    },
  );
  await tap('#bb_faction_raid_leaderboard_preview_arrow');
  expect(texts('.guild-rank h3:visible')).toEqual(['G7']);
  await tap('#bb_faction_raid_leaderboard_preview_container');
  await tap('#bb_faction_raid_leaderboard_load_more');
  expect(texts('.guild-rank h3')).toEqual(['G5', 'G7', 'G8', 'G9']);
  expect($('#bb_faction_raid_leaderboard_load_more')).toHaveLength(0);
});

test('collected rewards can be viewed while no guild is ranked, also in the folded preview', async () => {
  const achievement = { image_url: '/a.png', name: 'Third Raid', title: 'Serpent Slayers' };
  const reward_data = { bracket_id: 1, reward_info: { achievement } };
  await open({ leaderboard_preview_data: [], user_data: { has_collected: true, rank: 12, reward_data } });
  await tap('#bb_faction_raid_leaderboard_preview_arrow');
  expect(texts('.guild-ranks > :visible')).toEqual([
    'Guilds will rank as they kill Guild Raid Bosses!',
    'View Rewards',
  ]);
  const button = $('#bb_faction_raid_view_collected_rewards')[0] as HTMLElement;
  expect(getComputedStyle(button).pointerEvents).toBe('auto');
  await tap('#bb_faction_raid_view_collected_rewards');
  expect(text('#inline_card_container .prize')).toContain('Serpent Slayers Third Raid');
});

test("the card for a guild's reward stays after a refusal, and then shows the collected reward", async () => {
  const reward_data = { bracket_id: 1, reward_info: { rewards: [] } };
  await open(
    {
      user_data: { can_collect: true, rank: 12, reward_data },
      faction_raid_progress: { actions: 1, summon_actions_threshold: 4, bank: 2, kills: 6 },
    },
    { collect_faction_raid_reward: { txn: false, msg: 'Not yet.' } },
  );
  expect(text('#inline_card_container')).toContain('You placed 12th!');
  await tap('#bb_faction_raid_collect_reward');
  expect($('#bb_faction_raid_collect_reward')).toHaveLength(1);
  server.answers.collect_faction_raid_reward = { user: { cash: 5 } };
  await tap('#bb_faction_raid_collect_reward');
  expect([$('#bb_faction_raid_collect_reward').length, $('.arm_item').length]).toEqual([0, 1]);
});
