import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface MobileSettings extends Envelope {
  medic_enabled?: boolean;
  /** The player fights with the active loadout. */
  user_loadouts?: { name: string; attack: Numeric; defense: Numeric; active?: boolean }[];
  first_name?: string;
  email?: string;
  has_email?: boolean;
  /** Whether the player gets the newsletter. */
  subscribed?: boolean;
  /** True if the e-mail address was changed. A `msg` without this field is a refusal. */
  email_update?: boolean;
  battle_pass_enabled?: boolean;
  trans_notif_prefs?: PushPreferences;
}

/** Which push messages the player gets. */
export interface PushPreferences {
  trans_master_enabled?: boolean;
  show_trans_master_toggle?: boolean;
  trans_groups?: PushGroup[];
}

interface PushGroup {
  group_name: string;
  title: string;
  desc: string;
  enabled?: boolean;
}

/** The result of a change to the newsletter. */
interface NewsletterResult extends Envelope {
  result: boolean;
}

declare module '../../../framework/names' {
  interface Answers {
    'get_mobile_settings/': MobileSettings;
    'save_general_settings/': MobileSettings;
    [path: `save_fight_settings/${string}`]: MobileSettings;
    'subscribe_email/': NewsletterResult;
    'unsubscribe_email/': NewsletterResult;
    'delete_email/': NewsletterResult;
    toggle_all_transactional_notification_preference: Envelope & { enabled: boolean };
    toggle_transactional_notification_preference: Envelope & { group_name: string; enabled: boolean };
  }
}
