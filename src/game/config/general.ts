import { settings } from './settings';

/** Switches and numbers that belong to no single feature. */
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

  // Sign-in
  enable_apple_sign_in: true,
  hide_fb_for_tp_users: true,
  /** The number of the game server that a sign-in leads to. */
  server_settings: { facebook: 1, tesselplay: 2 },
  /** An application's secret can't be kept in a client. Only its web pages may be built with one. */
  graph_access_token: settings.facebook.access_token,
  fb_app_invites: { enabled: true, url: settings.facebook_invite_url, picture: null },
  helpshift_categories: { Gameplay: 'Gameplay', Account: 'Account', Purchasing: 'Purchasing' },
  /** Test name to the groups that players are drawn into; without groups there is no test. */
  ab_testing: { login_view: { active_groups: [] as string[] } },

  // Sleep and screens: seconds, pixels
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
