import { settings } from './settings';

/** General settings that don't belong to a feature. */
export const general = {
  display_name: 'Skarnvald',
  desktop_game_slug: 'skarnvald',
  do_ticker: true,
  mg_enabled: true,
  raids_enabled: true,
  loot_enabled: true,
  beta_enabled: false,
  app_icon: 'default',
  tutorial_vids_enabled: false,
  url_scheme_suffix: 'skarnvaldapp',

  // --- sign-in
  enable_apple_sign_in: true,
  hide_fb_for_tp_users: true,
  /** Number of the game server for each kind of sign-in. */
  server_settings: { facebook: 1, tesselplay: 2 },
  /** Secret of the application. Only web pages may be built with it, because an app can't keep it secret. */
  graph_access_token: settings.facebook.access_token,
  fb_app_invites: { enabled: true, url: settings.facebook_invite_url, picture: null },
  helpshift_categories: { Gameplay: 'Gameplay', Account: 'Account', Purchasing: 'Purchasing' },
  /** A/B tests, each with the groups that players are assigned to. A test without groups is off. */
  ab_testing: { login_view: { active_groups: [] as string[] } },

  // --- sessions (in seconds) and screens (in pixels)
  session_settings: { rating_prompt: 3, session_delay: 1800, reboot_interval: 18000 },
  screen_settings: {
    thresholds: { width: 320, height: 480 },
    small_screens: ['iPhone3,1', 'iPhone3,2', 'iPhone3,3', 'iPhone4,1'],
  },
  max_app_install_tries: 3,
  app_install_prompt_interval: 259200,
  default_game_settings: { audio: { music: true, snd_fx: true, snd_fx_volume: 0.5, music_volume: 0.5 } },
  modal_settings: { skill_el_height: 60, skill_container_height: 212 },
};
