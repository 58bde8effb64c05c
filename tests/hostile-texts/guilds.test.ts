import { walk } from './road';

walk('through the guilds', {}, async (player) => {
  await player.press('#bb_home_guild');
  await player.sees('Crowfeeders');
  await player.press('#fid_101');
  await player.sees('We feed the crows.');
  await player.tap('Join Guild');
  await player.sees('will think about it.');
  await player.press('.alert-close');

  await player.press('#nav_home');
  await player.press('#bb_home_guild');
  await player.sees('pending request(s)');
  await player.tap('View Guild List');
  await player.press('#faction_join_list #fid_103');
  await player.tap('Join Guild');
  await player.press('.bb_auto_join_faction_confirm');
  await player.sees('has made room for you.');
  await player.press('.alert-close');
  await player.press('.guild-quest .fold');
  await player.sees('Brother Odd');
  await player.press('.fq-view-reward');
  await player.sees('Whoever comes home brings something.');
});
