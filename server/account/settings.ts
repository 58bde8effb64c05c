import type { MobileSettings } from '../../src/game/account/settings/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { armedStrength } from '../world/arms';
import type { Player } from '../world/player';
import { faultOf } from './addresses';

const PUSH_GROUPS = [
  { group_name: 'fights', title: 'Fights', desc: 'Somebody has attacked you, or put a price on your head.' },
  { group_name: 'guild', title: 'Guild', desc: 'A raid begins, and they are waiting for you.' },
  { group_name: 'refills', title: 'Refills', desc: 'Your energy is back, and so are you.' },
];
const LOADOUTS = ['Loadout A', 'Loadout B', 'Loadout C'];

const wishes = createStore(({ name }: Player) => ({
  firstName: name,
  subscribed: false,
  push: true,
  /** Those that the player doesn't want. */
  muted: new Set<string>(),
}));

export const settings = answers({
  'get_mobile_settings/': ({ player }) => record(player),

  'save_general_settings/': ({ world, player, text }) => {
    const email = text('email').trim();
    const isNew = email !== player.email;
    const fault = isNew && faultOf(email, world, player);
    if (fault) return { msg: fault };
    wishes(player).firstName = text('first_name').trim();
    player.email = email;
    return { ...record(player), ...(isNew && { email_update: true, msg: 'Your e-mail address is saved.' }) };
  },

  'save_fight_settings/:loadout/:medic': ({ player }, loadout, medic) => {
    if (!LOADOUTS[Number(loadout)]) return { msg: 'There is no such loadout.' };
    player.loadout = Number(loadout);
    player.medic = medic === '1';
    return record(player);
  },

  'subscribe_email/': ({ world, player, text }) => {
    const email = text('email').trim();
    const fault = faultOf(email, world, player);
    if (fault) return { result: false, msg: fault };
    player.email = email;
    wishes(player).subscribed = true;
    return { result: true, msg: 'You will hear from us. Not often.' };
  },
  'unsubscribe_email/': ({ player }) => {
    wishes(player).subscribed = false;
    return { result: true, msg: 'You will hear no more of us.' };
  },
  'delete_email/': ({ player }) => {
    wishes(player).subscribed = false;
    player.email = '';
    return { result: true, msg: 'Your e-mail address is deleted.' };
  },

  toggle_all_transactional_notification_preference: ({ player }) => {
    const wish = wishes(player);
    wish.push = !wish.push;
    return { enabled: wish.push };
  },
  toggle_transactional_notification_preference: ({ player, text }) => {
    const { muted } = wishes(player);
    const group_name = text('group');
    const enabled = muted.delete(group_name);
    if (!enabled) muted.add(group_name);
    return { group_name, enabled };
  },
});

function record(player: Player): MobileSettings {
  const { firstName, subscribed, push, muted } = wishes(player);
  const { email, loadout, medic } = player;
  return {
    medic_enabled: medic,
    user_loadouts: LOADOUTS.map((name, index) => {
      const { attack, defence } = armedStrength(player, index);
      const strength = { attack: player.attack + attack, defense: player.defence + defence };
      return { name, ...strength, active: index === loadout };
    }),
    first_name: firstName,
    email,
    has_email: email !== '',
    subscribed,
    battle_pass_enabled: true,
    trans_notif_prefs: {
      trans_master_enabled: push,
      show_trans_master_toggle: true,
      trans_groups: PUSH_GROUPS.map((group) => ({ ...group, enabled: !muted.has(group.group_name) })),
    },
  };
}
