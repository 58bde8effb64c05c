export const sounds = {
  sounds_enabled: true,
  /** Files in the app's package, in loading order. */
  sounds: {
    bg_music: 'sounds/bg_music.mp3',
    bg_atmosphere: 'sounds/bg_atmosphere.mp3',
    view_battle_list: 'sounds/view_battle_list.mp3',
    battle_loss: 'sounds/battle_loss.mp3',
    battle_win: 'sounds/battle_win.mp3',
    view_quest_list: 'sounds/view_adventure_list.mp3',
    quest_success: 'sounds/adventure_success.mp3',
    general_success: 'sounds/general_success.mp3',
    general_failure: 'sounds/general_failure.mp3',
    achievement: 'sounds/achievement.mp3',
    attribute_refill: 'sounds/attribute_refill.mp3',
    level_up: 'sounds/level_up.mp3',
    button_close_back: 'sounds/button_close_back.mp3',
    button_locked: 'sounds/button_locked.mp3',
    button_main_menu: 'sounds/button_main_menu.mp3',
    button_regular: 'sounds/button_regular.mp3',
    button_skills: 'sounds/button_skills.mp3',
  },
  /** Sounds that can play while another one is playing. */
  sound_overlap_whitelist: [
    'sounds/bg_music.mp3',
    'sounds/button_close_back.mp3',
    'sounds/button_locked.mp3',
    'sounds/button_main_menu.mp3',
    'sounds/button_regular.mp3',
    'sounds/button_skills.mp3',
    'sounds/bg_atmosphere.mp3',
  ],
};
