import { walk } from './walk';

// The sister game only appears in profiles from this level on.
walk('the profiles', { beginning: { level: 50, lootChests: 1 } }, async (player) => {
  // Close the card that suggests a guild.
  await player.press('.alert-close');
  await player.press('.user-skill-action');
  await player.press('#card_container .button');
  await player.checkLayout();
  await player.press('[data-category="friends"]');
  await player.checkLayout();
  await player.press('.alert-close');
  await player.checkLayout();
  await player.press('.bb_toggle_contract_status');
  await player.checkLayout();
  await player.press('#bb_view_profile');
  await player.find('#profile_modal_content').waitFor();
  await player.checkLayout();
  await player.press('#profile-drop-action');
  await player.checkLayout();
  await player.press('#bb_close_response_panel');
  await player.press('.alert-close');

  for (const tab of ['stats', 'vanity']) {
    await player.press(`[data-tab="${tab}"]`);
    await player.checkLayout();
  }
  await player.press('[data-tab="profile"]');
  await player.press('[data-type="weapon"]');
  await player.checkLayout();
  await player.press('.modal_close_button');
  await player.press('#bb_profile_achievements');
  await player.press('#filter_header');
  await player.press('[data-key="player"]');
  await player.checkLayout();
  await player.press('#header_back');
  await player.press('.trophy-case-item-container');
  await player.press('#filter_header');
  await player.press('[data-key="player"]');
  await player.press('.bb-trophy-case-equip:not(.disabled)');
  await player.checkLayout();
});

walk('the goals and leaderboards', { beginning: { level: 5, lootChests: 1 } }, async (player) => {
  await player.press('.bb_daily_reward_icon');
  await player.find('#goals_content').waitFor();
  await player.checkLayout();
  await player.press('#gp_goal');
  await player.checkLayout();
  await player.press('.alert-close');

  await player.press('#nav_more');
  await player.press('#menu_leaderboard');
  for (const board of ['friends', 'faction', 'memorial', 'world']) {
    await player.press(`#toggle_${board}`);
    await player.checkLayout();
  }
  await player.press('#filter_header');
  await player.press('[data-key="bounty"]');
  await player.press('[data-sort="hitlist_wins"]');
  await player.press('#load-more-btn');
  await player.checkLayout();
});
