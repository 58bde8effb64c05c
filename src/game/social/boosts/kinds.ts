import { OrrinMobile } from '../../application';
import type { Numeric } from '../../views/server-values';

/** What each kind is called in the answers, and where it can be asked for or offered. */
export const KINDS = {
  energy: {
    tint: 'frost',
    picture: 'energy',
    list: 'energy_boosts',
    left: 'energy_to',
    is_used: 'has_energy_to',
    may: 'request_en',
    button: 'bb_request_energy',
  },
  stamina: {
    tint: 'moss',
    picture: 'stamina',
    list: 'stamina_boosts',
    left: 'stamina_to',
    is_used: 'has_stamina_to',
    may: 'request_st',
    button: 'bb_request_stamina',
  },
  attack: {
    tint: 'ember',
    picture: 'boost_icon_lg',
    list: 'attack_boosts',
    left: 'vaccine_time_left',
    is_used: 'has_active_attack_boost',
    may: 'send_atk',
    button: 'bb_send_attacks',
  },
} as const;

export type BoostKind = keyof typeof KINDS;
export const BOOST_KINDS = Object.keys(KINDS) as BoostKind[];
/** Those that go to players one by one. */
export type Refill = Exclude<BoostKind, 'attack'>;

/** The server's number for it. */
export const typeOf = (kind: Refill): Numeric => OrrinMobile.framework.config('boosts_settings')[`${kind}_type`];
