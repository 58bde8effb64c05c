import type { TemplateId } from '../../../../framework/names';

/** How the remaining time of an event is shown on its banner. */
export interface EventCountdown {
  identifier: string;
  banner: string;
  template: TemplateId;
  /** CSS class of the element that holds the time. */
  timer: string;
  /** "2 days, 3 hours remain" instead of "2:03:00:00". */
  verbose?: boolean;
  /** Id of the banner that is removed when the event ends. */
  removes?: string;
}

/** Countdowns by the event's name in the carousel's data, or by the id of its banner. */
export const EVENT_COUNTDOWNS: Partial<Record<string, EventCountdown>> = {
  battle_arena: {
    identifier: 'carousel_arena_timer',
    banner: 'home_arena_banner',
    template: 'battle_arena_timer_container',
    timer: 'bb_battle_arena_timer',
  },
  raid: {
    identifier: 'carousel_raid_timer',
    banner: 'home_raid_banner',
    template: 'raid_banner_countdown_timer_template',
    timer: 'bb_carousel_timer',
  },
  bounty_blitz: {
    identifier: 'carousel_bounty_blitz_timer',
    banner: 'home_bounty_blitz_banner',
    template: 'bounty_blitz_banner_countdown_timer_template',
    timer: 'carousel_bounty_blitz_timer',
  },
  battle_royale: {
    identifier: 'carousel_battle_royale_timer',
    banner: 'home_battle_royale_banner',
    template: 'battle_royale_banner_countdown_timer_template',
    timer: 'carousel_battle_royale_timer',
  },
  battle_pass: {
    identifier: 'carousel_battle_pass_timer',
    banner: 'battle_pass_banner',
    template: 'battle_pass_banner_countdown_timer_template',
    timer: 'carousel_battle_pass_timer',
    verbose: true,
    removes: 'battle_pass_banner',
  },
  daily_worldboss_banner: {
    identifier: 'carousel_world_boss_timer',
    banner: 'worldboss_timer',
    template: 'world_boss_banner_countdown_timer_template',
    timer: 'carousel_world_boss_timer',
    removes: 'daily_worldboss_banner',
  },
};
