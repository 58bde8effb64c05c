import type { SkillAction, SkillBalance, SkillKey, SkillRecord } from '../src/game/skills/answers';
import { answers } from './answers';
import type { Player } from './world/player';
import { refusal } from './world/refusal';

/** Price of each skill in skill points, and how it changes the player. */
const SKILLS: Record<SkillKey, { cost: number; raise(player: Player, times: number): void }> = {
  en: { cost: 1, raise: ({ energy }, times) => (energy.max += times) },
  st: { cost: 2, raise: ({ stamina }, times) => (stamina.max += times) },
  hp: { cost: 1, raise: ({ health }, times) => (health.max += 10 * times) },
  att: { cost: 1, raise: (player, times) => (player.attack += times) },
  def: { cost: 1, raise: (player, times) => (player.defence += times) },
};
const KEYS = Object.keys(SKILLS) as SkillKey[];

const buttons = (key: SkillKey): SkillAction[] => [
  { type: `${key}-min`, class: 'red', text: '+1' },
  { type: `${key}-max`, class: 'red', text: '+5' },
];

/** All players can raise all skills. */
const skill: SkillRecord = Object.assign(
  {},
  ...KEYS.map((key) => ({ [`${key}_unlocked`]: true, [`${key}_action`]: buttons(key) })),
);

/**
 * Warns players whose skills are too low for their level. Players reach all limits if they spend 30 percent of their
 * skill points on attack, defence and health.
 */
function balanceOf({ level, attack, defence, health }: Player): SkillBalance {
  const low_hp = health.max < 100 + 5 * level;
  return { low_hp, low_fight: low_hp || attack < 5 + level / 2 || defence < 5 + level / 2 };
}

export const skills = answers({
  'check_skill_balance/': ({ player }) => ({ ...balanceOf(player), user: { skills: skill } }),

  'do_allocate_stats/': ({ player, text }) => {
    const wanted = KEYS.map((key) => ({ ...SKILLS[key], times: Math.max(0, Number.parseInt(text(key), 10) || 0) }));
    const cost = wanted.reduce((sum, { cost, times }) => sum + cost * times, 0);
    // The page may show points that the player has already spent on another device.
    if (cost > player.skillPoints) return refusal("You don't have enough Skill Points left.");
    player.skillPoints -= cost;
    for (const { raise, times } of wanted) raise(player, times);
    return { skill };
  },
});
