import { arenas } from '../../server/event-battles/arena/arena';
import { goTo } from '../../server/event-battles/clock';
import { now } from '../../server/world/clock';
import { walk } from './road';

walk('through the battle arena', { beginning: { level: 5 } }, async (player) => {
  const { world } = player.server;
  goTo(world, 'join');
  await player.press('#bb_home_battle_arena');
  await player.tap('Join Now');
  await player.press('.ba_join_char');
  await player.press('#battle_arena_join_button');
  await player.tap('Ok, got it');
  await player.press('.war-back');
  arenas(world).current.starts = now();
  await player.press('#bb_home_battle_arena');
  await player.sees('Battle List');
  await player.press('.bb_fw_attack_target');
  await player.sees('Score');
  await player.press('#fw_back_to_list');
  await player.press('#bb_battle_arena_feed');
  await player.sees('Feed');
  await player.press('#battle_arena_feed_header_back');
});
