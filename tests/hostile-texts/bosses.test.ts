import { walk } from './walk';

walk('the battle against a boss and its panels', {}, async (player) => {
  await player.press('#bb_home_bosses');
  await player.press('.bb_start_boss');
  await player.tap('Select');
  await player.press('.bb_boss_attack');
  await player.sees('health dmg!');
  await player.press('#boss_response_results');

  await player.tap('Activity');
  await player.page.getByPlaceholder('Say something').fill('Aim for the teeth!');
  await player.tap('Send');
  await player.sees('Aim for the teeth!');
  for (const [tab, content] of [
    ['Feed', 'Aim for the teeth!'],
    ['Summary', 'has dealt'],
    ['Info', 'Damage Dealt'],
    ['Rewards', 'Kill Reward'],
  ] as const) {
    await player.tap(tab);
    await player.sees(content);
  }
  await player.press('#header_back');
  await player.tap('Leaders');
  await player.sees('Total Actions');
  await player.press('#header_back');
  await player.tap('Share');
  await player.tap('Share Settings');
  await player.sees('Set Helper Max Dmg');
});
