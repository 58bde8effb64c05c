import type { MobileSettings } from '../../src/game/account/settings/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { armedStrength } from '../world/arms';
import type { Player } from '../world/player';
import { emailErrorOf } from './addresses';

const PUSH_GROUPS = [
  { group_name: 'fights', title: 'Fights', desc: 'Another player has attacked you, or put a bounty on you.' },
  { group_name: 'guild', title: 'Guild', desc: 'Your guild is starting a raid.' },
  { group_name: 'refills', title: 'Refills', desc: 'Your Energy is full again.' },
];
const LOADOUTS = ['Loadout A', 'Loadout B', 'Loadout C'];

const preferencesOf = createStore(({ name }: Player) => ({
  firstName: name,
  subscribed: false,
  push: true,
  /** Groups of notifications that the player has turned off. */
  muted: new Set<string>(),
}));

export const settings = answers({
  'get_mobile_settings/': ({ player }) => record(player),

  'save_general_settings/': ({ world, player, text }) => {
    const email = text('email').trim();
    const isNew = email !== player.email;
    const error = isNew && emailErrorOf(email, world, player);
    if (error) return { msg: error };
    preferencesOf(player).firstName = text('first_name').trim();
    player.email = email;
    return { ...record(player), ...(isNew && { email_update: true, msg: 'Your e-mail address is saved.' }) };
  },

  'save_fight_settings/:loadout/:medic': ({ player }, loadout, medic) => {
    if (!LOADOUTS[Number(loadout)]) return { msg: 'You only have three loadouts.' };
    player.loadout = Number(loadout);
    player.medic = medic === '1';
    return record(player);
  },

  'subscribe_email/': ({ world, player, text }) => {
    const email = text('email').trim();
    const error = emailErrorOf(email, world, player);
    if (error) return { result: false, msg: error };
    player.email = email;
    preferencesOf(player).subscribed = true;
    return { result: true, msg: "You're subscribed! We won't write often." };
  },
  'unsubscribe_email/': ({ player }) => {
    preferencesOf(player).subscribed = false;
    return { result: true, msg: "You won't get any more e-mails from us." };
  },
  'delete_email/': ({ player }) => {
    preferencesOf(player).subscribed = false;
    player.email = '';
    return { result: true, msg: 'Your e-mail address has been deleted.' };
  },

  toggle_all_transactional_notification_preference: ({ player }) => {
    const preferences = preferencesOf(player);
    preferences.push = !preferences.push;
    return { enabled: preferences.push };
  },
  toggle_transactional_notification_preference: ({ player, text }) => {
    const { muted } = preferencesOf(player);
    const group_name = text('group');
    const enabled = muted.delete(group_name);
    if (!enabled) muted.add(group_name);
    return { group_name, enabled };
  },
});

function record(player: Player): MobileSettings {
  const { firstName, subscribed, push, muted } = preferencesOf(player);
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
