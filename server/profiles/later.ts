import { answers } from '../answers';
import type { World } from '../world';

export const later = answers({
  'load_profile_view/profile': ({ world, player }) => ({ profile: profile(world, player.id) }),
  'view_profile/:player': ({ world }, id) => ({ profile: profile(world, Number(id)) }),
  'load_achievements/': () => ({ feats: [] }),
  'get_goals_data/': () => ({ rewards: {} }),
  'do_contract_help_sr/:contract': () => ({ response: { msg: 'Your friend no longer needs help.' } }),
  'do_contract_request_help/': () => ({ response: { txn: false, msg: 'You have no contract to be helped with.' } }),
});

function profile(world: World, id: number): object | undefined {
  const player = world.players.get(id);
  return player && { user_id: player.id, name: player.name, src: player.picture, lvl: player.level };
}
