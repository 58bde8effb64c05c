import { walk } from './walk';

walk('the clan', {}, async (player) => {
  const { page } = player;
  await player.press('#nav_clan');
  await player.checkLayout();
  await player.press('.hired_tip');
  await player.press('#generals_tip_contents > #fp_tutorial_modal_container');
  await player.press('.bb_buy_generals');
  await player.checkLayout();
  await player.press('#inline_card_container .alert-close');
  await player.press('#bb_clan_share_code');
  await player.checkLayout();
  await player.press('.bb_close_inline_card_no_redir');
  await player.press('#bb_clan_input_code');
  await page.locator('#invite_code').fill('ODIN');
  await player.press('#bb_submit_invite_code');
  await player.checkLayout();
  await player.press('.bb_close_inline_card_no_redir');
  await player.press('.bb_hire_ally');
  await player.checkLayout();

  await player.press('.show-captains');
  await player.press('#bb_add_to_inner_circle');
  await player.checkLayout();
  await player.press('.bb_faction_add_cover');
  await player.press('.bb_send_boost');
  await player.checkLayout();
  await player.press('.show-referrals');
  await player.checkLayout();
});
