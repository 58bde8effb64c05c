import { load, OrrinMobile, Router } from '../application';
import { boosts, clan, quests } from '../application/navigation/screens';
import { BaseCarouselView } from '../shell';
import { isTruthy } from '../views/server-values';
import type { Activity } from './answers';

/** Destination of each banner. `target` is its name in the analytics. */
const BANNERS: Partial<Record<string, { target: string; open(): void }>> = {
  ...Object.fromEntries(
    ['day_shooter', 'turfwar', 'hunter', 'treasure', 'carnival', 'rocket', 'card'].map((game) => [
      `daily_${game}_banner`,
      { target: 'minigame', open: () => quests().showMinigame() },
    ]),
  ),
  daily_worldboss_banner: { target: 'worldboss', open: () => void load('load_bosses_new/world', Router.redirect) },
  daily_boosts_banner: { target: 'boosts', open: () => boosts().render() },
  daily_recruit_banner: { target: 'recruit', open: () => clan().showInvite() },
  daily_referral_banner: { target: 'referral', open: () => clan().showReferrals() },
};

/** Icons of the minigames, by the flag in their banner. */
const GAME_ICONS = {
  day_shooter: 'icon-target',
  turfwar: 'icon-axe',
  card: 'icon-chip',
  carnival: 'icon-lottery',
  treasure: 'icon-key',
  hunter: 'icon-raven',
  rocket: 'icon-star',
} as const;

/** Banners of today's activities, above the goals. */
export class DailyActivitiesCarouselView extends BaseCarouselView {
  protected override templateVarsOf(banner: Activity): object {
    const [, game] =
      Object.entries(GAME_ICONS).find(([flag]) => isTruthy(banner[flag as keyof typeof GAME_ICONS])) ?? [];
    return { game, is_done: !isTruthy(banner.active) };
  }

  protected open({ bannerid: banner = '' }: DOMStringMap): void {
    const { [banner]: known } = BANNERS;
    if (!known) return;
    OrrinMobile.logAnalyticsEvent('goals', { interface: 'carousel', target: known.target, banner });
    known.open();
  }
}
