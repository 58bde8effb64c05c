import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../../testing/game';
import { tap, texts } from '../../../../testing/player';
import { OrrinMobile } from '../../../application';
import type { BossBattleData } from '../../record';

beforeEach(() => startGame());

const l_board = [
  { u_id: 1, name: 'Olaf', dam: '900', num_att: 3, heal: 5 },
  { u_id: 2, name: 'Ylva', dam: 1200, num_att: 3 },
  { u_id: 3, name: 'Tove', dam: 900, num_att: 8, heal: '10' },
];
const l_board_imgs = { 1: '/o.png', 2: '/y.png', 3: '/t.png' };

function open(boss: Partial<BossBattleData>): void {
  const { framework } = OrrinMobile;
  const view = framework.getPersistentView('boss_battle_leaderboard_view', 'BossBattleLeaderBoardView');
  if (view) view.render({ id: 7, name: 'Old Smoke', ...boss });
}
const seen = () => texts('.leaders:not(.hide) li');

test("participants are ranked by each number, and ties keep the server's order", async () => {
  open({ type: 'raid', l_board, l_board_imgs, theme_lang: { dmg_abbr: 'burns' } });
  expect(seen()).toEqual(['1 Ylva 1,200 burns', '2 Olaf 900 burns', '3 Tove 900 burns']);
  await tap('#boss_leaders_most_heals');
  expect(seen()).toEqual(['1 Tove 10 health', '2 Olaf 5 health', '3 Ylva 0 health']);
  await tap('#boss_leaders_total_attacks');
  expect(seen()).toEqual(['1 Tove 8', '2 Olaf 3', '3 Ylva 3']);
});

test('only raids rank heals, and a battle may have no participants yet', () => {
  open({ type: 'coop' });
  expect([texts('#boss_battle_overlay .tabs > *'), seen()]).toEqual([['Most Damage', 'Total Actions'], []]);
});
