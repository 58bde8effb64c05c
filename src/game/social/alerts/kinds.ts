import type { CountName } from '../../application/answers';

/** Links to other screens, above the alerts. */
const LINKS = {
  friends: { id: 'alert_invite_friends', icon: 'clan', text: 'game_alert.grow' },
  gifts: { id: 'alert_send_gifts', icon: 'gifts', text: 'game_alert.gifts' },
  boosts: { id: 'alert_send_boosts', icon: 'boosts', text: 'game_alert.boosts' },
  captains: { id: 'alert_view_captains', icon: 'crown', text: 'game_alert.captains' },
} as const;
const { friends, gifts, boosts, captains } = LINKS;

// Buttons in place of an empty list.
const GROW_CLAN = { icon: 'clan', text: 'game_alert.grow', tap: 'bb_invite_friends bb_my_clan' } as const;
const SEND_BOOSTS = { icon: 'energy', text: 'game_alert.send_boosts', tap: 'bb_spawn_boost' } as const;

interface KindDetails {
  count?: CountName;
  /** Name of the screen in the analytics. */
  screen: string;
  links: (typeof LINKS)[keyof typeof LINKS][];
  /** Explains the links. */
  note?: 'game_alert.invites_note' | 'game_alert.earnings_note' | 'game_alert.boosts_note';
  empty: (typeof GROW_CLAN | typeof SEND_BOOSTS) & {
    note: `game_alert.no_${'all' | 'invites' | 'earnings' | 'boosts'}`;
  };
}

/** The choices of the filter: all alerts, or those of one type. */
export const KINDS = {
  all: { screen: 'alerts_all', links: [friends, gifts, boosts], empty: { ...GROW_CLAN, note: 'game_alert.no_all' } },
  invite: {
    count: 'invite_count',
    screen: 'alerts_invites',
    links: [friends],
    note: 'game_alert.invites_note',
    empty: { ...GROW_CLAN, note: 'game_alert.no_invites' },
  },
  earnings: {
    count: 'earn_count',
    screen: 'alerts_earnings',
    links: [captains],
    note: 'game_alert.earnings_note',
    empty: { ...GROW_CLAN, note: 'game_alert.no_earnings' },
  },
  boost: {
    count: 'boost_count',
    screen: 'alerts_boosts',
    links: [boosts],
    note: 'game_alert.boosts_note',
    empty: { ...SEND_BOOSTS, note: 'game_alert.no_boosts' },
  },
} satisfies Record<string, KindDetails>;
export type Kind = keyof typeof KINDS;

export const detailsOf = (kind: Kind): KindDetails => KINDS[kind];
