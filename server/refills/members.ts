import { answers } from '../answers';

export const members = answers({
  'load_user_data/:player': ({ world }, id) => {
    const member = world.players.get(Number(id));
    return member ? { user: { u_id: member.id, name: member.name, src: member.picture, lvl: member.level } } : {};
  },
});
