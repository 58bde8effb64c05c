/*
 * Turns an event from the server into the template and values of a notice at the top of the
 * screen. The numeric type is looked up in the config to find its name, and the name selects an
 * entry of NOTICES, which holds the flag that disables it, the template and a function for the
 * values. That function runs last, once the screen, the data and the flag have been checked.
 */
import type { notices } from '../../config/notices';
import { ZEPLanguage } from '../../plugins';
import { numberIn } from '../../views/server-values';
import type { TopEvent } from '../answers';
import { plainTextOf } from '../formatting/plain-text';
import { OrrinMobile } from '../orrin';

/** A notice at the top of the screen. It is only shown if both fields are set. */
export interface TopNotifPayload {
  template_name?: NoticeTemplate;
  template_vars?: object;
}

type NoticeTemplate =
  | 'pvp_top_notif_template'
  | 'battle_pass_top_notif_tier_unlocked_template'
  | 'battle_pass_top_notif_challenge_completed_template'
  | 'faction_raid_top_notif_template'
  | 'faction_quest_top_notif_template'
  | 'battle_royale_top_notif_template';

/**
 * Adds the channel top_notif to the framework's event types, so that the compiler checks the
 * payload of these three events.
 */
declare module '../../../framework/events' {
  interface TopNotifEvents {
    add_to_queue: TopNotifPayload;
    add_to_queue_if_empty: TopNotifPayload;
    prepend_notif_to_queue: TopNotifPayload;
  }
  interface EventChannels {
    top_notif: TopNotifEvents;
  }
}

/**
 * Returns the notice for an event. It is empty if the player has disabled such notices or is on the screen that shows
 * the event.
 */
export function buildTopNotifPayload(event: TopEvent): TopNotifPayload {
  const { framework } = OrrinMobile;
  // The code can arrive as text, but the config holds numbers and is compared with ===, so '2' has
  // to become 2 first.
  const type = numberIn(event.event_type_code);
  const types = framework.config('top_notification_types');
  // The config maps names to numbers, so this searches backwards: 2 leads to attack_won and 3 to
  // attack_lost.
  const kind = (Object.keys(types) as Kind[]).find((name) => types[name] === type);
  const blocked = framework.config('top_notification_blocked_contexts')[type];
  // A type without a list of blocked screens is allowed on all of them. The check for `kind` also
  // has to come before NOTICES is read with it.
  if (!kind || blocked?.includes(OrrinMobile.getCurrentContext())) return {};
  const { switched_off_by, template_name, vars } = NOTICES[kind];
  // The vars functions read event_data_array without checking it, so an event without data must
  // stop here.
  if (!event.event_data_array || framework.isFlagSet(switched_off_by)) return {};
  return { template_name, template_vars: vars(event) };
}

/**
 * Taken from the config, so a name added there doesn't compile until NOTICES has an entry for it.
 */
type Kind = keyof typeof notices.top_notification_types;

interface Notice {
  switched_off_by: string;
  template_name: NoticeTemplate;
  vars(event: TopEvent): object;
}

const fight = (won: boolean): Notice => ({
  switched_off_by: 'fight_alert_disabled',
  template_name: 'pvp_top_notif_template',
  // The texts are fetched when a notice is built, not when the module loads. A value that the
  // event lacks stays undefined.
  vars: ({ event_data_array: values }) => ({
    pvp: true,
    opponent_name: values['%opponent_alias%'],
    opponent_user_id: values['%opponent_user_id%'],
    fight_result: ZEPLanguage.fetch(won ? 'fight_response.won' : 'fight_response.lost'),
    money_result: ZEPLanguage.fetch(won ? 'fight_response.gaining' : 'fight_response.losing'),
    cash: plainTextOf(values['%cash%']),
    xp: values['%experience%'],
    damage_dealt: values['%dmg_dealt%'],
    damage_taken: values['%dmg_taken%'],
  }),
});

const tier = (premium: boolean): Notice => ({
  switched_off_by: 'bp_alert_disabled',
  template_name: 'battle_pass_top_notif_tier_unlocked_template',
  // The result holds the texts under game_lang, next to `premium` and `tier`.
  vars: ({ event_data_array: values }) =>
    ZEPLanguage.extend('battle_pass_top_notif_tier_unlocked', { premium, tier: values['%tier_id%'] }),
});

/**
 * Shares its flag with `tier`, so one setting turns off all four battle pass notices.
 */
const challenge = (premium: boolean): Notice => ({
  switched_off_by: 'bp_alert_disabled',
  template_name: 'battle_pass_top_notif_challenge_completed_template',
  vars: ({ event_data_array: values }) =>
    ZEPLanguage.extend('battle_pass_top_notif_challenge_completed', { premium, challenge: values['%challenge%'] }),
});

const raid: Notice = {
  switched_off_by: 'faction_event_alert_disabled',
  template_name: 'faction_raid_top_notif_template',
  vars: ({ event_data_array: values }) => ({ text: plainTextOf(values['%message%']) }),
};

/**
 * Calls the builders while the module loads, so it has to stay below them.
 */
const NOTICES: Record<Kind, Notice> = {
  attack_won: fight(true),
  attack_lost: fight(false),
  battle_pass_regular_tier: tier(false),
  battle_pass_premium_tier: tier(true),
  battle_pass_regular_challenge_completed: challenge(false),
  battle_pass_premium_challenge_completed: challenge(true),
  faction_raid_notification: raid,
};
