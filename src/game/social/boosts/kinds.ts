import { OrrinMobile } from '../../application';
import type { Numeric } from '../../views/server-values';

/** For each kind of boost: its look, the fields of the answers that describe it, and the class of its button. */
export const KINDS = {
  energy: {
    tint: 'frost',
    picture: 'energy',
    list: 'energy_boosts',
    cooldown: 'energy_to',
    is_used: 'has_energy_to',
    allowed: 'request_en',
    button: 'bb_request_energy',
  },
  stamina: {
    tint: 'moss',
    picture: 'stamina',
    list: 'stamina_boosts',
    cooldown: 'stamina_to',
    is_used: 'has_stamina_to',
    allowed: 'request_st',
    button: 'bb_request_stamina',
  },
  attack: {
    tint: 'ember',
    picture: 'boost_icon_lg',
    list: 'attack_boosts',
    cooldown: 'vaccine_time_left',
    is_used: 'has_active_attack_boost',
    allowed: 'send_atk',
    button: 'bb_send_attacks',
  },
} as const;

export type BoostKind = keyof typeof KINDS;
export const BOOST_KINDS = Object.keys(KINDS) as BoostKind[];
/** The kinds that are sent to single players and refill a value. */
export type Refill = Exclude<BoostKind, 'attack'>;

/** Returns the server's number for this kind. */
export const typeOf = (kind: Refill): Numeric => OrrinMobile.framework.config('boosts_settings')[`${kind}_type`];
