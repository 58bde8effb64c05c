import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../../testing/game';
import { tap, text, texts } from '../../../../testing/player';
import type { GameServer, Replies } from '../../../../testing/server';
import { Router } from '../../../application';
import type { RaidGamesData } from './answers';
import { visibleCheckpoints } from './teams';

const way = (reached: number, all: number) =>
  Array.from({ length: all }, (_, index) => ({ req: index + 1, percent_complete: 0, is_complete: index < reached }));

test.each([
  [5, 10, '3 4 5 6 7 (8)'],
  [7, 7, '2 3 4 5 6 7'],
  [0, 9, '1 2 3 4 5 (6)'],
  [2, 4, '1 2 3 4'],
])('with %i of %i checkpoints reached, the progress bar shows %s', (reached, all, shown) => {
  const steps = visibleCheckpoints(way(reached, all)).map((step) =>
    step.show_blank_checkpoint ? step.req : `(${step.req})`,
  );
  expect(steps.join(' ')).toBe(shown);
});

const TEAMS = [
  { id: 0, name: 'Tide', checkpoints: way(1, 3) },
  { id: 1, name: 'Sails', is_joinable: false },
  { id: 2, name: 'Moss' },
];
const CHOICE: RaidGamesData = { is_prereg: true, team_data: TEAMS, max_switches: 1 };
const joined = (team_id: number): RaidGamesData => ({
  ...CHOICE,
  user_data: { has_joined_team: true, can_switch_team: true, team_id, team_switches_left: 1 },
});

let server: GameServer;
async function open(raid_games: RaidGamesData, answers: Replies = {}): Promise<void> {
  server = await startGame({ answers });
  Router.redirect({ bosses: [], init_type: 'raid', raid_games });
  await server.idle();
}
const chosen = () => texts('.raid-games-team-panel.chosen h3');

test('a player can join a team with id 0, and stays in it if a switch is refused', async () => {
  await open(CHOICE, { 'raid_games_join_team/0': { result: 1, raid_games: joined(0) } });
  $('[data-team_id="1"]').trigger('click');
  expect(chosen()).toEqual([]);
  await tap('[data-team_id="0"]');
  await tap('#raid_games_join_team_button');
  expect([chosen(), $('.raid-games-team-panel.disabled').length]).toEqual([['Tide'], 3]);

  server.answers['raid_games_join_team/2'] = { msg: 'No bench left.', raid_games: joined(0) };
  await tap('#raid_games_switch_team_button');
  expect(texts('.raid-games-team-panel.disabled h3')).toEqual(['Sails']);
  await tap('[data-team_id="2"]');
  await tap('#raid_games_join_team_button');
  expect(text('#attribute_response_panel_contents')).toContain('No bench left.');
});

test('during the event the team is changed on a card, and the list behind it is updated', async () => {
  const race = { ...joined(0), is_prereg: false, is_main_event: true };
  const next = { ...joined(2), is_prereg: false, is_main_event: true };
  await open(race, { get_raid_games: race, 'raid_games_join_team/2': { result: true, raid_games: next } });
  await tap('#raid_games_switch_team_modal_button');
  await tap('[data-team_id="2"]');
  await tap('#raid_games_join_team_button');
  expect([chosen(), text('.raid-team:first')]).toEqual([['Moss'], expect.stringContaining('Moss (Your Team)')]);
});
