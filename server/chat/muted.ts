import { answers } from '../answers';

export const muted = answers({
  'load_muted_players/': ({ world, text }) => {
    const ids = text('ids').split(',');
    const players = [...world.players.values()].filter(({ id }) => ids.includes(String(id)));
    return { p_info: players.map(({ id, name, picture }) => ({ profile: { u_id: id, name, src: picture } })) };
  },
});
