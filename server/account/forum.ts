import type { ForumAccount } from '../../src/game/account/forum/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { addToRecord, type Player } from '../world/player';

const forum = createStore((_player: Player): { account?: ForumAccount } => ({}));

addToRecord(() => ({ show_discourse: true }));

export const forums = answers({
  get_discourse_account: ({ player }) => {
    const { account } = forum(player);
    return { discourse_account: account ? { data: account } : false };
  },
  'create_discourse_account/:name/:email/:username': ({ world, player }, name, email, username) => {
    const refuse = (message: string) => ({ result: { account_successfully_created: false, message } });
    if (forum(player).account) return refuse('You already have a forum account.');
    const taken = [...world.players.values()].some(
      (other) =>
        (forum(other).account?.username ?? other.name).toLowerCase() === username.trim().toLowerCase() &&
        other !== player,
    );
    if (taken) return refuse(`The name ${username} is already taken.`);
    forum(player).account = { name, email, username };
    return { result: { account_successfully_created: true } };
  },
  'send_discourse_password_reset_email/:username': () => ({
    result: { password_reset_sent: false, message: 'This server sends no e-mails.' },
  }),
});
