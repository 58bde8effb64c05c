import type { Markup } from '../../../framework/names';
import { player } from '../../application';
import { faceOf } from '../../shell';
import { flagIn, isSameId, listOf, percentOf } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { PlayerProfile } from '../answers';
import { formatStat } from '../format-stat';

/** The actions on a profile. Which of them are offered depends on the relation to the player. */
const HOSTILE_ACTIONS = [
  { action: 'punch', text: 'punch', icon: 'icon-slap' },
  { action: 'bounty', text: 'hitlist', icon: 'icon-bounty' },
  { action: 'defend', text: 'defend', icon: 'icon-shield' },
] as const;
const STRANGER_ACTIONS = [
  { action: 'message', text: 'message', icon: 'icon-chat' },
  { action: 'invite', text: 'add_player', icon: 'icon-friends' },
] as const;
const ALLY_ACTIONS = [
  { action: 'squad-message', text: 'message', icon: 'icon-chat' },
  { action: 'gift', text: 'send_gift', icon: 'icon-gifts' },
  { action: 'boost', text: 'send_boost', icon: 'icon-boosts' },
] as const;

const RELATION_COLOURS: Record<string, string> = { member: 'moss', ally: 'frost', enemy: 'ember' };

/** Longer names don't fit in two lines and get a smaller font size. */
const MAX_SHORT_NAME_LENGTH = 30;

export function profileMarkup(view: ZEPView, profile: PlayerProfile, inline: boolean): Markup {
  const { name, src, contracts, faction_connection = '' } = profile;
  const can = actionsIn(profile);
  const isShunned = flagIn(profile.blacklisted);
  const toolsOf = (tools: readonly { action: string; text: string; icon: string }[]) =>
    tools.map((tool) => ({ ...tool, text: view.getText(`profile_modal.${tool.text}` as 'profile_modal.punch') }));
  const against = toolsOf(HOSTILE_ACTIONS.filter(({ action }) => can.has(action))).map((tool) => ({
    ...tool,
    off: isShunned && tool.action !== 'defend',
  }));
  const isPeaceful = flagIn(profile.hide_action);
  // Players can open their own public profile from message boards and feeds.
  const isOwn = isSameId(profile.u_id, player().get('user_id'));
  const isCivil = flagIn(profile.faction_civil_war);
  const friendly = toolsOf(ALLY_ACTIONS).map((tool) => ({
    ...tool,
    off: tool.action === 'gift' && !flagIn(profile.can_gift),
  }));
  return view.markup('profile_modal_template', ['profile_modal', 'profile'], {
    ...profile,
    ...faceOf({ name, src }),
    long: `${name}`.length > MAX_SHORT_NAME_LENGTH,
    inline,
    sky: view.getImage('other_sky'),
    online: flagIn(profile.online),
    guild: guildIn(profile),
    relation: faction_connection && { colour: RELATION_COLOURS[faction_connection] },
    blacklisted: isShunned,
    attack: !isOwn && !isPeaceful && can.has('attack') && { off: isShunned },
    tools: isOwn
      ? []
      : [
          ...(isPeaceful ? [] : [...against, ...(isCivil ? [] : toolsOf(STRANGER_ACTIONS))]),
          ...(isPeaceful || isCivil ? friendly : []),
        ],
    stat: listOf(profile.stat).map(({ name: title, val }) => ({ name: title, val: formatStat(val) })),
    ach: listOf(profile.ach).map((goal) => ({ ...goal, percent: percentOf(goal.count, goal.total) })),
    trophies: profile.trophy_case && Object.values(profile.trophy_case).map((slot) => slot ?? {}),
    arms: listOf(profile.arm?.i_data),
    chieftains: listOf(contracts?.data).length > 0 && {
      slots: listOf(contracts?.data).map((slot) => ({ name: '', desc: '', ...slot, ...faceOf(slot) })),
    },
    ally: flagIn(profile.ally),
  });
}

/** Returns the player's guild. Some of its fields may only be in the profile itself. */
function guildIn({ faction, flag, faction_name, open }: PlayerProfile): object | undefined {
  if (!faction?.faction_id) return undefined;
  return {
    ...faction,
    flag: faction.flag ?? flag,
    faction_name: faction.faction_name ?? faction_name ?? faction.tag,
    open: flagIn(faction.open ?? open),
  };
}

/** Returns the actions that the server offers. "defend" stands for all kinds of defence, which share a panel. */
function actionsIn({ attack_action, defend_action }: PlayerProfile): Set<string> {
  const defences = listOf(defend_action?.action);
  const states = [...listOf(attack_action?.action), ...defences].map(({ state }) => state);
  return new Set([...states, ...(defences.length ? ['defend'] : [])]);
}
