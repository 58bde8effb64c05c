import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface MobileSettings extends Envelope {
  medic_enabled?: boolean;
  /** The active one is used in fights. */
  user_loadouts?: { name: string; attack: Numeric; defense: Numeric; active?: boolean }[];
  first_name?: string;
  email?: string;
  has_email?: boolean;
  /** To the newsletter. */
  subscribed?: boolean;
  /** The address has just been changed. A `msg` without it is a refusal. */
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

/** What came of it, for the newsletter. */
interface Outcome extends Envelope {
  result: boolean;
}

declare module '../../../framework/names' {
  interface Answers {
    'get_mobile_settings/': MobileSettings;
    'save_general_settings/': MobileSettings;
    [path: `save_fight_settings/${string}`]: MobileSettings;
    'subscribe_email/': Outcome;
    'unsubscribe_email/': Outcome;
    'delete_email/': Outcome;
    toggle_all_transactional_notification_preference: Envelope & { enabled: boolean };
    toggle_transactional_notification_preference: Envelope & { group_name: string; enabled: boolean };
  }
}
