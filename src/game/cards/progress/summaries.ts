import { footer, shop } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { type Amount, gainsOf } from '../../shell/rewards';
import { listOf, type Numeric, numberIn } from '../../views/server-values';
import type { InlineCard } from '../card';
import { type Frame, gotItButton } from '../frames';
import type { InlineCardView } from '../inline-card-view';
import type { BattleAchievement, ClanArms, OfflineSummary } from './answers';

export const offlineSummary: InlineCard<OfflineSummary> = {
  template: 'generic_modal_template',
  vars: (summary, host): Frame => ({
    title: ZEPLanguage.fetch('offline_achievement.welcome_back'),
    content_html: host.markup(
      'offline_achievements_modal_template',
      'offline_achievement',
      offlineSummaryVars(summary),
    ),
    buttons: [gotItButton()],
  }),
};

/** Returns the variables of the summary. Wins are left out if they brought no experience. */
function offlineSummaryVars({
  offline_time,
  cash_earned,
  offline_attacks,
  offline_wins,
  experience_earned,
}: OfflineSummary) {
  const hasWon = numberIn(experience_earned) > 0 && numberIn(offline_wins) > 0;
  return {
    offline_time,
    attacks: numberIn(offline_attacks) > 0 && offline_attacks,
    wins: hasWon && offline_wins,
    gains: gainsOf(['coin', cash_earned], ['other', hasWon && experience_earned, ZEPLanguage.fetch('header.xp')]),
  };
}

export const clanArms: InlineCard<ClanArms> = {
  template: 'inline_card_armed_squad',
  context: 'armed_squad_modal',
  texts: ['inline_card', 'shop'],
  vars: (arms) => ({
    ...arms,
    armed: fractionOf(arms.user_armed_count, arms.slot_count),
    weapons: fractionOf(arms.weapon_count, arms.max_weapons, arms.unused_weapons),
    soldiers: fractionOf(arms.soldier_count, arms.max_soldiers, arms.unused_soldiers),
  }),
  taps: {
    '#inv_squad_hire': closeAndOpen(() => footer().navClan()),
    '#inv_squad_arm': (host) => host.spawnArmingModal(),
    '#bb_buy_squad_items': closeAndOpen(() => shop().showInventory()),
  },
};

function closeAndOpen(open: () => void) {
  return (host: InlineCardView): void => {
    host.dismissCard();
    open();
  };
}

/** Returns "5 / 10", in green when all slots are full. A plus then stands for unused items. */
function fractionOf(count: Numeric = 0, all: Numeric = 0, unused?: Numeric): Amount {
  const isFull = numberIn(all) > 0 && numberIn(count) === numberIn(all);
  return { text: `${count}${isFull && numberIn(unused) > 0 ? '+' : ''} / ${all}`, colour: isFull ? 'moss' : 'amber' };
}

export const battleAchievements: InlineCard<BattleAchievement[]> = {
  template: 'generic_modal_template',
  vars: (achievements, host): Frame => ({
    title: ZEPLanguage.fetch('inline_card.pvp_achievement_title'),
    content_html: host.markup('battle_achievement_template', 'inline_card', {
      achievements: listOf(achievements).map((one) => ({ ...one, rewards: rewardsOf(one) })),
    }),
  }),
};

/** Returns the rewards of an achievement. */
export function rewardsOf(achievement: BattleAchievement): Amount[] {
  const { skill_points, offer_pts, exp, cash, energy_regen, stamina_regen, health_regen } = achievement;
  return gainsOf(
    ['skill', skill_points, ZEPLanguage.fetch('card.skill_point_abbr')],
    ['favor', offer_pts, ZEPLanguage.fetch('card.offer_point_abbr')],
    ['other', exp, ZEPLanguage.fetch('header.xp')],
    ['coin', cash],
    ['energy', energy_regen],
    ['stamina', stamina_regen],
    ['health', health_regen],
  );
}
