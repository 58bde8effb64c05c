import type { NoData } from '../../../framework/events';
import type { Framework } from '../../../framework/index';
import { OrrinMobile } from '../../application';
import type { Alert } from '../../models/player-record';
import { ZEPLanguage } from '../../plugins';
import { safeMarkup } from '../../plugins/safe-markup';
import { type Amount, gainsOf } from '../../shell/rewards';
import { listOf, type Numeric, numberIn } from '../../views/server-values';
import type { InlineCard } from '../card';
import type { InlineCardView } from '../inline-card-view';

declare module '../../../framework/events' {
  interface AppUserEvents {
    achievement: NoData;
    level_up: NoData;
  }
}

/** Shared by the cards for achievements and level-ups. */
const ALERT = {
  texts: 'card',
  stays: true,
  layer: 'bg-lvl-up',
  taps: {
    '#alert_card_close': ({ progress }: InlineCardView) => progress?.renderAlert(),
    '#upgrade_skills_button'(host: InlineCardView): void {
      host.$el.remove();
      host.render('skills');
    },
  },
} as const;

/** Alerts that analytics already know. A card can be drawn twice if another one had replaced it. */
const reported = new WeakSet<Alert>();

export const achievement: InlineCard<Alert> = {
  ...ALERT,
  template: 'card_achievement_template',
  vars: (alert, host) => ({
    ...alert,
    msg_html: safeMarkup(alert.msg),
    quest_complete: alert.cat === 'quest',
    rewards: [...pointRewards(alert), ...otherRewards(alert)],
    buttons: buttons(alert, host, 'alert_card_close'),
  }),
  drawn({ framework }, alert) {
    if (!reported.has(alert)) report(framework, alert);
    framework.notify('achievement', 'app_user');
    OrrinMobile.playSoundEffect('achievement');
  },
};

function report(framework: Framework, alert: Alert): void {
  const { cat = '', a_id } = alert;
  reported.add(alert);
  OrrinMobile.logAnalyticsEvent('unlock_achievement', { achievement_id: `${cat}${a_id}` });
  framework.plugin('ZEPAttribution', 'trackEvent', ['ATTRIBUTION_EVENT_UNLOCK_ACHIEVEMENT']);
  framework.plugin('ZEPFacebook', 'logEvent', ['fb_mobile_achievement_unlocked']);
}

export const levelUp: InlineCard<Alert> = {
  ...ALERT,
  taps: { ...ALERT.taps, '#ftue_level_up_close': ftueLevelUpClose },
  template: 'card_lvl_up_template',
  screen: 'inline_card_level_up',
  vars(alert, host) {
    const { model } = host;
    const in_ftue = model.isInFtue();
    return {
      level: model.get('lvl'),
      animated: !OrrinMobile.shouldDisableAnimations(),
      rewards: pointRewards(alert, in_ftue),
      buttons: buttons(alert, host, in_ftue ? 'ftue_level_up_close' : 'alert_card_close'),
    };
  },
  drawn(host) {
    host.framework.notify('level_up', 'app_user');
    OrrinMobile.promptForRating();
    OrrinMobile.playSoundEffect('level_up');
  },
};

function ftueLevelUpClose(host: InlineCardView): void {
  host.dismissCard();
  host.framework.notify('updateFTUEStage', 'app');
}

/** Returns the card's buttons. Players of a low level can't leave the card without spending their skill points. */
function buttons({ skl_pts }: Alert, host: InlineCardView, leave: string): string {
  const { framework, model } = host;
  const { lvl = 0 } = model.attributes;
  // The skill view knows of points that were spent but not yet saved by the server.
  const allocator = framework.fetchView('skill_view');
  const skl = allocator ? allocator.pointsLeft : Number(model.get('skl') ?? 0);
  const canUpgrade = skl > 0 && !model.isInFtue();
  const mustUpgrade = canUpgrade && lvl <= framework.config('skill_points_force_below_lvl');
  const upgrade = mustUpgrade || (canUpgrade && numberIn(skl_pts) > 0);
  return host.markup('alert_buttons_template', 'card', { skl, upgrade, leave: !mustUpgrade && leave });
}

/** `isSpelledOut` is for beginners, who don't know the short names yet. */
function pointRewards({ skl_pts, ofr_pts }: Alert, isSpelledOut = false): Amount[] {
  const skill = ZEPLanguage.fetch(isSpelledOut ? 'card.skill_point_plural' : 'card.skill_point_abbr');
  const favor = ZEPLanguage.fetch(isSpelledOut ? 'card.offer_point_plural' : 'card.offer_point_abbr');
  return gainsOf(['skill', skl_pts, skill], ['favor', ofr_pts, favor]);
}

function otherRewards({ xp, cash, hlth_rgn_val, st_rgn_val, en_rgn_val, rb }: Alert): Amount[] {
  const texts = [
    { icon: 'icon-star', text: xp },
    { icon: 'icon-cash', text: cash },
    { icon: 'icon-health', text: regenerationText(hlth_rgn_val) },
    { icon: 'icon-stamina', text: regenerationText(st_rgn_val) },
    { icon: 'icon-energy', text: regenerationText(en_rgn_val) },
    ...listOf(rb).map(({ icon, title }) => ({ icon, text: `+${title}` })),
  ];
  return texts.filter((reward): reward is Required<Pick<Amount, 'icon' | 'text'>> => Boolean(reward.text));
}

function regenerationText(time?: Numeric): string | undefined {
  const seconds = numberIn(time);
  if (!seconds) return undefined;
  return `${seconds} ${ZEPLanguage.fetch(seconds > 1 ? 'card.seconds_faster' : 'card.second_faster')}`;
}
