import type { TrophySlot } from '../achievements/answers';
import type { Envelope } from '../application/answers';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

// --- the player's own profile

/** The answer to `load_profile_view/` for every tab, and to `view_profile/` and `do_char_select/` for the first tab. */
export interface OwnProfileAnswer extends Envelope {
  profile?: OwnProfile;
  /** The places of the trophy case in order. Most empty ones are null. */
  trophy_case?: (TrophySlot | null)[] | null;
  profile_stats_tab?: { show_stats?: unknown; stat_sections?: StatSection[] };
  profile_vanity_tab?: { show_vanity?: unknown; has_new_vanity?: unknown };
}

interface OwnProfile {
  /** Description next to the name, and the age of the account, formatted for display. */
  desc?: string;
  acct_age?: string;
  faction?: { tag?: string } | null;
  /** Number of allies in the player's clan. */
  cnt?: Numeric;
  contracts?: Contracts | null;
}

/** The player's Elite Chieftains, including the free places. */
export interface Contracts {
  /** Number of filled places, and of all places. */
  size?: { filled: Numeric; total: Numeric };
  data?: ContractSlot[];
}

export interface ContractSlot {
  /** Id of the player who has this place. */
  r_id?: Numeric;
  /** Position of the place. Requests to switch it on or off use it. */
  pos?: Numeric;
  src?: string;
  title?: string;
  name?: string;
  /** Purpose of the place, shown while it is free. */
  desc?: string;
  /** Set if the place is taken. `time` is the number of seconds until it is free again. */
  timer?: unknown;
  time?: Numeric;
  ts?: string;
  disabled?: unknown;
  /** Set if the player can switch the place off and on. */
  toggle?: unknown;
}

export interface StatSection {
  key: string;
  title: string;
  sections: {
    subtitle?: string;
    stats: { name: string; value: Numeric }[];
    highlight?: { name: string; value: Numeric };
  }[];
}

export type VanityGroup = 'avatars' | 'badges' | 'borders' | 'overlays';
export type VanityAnswer = OwnProfileAnswer & { battle_pass_enabled?: unknown } & {
  /** Missing if the game doesn't offer this kind of item. */
  [K in VanityGroup]?: VanityItem[];
};

export interface VanityItem {
  id: Numeric;
  /** 3 for a badge, 4 for an avatar. */
  type: Numeric;
  name: string;
  asset?: string;
  /** CSS classes for items without a picture. */
  css?: string;
  is_new?: unknown;
  equipped?: unknown;
  /** Set if the preview shows the player's picture behind the item. */
  show_char_image?: unknown;
}

export interface EquipAnswer extends Envelope {
  /** The items that have changed. */
  updated_items?: VanityItem[];
}

export interface OwnedItems extends Envelope {
  data?: { src?: string; name?: string; count?: Numeric; att?: Numeric; def?: Numeric; land?: unknown }[];
}

interface NameAnswer extends Envelope {
  /** Its presence means that the name isn't allowed. The value is ignored. */
  invalid_name?: unknown;
}

/** The player's record, friends and reward from the sister game. */
export interface SisterGameAnswer extends Envelope {
  stats?: Partial<
    Record<'kills' | 'days_played' | 'jobs' | 'fights_won' | 'bounties' | 'fights_lost' | 'deaths', Numeric>
  >;
  friends?: { list?: SisterGameFriend[] };
  reward?: { list?: SisterGameReward[]; can_collect?: unknown; msg?: string };
}

interface SisterGameFriend {
  u_id: Numeric;
  image?: string;
  name: string;
  /** The friend's name in the sister game. */
  kv_name?: string;
  level?: Numeric;
}

interface SisterGameReward {
  image?: string;
  name: string;
  qty?: Numeric;
  is_item?: unknown;
  atk?: Numeric;
  def?: Numeric;
  points?: Numeric;
}

// --- profiles of other players

export interface ProfileAnswer extends Envelope {
  profile?: PlayerProfile;
}

/** The public profile of a player. */
export interface PlayerProfile {
  u_id?: Numeric;
  name?: string;
  src?: string;
  desc?: string;
  faction?: ProfileGuild | null;
  faction_name?: string;
  flag?: string;
  open?: unknown;
  /** Relation between this player's guild and the viewer's guild, and its name for display. */
  faction_connection?: 'member' | 'enemy' | 'ally';
  faction_connection_lang?: string;
  blacklisted?: unknown;
  blacklisted_lang?: string;
  blacklist_enabled?: unknown;
  /** Set for allies: the profile offers messages, gifts and boosts instead of attacks. */
  hide_action?: unknown;
  faction_civil_war?: unknown;
  can_gift?: unknown;
  attack_action?: { action?: { state: string }[] } | null;
  defend_action?: { action?: { state: string }[] } | null;
  hon_hit_target?: unknown;
  hon_hit_range?: { min: Numeric; max: Numeric };
  stat?: { name: string; val: Numeric }[];
  ach?: { title: string; count: Numeric; total: Numeric }[];
  trophy_case?: (TrophySlot | null)[];
  arm?: { i_data?: { src?: string; name: string; att?: Numeric; def?: Numeric }[] };
  contracts?: Contracts | null;
  /** Set if this player belongs to the viewer's clan. */
  ally?: unknown;
  online?: unknown;
}

interface ProfileGuild {
  faction_id?: Numeric;
  tag?: string;
  flag?: string;
  faction_name?: string;
  /** Set if the guild is looking for members. */
  open?: unknown;
}

declare module '../../framework/names' {
  interface Answers {
    'load_profile_view/profile': OwnProfileAnswer;
    'load_profile_view/vanity': VanityAnswer;
    'load_profile_view/stats': OwnProfileAnswer;
    [path: `view_profile/${string}`]: ProfileAnswer;

    'can_change_name/': Envelope & { cost?: Numeric };
    'change_name/': NameAnswer;
    'load_user_land/': OwnedItems;
    [path: `do_toggle_contract/${string}`]: Envelope & { data?: ContractSlot[] };
    'do_contract_request_help/': Envelope & { response?: RequestResult };
    [path: `equip_vanity_item/${string}`]: EquipAnswer;
    [path: `unequip_vanity_item/${string}`]: EquipAnswer;

    'get_kv_reward_data/': SisterGameAnswer;
    'collect_kv_reward/': Envelope;
    [path: `add_kv_friend/${string}`]: Envelope;

    [path: `invite_user/${string}`]: Envelope;
    [path: `drop_ally/${string}`]: Envelope;
  }
}
