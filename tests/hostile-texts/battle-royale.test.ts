import { hurryMatch, startAndAttack } from '../battle-royale-match';
import { walk } from './walk';

walk('battle royale', {}, async (player) => {
  await player.press('#bb_home_battle_royale');
  await player.sees('0 / 12 Players');
  await player.press('#br_view_rewards');
  await player.sees('Loot Chests');
  await player.press('#header_back');
  await player.press('#br_view_event_info');
  await player.sees('Tap a player');
  await player.press('[data-name=rules]');
  await player.sees('Ask Odd');
  await player.press('#header_back');
  await player.press('#br_join_lobby');
  await player.sees('more people join');

  await startAndAttack(player);
  await player.press('#br_game_runaway');
  await player.sees('Runaway from attackers');
  await player.press('#br_slide_up_panel_content');
  hurryMatch(player, 400);
  await player.sees('in this match!');
  await player.tap('Next Match');
  await player.press('#br_view_leaderboard');
  await player.sees('Brother Odd');
  await player.press('#header_back');
  await player.sees('Join Match');
});
