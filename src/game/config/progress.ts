/** The tutorial, skills and daily limits. */
export const progress = {
  ftue_story_board_enabled: false,
  /** Maximum skill points that the player can spend in the tutorial. */
  ftue_max_skill_allocate: { attack: 1, health: 1 },
  /** Energy and stamina refills are free up to this level. */
  ftue_free_refill_lvl: 10,
  ftue_purchase_type: 'weapon',

  /** Up to this level, players must spend their skill points at a level-up. */
  skill_points_force_below_lvl: 50,
  /** Minimum sum of attack and defence at which the player is asked to equip a new item. */
  trigger_arm_prompt: 15,
  /** Maximum gamer points for each day. */
  gp_settings: { boss_max: 5000, help_max: 1000, quest_max: 5000, battle_max: 5000 },
  battle_pass_challenge_star_limit: 5,
  fp_settings: { deal_interval: 345600, best_deal_base: 500, most_popular_base: 200 },

  minigame_settings: {
    /** Minimum and maximum number of chips to wager. Numbers in `invalid` can't be chosen. */
    high_roller: { wager: { min: 1, max: 4 }, invalid: [3] },
  },
  lottery_settings: {
    select_numbers_max: 18,
    lottery_number_column_max: 4,
    max_ticket_number: 10,
    zero_pad_ticket_number_length: 9,
  },
};
