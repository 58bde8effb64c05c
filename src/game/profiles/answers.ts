import type { TrophySlot } from '../achievements/answers';
import type { Envelope } from '../application/answers';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

// --- the player's own profile

/** What `load_profile_view/` answers for every tab, and `view_profile/` and `do_char_select/` for the first. */
export interface OwnProfileAnswer extends Envelope {
  profile?: OwnProfile;
  /** The places in order. Null for an empty one, as a rule. */
  trophy_case?: (TrophySlot | null)[] | null;
  profile_stats_tab?: { show_stats?: unknown; stat_sections?: StatSection[] };
  profile_vanity_tab?: { show_vanity?: unknown; has_new_vanity?: unknown };
}

interface OwnProfile {
  /** A line below the name, and for how long the player has been here. */
  desc?: string;
  acct_age?: string;
  faction?: { tag?: string } | null;
  /** How many are in the player's clan. */
  cnt?: Numeric;
  contracts?: Contracts | null;
}

/** The Elite Chieftains, with the free places. */
export interface Contracts {
  /** Of the places. */
  size?: { filled: Numeric; total: Numeric };
  data?: ContractSlot[];
}

export interface ContractSlot {
  /** Who stands there. */
  r_id?: Numeric;
  /** Where: what the server switches. */
  pos?: Numeric;
  src?: string;
  title?: string;
  name?: string;
  /** What a free place is for. */
  desc?: string;
  /** Somebody stands there, for so many seconds. */
  timer?: unknown;
  time?: Numeric;
  ts?: string;
  disabled?: unknown;
  /** Can be switched off and on. */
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
  /** A kind that is missing isn't offered at all. */
  [K in VanityGroup]?: VanityItem[];
};

export interface VanityItem {
  id: Numeric;
  /** 3 for a badge, 4 for an avatar. */
  type: Numeric;
  name: string;
  asset?: string;
  /** Classes of what has no picture. */
  css?: string;
  is_new?: unknown;
  equipped?: unknown;
  /** The player's own picture lies behind it. */
  show_char_image?: unknown;
}

export interface EquipAnswer extends Envelope {
  /** Whose rows have changed. */
  updated_items?: VanityItem[];
}

export interface OwnedItems extends Envelope {
  data?: { src?: string; name?: string; count?: Numeric; att?: Numeric; def?: Numeric; land?: unknown }[];
}

interface NameAnswer extends Envelope {
  /** There, with any value, for a name that nobody may have. */
  invalid_name?: unknown;
}

/** What the player has brought along from the sister game. */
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
  /** What they are called there. */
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

// --- any player's

export interface ProfileAnswer extends Envelope {
  profile?: PlayerProfile;
}

/** What everybody may know. */
export interface PlayerProfile {
  u_id?: Numeric;
  name?: string;
  src?: string;
  desc?: string;
  faction?: ProfileGuild | null;
  faction_name?: string;
  flag?: string;
  open?: unknown;
  /** What the player's guild is to one's own, and that in words. */
  faction_connection?: 'member' | 'enemy' | 'ally';
  faction_connection_lang?: string;
  blacklisted?: unknown;
  blacklisted_lang?: string;
  blacklist_enabled?: unknown;
  /** Nobody attacks them from here: they get messages, gifts and boosts. */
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
  /** In one's own clan. */
  ally?: unknown;
  online?: unknown;
}

interface ProfileGuild {
  faction_id?: Numeric;
  tag?: string;
  flag?: string;
  faction_name?: string;
  /** Takes in new members. */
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
