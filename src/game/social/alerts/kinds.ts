import type { CountName } from '../../application/answers';

/** Ways on from the alerts. */
const WAYS = {
  friends: { id: 'alert_invite_friends', icon: 'clan', text: 'game_alert.grow' },
  gifts: { id: 'alert_send_gifts', icon: 'gifts', text: 'game_alert.gifts' },
  boosts: { id: 'alert_send_boosts', icon: 'boosts', text: 'game_alert.boosts' },
  captains: { id: 'alert_view_captains', icon: 'crown', text: 'game_alert.captains' },
} as const;
const { friends, gifts, boosts, captains } = WAYS;

/** What stands in place of an empty list leads to who could do something for the player. */
const GROW = { icon: 'clan', text: 'game_alert.grow', tap: 'bb_invite_friends bb_my_clan' } as const;
const SEND = { icon: 'energy', text: 'game_alert.send_boosts', tap: 'bb_spawn_boost' } as const;

interface Look {
  count?: CountName;
  /** As the server hears of it. */
  screen: string;
  ways: (typeof WAYS)[keyof typeof WAYS][];
  /** Why the player should take one of them. */
  note?: 'game_alert.invites_note' | 'game_alert.earnings_note' | 'game_alert.boosts_note';
  none: (typeof GROW | typeof SEND) & { note: `game_alert.no_${'all' | 'invites' | 'earnings' | 'boosts'}` };
}

/** What the player can look at: all alerts, or those of a type. */
export const KINDS = {
  all: { screen: 'alerts_all', ways: [friends, gifts, boosts], none: { ...GROW, note: 'game_alert.no_all' } },
  invite: {
    count: 'invite_count',
    screen: 'alerts_invites',
    ways: [friends],
    note: 'game_alert.invites_note',
    none: { ...GROW, note: 'game_alert.no_invites' },
  },
  earnings: {
    count: 'earn_count',
    screen: 'alerts_earnings',
    ways: [captains],
    note: 'game_alert.earnings_note',
    none: { ...GROW, note: 'game_alert.no_earnings' },
  },
  boost: {
    count: 'boost_count',
    screen: 'alerts_boosts',
    ways: [boosts],
    note: 'game_alert.boosts_note',
    none: { ...SEND, note: 'game_alert.no_boosts' },
  },
} satisfies Record<string, Look>;
export type Kind = keyof typeof KINDS;

export const lookOf = (kind: Kind): Look => KINDS[kind];
