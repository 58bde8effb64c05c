interface LocalReminder {
  id: number;
  /** Seconds until it appears. */
  interval: number;
  title?: string;
  message?: string;
  data?: { redirect: string };
}

const reminder = (name: string, id: number, interval: number, message: string): LocalReminder => ({
  id,
  interval,
  message,
  data: { redirect: `home?t_1=local&t_2=${name}` },
});
const local_notifications: Record<string, LocalReminder> = {
  choose_character: reminder('choose_character', 0, 900, 'Choose your Captain and prepare for adventure!'),
  do_adventure: reminder('do_adventure', 1, 900, 'Use your Energy in adventures for XP and Gold!'),
  do_battle: reminder('do_battle', 2, 900, 'Use your Stamina in battles for XP and Gold!'),
  buy_land: reminder('buy_land', 3, 900, 'Buy Rule to increase your hourly income!'),
  day_1_visit: reminder('day_1', 4, 82800, "Don't miss your FREE daily reward!"),
  day_7_visit: reminder('day_7', 5, 601200, "Don't miss your FREE daily reward!"),
  day_28_visit: reminder('day_28', 6, 2415600, "Don't miss your FREE daily reward!"),
};

const battlePass = ['battle_pass_challenges_view', 'battle_pass_rewards_view', 'battle_pass_view'];
/** Contexts in which notices are hidden, by the type of the notice. */
const top_notification_blocked_contexts: Record<string, string[]> = {
  76: battlePass,
  77: battlePass,
  78: battlePass,
  79: battlePass,
};

/** Header values, badges, notices and reminders. */
export const notices = {
  header_settings: {
    /**
     * Fields of the player's record that the header shows. For energy, stamina and health, `_curr` and `_step` are in
     * seconds.
     */
    game: {
      // biome-ignore format: one row for each group
      props: [
        'en', 'en_max', 'en_curr', 'en_step',
        'st', 'st_max', 'st_curr', 'st_step',
        'hp', 'hp_max', 'hp_curr', 'hp_step',
        'lvl', 'lvl_max', 'lvl_prog', 'lvl_xp',
        'offer_num', 'cash_num',
      ] as const,
      string_props: ['formatted_cash'] as const,
      /** Values that refill over time, in the order in which the header handles them. */
      timers: ['en', 'st', 'hp'] as const,
    },
  },

  badge_settings: {
    /** Milliseconds between the end of a poll and the next one. */
    poll_interval: 15000,
    data_interval: 10000,
    targets: [
      { dom_el: '#header_alert_badge', tracks: 'alerts' },
      { dom_el: '#menu_alert_badge', tracks: 'alerts' },
      { dom_el: '#menu_message_badge', tracks: 'messages' },
      { dom_el: '#chat_message_badge', tracks: 'messages' },
      { dom_el: '#menu_faction_badge', tracks: 'faction' },
      { dom_el: '#footer_badge', tracks: 'footer_more' },
      { dom_el: '#footer_badge_news', tracks: 'news' },
    ],
  },

  /** The server's numbers of the notices. */
  top_notification_types: {
    attack_won: 2,
    attack_lost: 3,
    battle_pass_regular_tier: 76,
    battle_pass_premium_tier: 77,
    battle_pass_regular_challenge_completed: 78,
    battle_pass_premium_challenge_completed: 79,
    faction_raid_notification: 80,
  },
  top_notification_blocked_contexts,

  /** Seconds until the player is asked again for permission, after the first refusal and after later ones. */
  push_notif_preprompt_timeouts: { ios: { first_tier: 259200, second_tier: 5184000 } },

  local_notifications,
  /** Texts for reminders without a message of their own. */
  local_notification_reengagement_messages: [
    'Your Energy is full. Do Adventures to level up!',
    'Your Stamina is full. Fight Chieftains and Bosses to level up!',
    'You have Skill Points! Use them to make your warrior stronger.',
  ],
};
