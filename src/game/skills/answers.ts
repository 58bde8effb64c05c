import type { Envelope } from '../application/answers';

export type SkillKey = 'en' | 'st' | 'hp' | 'att' | 'def';

/** What the player may raise, and the buttons for it. */
export type SkillRecord = { [K in SkillKey as `${K}_unlocked`]?: boolean } & {
  [K in SkillKey as `${K}_action`]?: SkillAction[];
};

export interface SkillAction {
  /** "hp-min" raises health by one step, "hp-max" by five. */
  type: `${SkillKey}-${'min' | 'max'}`;
  /** A word for the button's colour. */
  class: string;
  text: string;
  disabled?: boolean;
}

/** What the player has neglected, for the level. */
export interface SkillBalance extends Envelope {
  low_fight?: boolean;
  low_hp?: boolean;
}

declare module '../../framework/names' {
  interface Answers {
    'check_skill_balance/': SkillBalance;
    /** How often each is raised travels as `{ hp: 2 }`. */
    'do_allocate_stats/': Envelope & { skill?: SkillRecord };
  }
}
