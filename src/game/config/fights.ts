import { faction_wars_settings } from './guild-wars';
import { fullAddress, settings } from './settings';

/** Bosses, fights between players, and battle events. */
export const fights = {
  /** The boss list that opens if the player hasn't looked at any yet. */
  boss_default: 'coop',
  boss_stamina_settings: { normal: { min: 1, max: 4 }, power: { min: 5, max: 20 } },
  pvp_stamina_settings: { normal: { min: 1, max: 10 } },

  battle_arena_settings: { forum_post: settings.battle_arena_post, stamina: { min: 1, max: 10 } },

  faction_wars_settings,
  faction_civil_war_toggle: true,

  battle_royale_config: {
    engine_urls: {
      production: fullAddress(settings.battle_royale.production),
      development_localhost: 'http://localhost:3000',
      development_tesselhub: fullAddress(settings.battle_royale.development),
      /** The developer's computer, seen from an Android emulator. */
      development_android: 'http://10.0.2.2:3000',
    },
    /** In milliseconds. */
    lobby_poll_interval: 5000,
  },
};
