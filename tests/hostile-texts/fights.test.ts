import { walk } from './walk';

walk('fights, daily quests and the battle pass', {}, async (player) => {
  await player.sees('Currently in:');

  await player.press('#home_battles_wrapper');
  await player.sees('Little Bjarke');
  await player.press('.attack-user-action');
  await player.sees('Your Attack Strength was');
  await player.press('#bb_expand_fight_results');
  await player.sees('Armed Weapons');
  await player.press('.gains');
  await player.sees('Clan Help');

  await player.press('#bb_fight_back_to_list');
  await player.press('#nav_shop');
  await player.tap('Loot');
  await player.press('.show-daily-goals');
  await player.sees('Three Broken Noses');
  await player.press('.dq-quest-item-img-wrapper');
  await player.sees('Quest Reward!');
  await player.tap('Ok, got it');

  await player.tap('Home');
  await player.press('#bb_home_battle_pass');
  await player.sees('XP BP');
  await player.press('.bp-reward-info');
  await player.sees('This is added to what you have');
  await player.tap('Continue');
  await player.press('.bp-header-desc');
  await player.sees('Keep busy');
  await player.tap('Continue');
  await player.tap('Challenges');
  await player.sees('Challenges Help');
});
