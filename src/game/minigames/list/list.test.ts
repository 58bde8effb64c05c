import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { texts } from '../../../testing/player';
import { minigames } from '../../application/navigation/screens';
import type { MinigameEntry } from '../answers';

const entry = (more: object): MinigameEntry => ({
  id: 71,
  game_type: 'calendar',
  game_name: 'Doors',
  num_shots: 3,
  ...more,
});

test('the rows of the list show only the details that the server has sent', async () => {
  const games = [
    entry({ num_shots: '1234567', status: { shots_title: 'Keys' }, loc_name: 'Harbour', rate: 50, rate_text: 'Half' }),
    entry({ status: [], rewards: [], rate: 50, rate_text: 'Half', access_achv: 'Win a fight first', locked: '1' }),
  ];
  const server = await startGame({ answers: { 'load_minigame_list/all': { minigames: games } } });
  minigames().render();
  await server.idle();
  expect(texts('#minigame_items > li')).toEqual([
    'Harbour: Doors 1,234,567Keys Available Half PLAY GAME!',
    'Doors Win a fight first LOCKED',
  ]);
});
