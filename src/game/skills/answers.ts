import type { Envelope } from '../application/answers';

export type SkillKey = 'en' | 'st' | 'hp' | 'att' | 'def';

/** The skills that the player has unlocked, and the buttons for each. */
export type SkillRecord = { [K in SkillKey as `${K}_unlocked`]?: boolean } & {
  [K in SkillKey as `${K}_action`]?: SkillAction[];
};

export interface SkillAction {
  /** "hp-min" raises health by one step, "hp-max" by five. */
  type: `${SkillKey}-${'min' | 'max'}`;
  /** Colour of the button: "red" if it can be tapped. */
  class: string;
  text: string;
  disabled?: boolean;
}

/** Skills that are too low for the player's level. */
export interface SkillBalance extends Envelope {
  low_fight?: boolean;
  low_hp?: boolean;
}

declare module '../../framework/names' {
  interface Answers {
    'check_skill_balance/': SkillBalance;
    /** The request's data is the number of steps for each skill, such as `{ hp: 2 }`. */
    'do_allocate_stats/': Envelope & { skill?: SkillRecord };
  }
}
