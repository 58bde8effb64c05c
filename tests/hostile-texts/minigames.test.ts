import { walk } from './walk';

walk('the calendar of doors', { beginning: { level: 3 } }, async (player) => {
  await player.tap('Collect Rewards');
  await player.tap('Continue');
  await player.press('#bb_home_minigame');
  await player.sees('Keys Available');
  await player.press('.minigame-play');
  await player.sees('Open each door with a key');
  await player.press('.show-rewards');
  await player.sees('Raven Feather');
  await player.press('.bb_close_modal');
  await player.press('#target_area_5');
  await player.sees('You won a payout!');
  await player.press('#bb_minigame_store');
  await player.sees('Buy for');
  await player.press('.bb_close_panel');
  await player.press('#minigame_share');
  await player.sees('friends helping');
  await player.press('.bb_close_panel');
  await player.press('#bb_minigame_feed');
  await player.sees('A Draught');
  await player.press('#minigame_header_back');
  await player.press('#minigame_header_back');
  await player.sees('Keys Available');
});

walk('the card game', { beginning: { level: 3 } }, async (player) => {
  await player.tap('Collect Rewards');
  await player.tap('Continue');
  await player.press('#bb_home_minigame');
  await player.press('li:has(.icon-chip) .minigame-play');
  await player.sees('The dealer shows a card.');
  await player.press('.show-rewards');
  await player.sees('Silver Arm Ring');
  await player.press('.bb_close_modal');
  await player.sees('Current Achievement');
  await player.press('#bb_highroller_wager_button');
  await player.sees('Change your Wager');
  await player.press('#bb_wager_accept_button');
  await player.press('#highroller_deal_card_button');
  await player.press('#highroller_high_card_button');
  await player.sees('Your Card Was');
  await player.press('#minigame_header_back');
  await player.sees('Chips Available');
});

walk('the shooting game', { beginning: { level: 3 } }, async (player) => {
  await player.tap('Collect Rewards');
  await player.tap('Continue');
  await player.press('#bb_home_minigame');
  await player.press('li:has(.icon-arrow) .minigame-play');
  await player.sees('Crows Remaining:');
  await player.press('.minigame-start-button-action');
  await player.sees('They are in no hurry.');
  await player.press('#minigame-shoot-button');
  await player.sees('The first crow drops a purse.');
  await player.press('.response-container .response-close');
  await player.press('.minigame-store-action');
  await player.press('.buy-shots-action');
  await player.sees('You bought 1 Arrow.');
  await player.press('.bb_close_mini_game_modal');
  for (const [tool, words] of Object.entries({
    'how-top-play': 'Two of three arrows hit.',
    payout: 'Rune Stone',
    feed: 'drops a purse.',
  })) {
    await player.press(`.minigame-${tool}-action`);
    await player.sees(words);
    await player.press('.bb_close_mini_game_modal');
  }
  await player.press('.minigame-help-action');
  await player.sees('Your allies are on their way!');
  for (let shots = 0; shots < 4; shots++) await player.press('#minigame-shoot-button');
  await player.sees('The last crow drops everything it has!');
});
