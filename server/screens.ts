import { answers } from './answers';
import type { World } from './world';

/**
 * Features that the server doesn't play yet: each answer opens its screen, with nothing on it. A feature
 * that arrives takes its lines away from here.
 */
export const screens = answers({
  'load_arming/': () => ({ arm: {} }),
  'load_battle_list/': () => ({ battle: [] }),
  'load_hitlist/': () => ({ battle: [], type: 'hitlist' }),
  load_rivals: () => ({ rivals: [] }),
  'load_bosses_new/:type': () => ({ bosses: [] }),
  'do_load_boss_new/:boss/:owner/:start/': () => ({ boss: {} }),
  'do_load_raid/:raid': () => ({ boss: {} }),
  'load_battle_royale/': () => ({ lobby_view_data: {} }),
  'load_offers_new/': () => ({ offers: [] }),
  'load_inventory_new/': () => ({ inventory: [] }),
  'load_land/': () => ({ land: [] }),
  'load_clan/': () => ({ clan: [] }),
  'load_squad/': () => ({ alliance: [] }),
  'load_social_new/': () => ({ social: [] }),
  'load_profile_view/profile': ({ world, player }) => ({ profile: profile(world, player.id) }),
  'view_profile/:player': ({ world }, id) => ({ profile: profile(world, Number(id)) }),
  'load_achievements/': () => ({ feats: [] }),
  'get_goals_data/': () => ({ rewards: {} }),
  'load_minigame_list/all': () => ({ minigames: [] }),
  'load_lottery_data/': () => ({ lottery_data: {} }),

  'do_help_attack/:friend/:target': () => ({ response: { msg: TOO_LATE } }),
  'do_quest_help/:friend/:quest': () => ({ response: { msg: TOO_LATE } }),
  'do_contract_help_sr/:contract': () => ({ response: { msg: TOO_LATE } }),
  'minigame_help_friend/:friend/:game/:shot': () => ({ msg: TOO_LATE }),
  'do_punch_help/:punch/:friend': () => ({}),
  'do_submit_invite_code/': () => ({ submit_code_response: { txn: false, msg: 'Nobody here gave out this code.' } }),
});

const TOO_LATE = 'Your friend no longer needs help.';

function profile(world: World, id: number): object | undefined {
  const player = world.players.get(id);
  return player && { user_id: player.id, name: player.name, src: player.picture, lvl: player.level };
}
