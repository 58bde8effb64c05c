import type { Banner } from './banners';
import { settings } from './settings';

const names: Record<string, string> = { 1: 'Skarnvald', 2: 'Kestervale', 3: 'Saltmarrow', 4: 'Dustmere' };
const links: Record<string, string> = settings.games;
const home_banner_games: Banner[] = [
  { class_id: 'kestervale_banner', g_id: 2, level_low: 1, level_high: 0, order: 10 },
  { class_id: 'saltmarrow_banner', g_id: 3, level_low: 1, level_high: 0, order: 10 },
  { class_id: 'dustmere_banner', g_id: 4, level_low: 1, level_high: 0, order: 10 },
];

/** The games of this company by number, and the places where this game promotes them. */
export const games = {
  cross_platform_lookup: names,
  cross_platform_url: links,
  home_banner_games,
  game_promo_web: [
    { css: 'promo-kestervale', url: settings.games[2] },
    { css: 'promo-saltmarrow', url: settings.games[3] },
    { css: 'promo-dustmere', url: settings.games[4] },
  ],
  game_promo_ios: [] as { css: string; url: string }[],
};
