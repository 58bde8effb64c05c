import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../../../framework/index';
import { startGame } from '../../../../testing/game';
import { text } from '../../../../testing/player';
import { recordScreens } from '../../../../testing/screens';
import { fails, type GameServer, held } from '../../../../testing/server';
import { OrrinMobile, player } from '../../../application';
import type { BannerRecord, CarouselData, PromoLink } from './answers';
import type { CarouselOptions } from './base-carousel-view';

const LIMITEDS = 'home_limiteds_banner';
const QUESTS = 'daily_quests_banner';

let server: GameServer;
let framework: Framework;

beforeEach(async () => {
  server = await startGame();
  ({ framework } = OrrinMobile);
  $('#game_content').html('<div id="strip" class="hide"></div>');
  server.requests.length = 0;
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Draws a new carousel like the one at the top of the home screen. */
async function show(data: CarouselData | ReturnType<typeof fails>, options: CarouselOptions = {}, context?: string) {
  server.answers['get_carousel_data/'] = data;
  const carousel = framework.newView('HomeCarouselView', { base_banners_key: 'home_banner_images', ...options });
  if (!carousel) throw new Error('there is no carousel');
  await carousel.render('strip', context);
  return carousel;
}
const ids = () =>
  $('#strip .banner')
    .get()
    .map(({ dataset }) => dataset.bannerid);
/** Returns the id of the visible banner, or undefined while the strip moves. */
const seen = () => {
  const { left = Number.NaN } = $('#strip .slider')[0]?.getBoundingClientRect() ?? {};
  const slide = $('#strip .slide')
    .get()
    .find((element) => element.getBoundingClientRect().left === left);
  return $(slide ?? [])
    .find('.banner')
    .data('bannerid');
};
/** Waits until the strip can be swiped, which takes until it is visible. */
const ready = () => vi.waitFor(() => expect($('#strip .slider-row').attr('style')).toBeDefined());
const mouse = (type: string, clientX: number) =>
  $('#strip .slider')[0]?.dispatchEvent(new MouseEvent(type, { clientX, bubbles: true, cancelable: true }));
function swipe(from: number, to: number): void {
  mouse('mousedown', from);
  mouse('mousemove', to);
  mouse('mouseup', to);
}

test('banners are sorted, and those that the player may not see are left out', async () => {
  const banner = (class_id: string, level_low: number, level_high: number, order: number) => ({
    class_id,
    level_low,
    level_high,
    order,
  });
  // The player's level is 10.
  framework.extendConfigValues({
    home_banner_images: [
      banner('late', 1, 0, 15),
      banner('always', 20, 0, 5),
      banner('inside', 9, 11, 5),
      banner('at_the_edge', 10, 20, 5),
      banner('home_arena_banner', 1, 0, 5),
    ],
  });
  const data: CarouselData = { promo: [{ class_id: 'promo', order: 15 }, { class_id: 'first' }] };
  await show(data, {}, 'shop');
  expect(ids()).toEqual(['first', 'always', 'inside', 'late', 'promo', QUESTS]);

  server.answers['save_gated_unlocked_state/'] = {};
  const locked = { tier: 1, feature_unlock_lvls: { shop: 20 }, has_seen_feature_unlocked: {} };
  framework.getPersistentView('gated_features_view', 'GatedFeaturesView', {
    gated_features: { ...locked, locked_features: ['shop'] },
  });
  await show(data, {}, 'shop');
  expect(ids()).toEqual(['first', 'always', 'inside', 'late']);
});

test('missing or invalid promotions leave the other banners in place', async () => {
  await show((() => null) as never);
  expect(ids()).toEqual([LIMITEDS, QUESTS]);
  await show({ promo: [null, {}, { class_id: 'spring', order: 1 }] as BannerRecord[] });
  expect(ids()).toEqual(['spring', LIMITEDS, QUESTS]);
});

test('banners are loaded every ten minutes, after a failure and for another player', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const carousel = await show(fails(500));
  expect(ids()).toEqual([LIMITEDS, QUESTS]);
  const answer = held({ promo: [] });
  server.answers['get_carousel_data/'] = answer;
  carousel.render('strip');
  carousel.render('strip');
  answer.release();
  await server.idle();
  expect(ids()).toEqual([LIMITEDS, QUESTS]);
  vi.setSystemTime(Date.now() + 599999);
  await carousel.render();
  expect(server.requests).toHaveLength(2);
  vi.setSystemTime(Date.now() + 1);
  await carousel.render();
  expect(server.requests).toHaveLength(3);
  // Another player signs in.
  player().set({ u_id: 2002 });
  await carousel.render();
  expect(server.requests).toHaveLength(4);

  // Without banners the carousel is hidden, and loads nothing.
  framework.extendConfigValues({ home_banner_images: [] });
  await show({}, { skip_update: true });
  expect($('#strip').is(':visible')).toBe(false);
  expect(server.requests).toHaveLength(4);
});

test('banners show the remaining time of events, and the banner of a battle pass disappears at its end', async () => {
  vi.useFakeTimers();
  const promo: BannerRecord[] = [
    { class_id: 'home_raid_banner_77' },
    { class_id: 'home_bounty_blitz_banner' },
    { class_id: 'battle_pass_banner' },
  ];
  await show({
    promo,
    raid: { time: 3700, raid_id: 77 },
    blitz: { is_active: true, time: 2 },
    battle_pass: { time: 3, custom: { event_info: 'The Long Night' } },
  });
  const times = () => ['.bb_carousel_timer', '.carousel_bounty_blitz_timer', '.carousel_battle_pass_timer'].map(text);
  expect(times()).toEqual(['Ends in 1:01:40', 'Ends in 0:02', 'The Long Night: 3 seconds remain']);
  vi.advanceTimersByTime(2000);
  expect(times()).toEqual(['Ends in 1:01:38', '', 'The Long Night: 1 seconds remain']);
  vi.advanceTimersByTime(1000);
  expect(ids()).not.toContain('battle_pass_banner');
  expect(times()).toEqual(['Ends in 1:01:37', '', '']);
});

test('another screen can show its own banners, with dots and the countdown of a world boss', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] });
  const server_banners = [{ class_id: 'daily_worldboss_banner', time: 2 }, { class_id: 'worldboss_timer' }];
  await show({}, { base_banners_key: undefined, skip_update: true, include_nav_dots: true, server_banners });
  expect(text('#banner_strip_worldboss_timer .carousel_world_boss_timer')).toBe('0:02');
  expect(server.requests).toEqual([]);

  await ready();
  swipe(200, 100);
  const lit = () => $('.bg-white-overload').attr('class');
  expect(lit()).toContain('nav-dot-1');
  vi.advanceTimersByTime(2000);
  expect(ids()).toEqual(['worldboss_timer']);
});

test.each<[BannerRecord, string, object]>([
  [{ class_id: LIMITEDS }, 'shop_view.showLimitedTimeOffers', { target: 'limited_time' }],
  [{ class_id: 'home_arena_banner' }, 'battle_arena.render', { target: 'arena' }],
  [{ class_id: 'my_home_bounty_blitz_banner_3' }, 'battle_view.showHitlist', { target: 'hitlist' }],
  [{ class_id: 'home_raid_banner_77' }, 'battle_view.loadBosses', { target: 'raid' }],
  [
    { class_id: 'spring', link: 'load_land/' as PromoLink },
    'shop_view.loadLand',
    { target: 'promo_link', link: 'load_land/' },
  ],
])('the banner %o opens %s', async (banner, operation, tap) => {
  server.answers = { 'load_bosses_new/raid': { bosses: [] }, 'load_land/': { land: {} } };
  await show({}, { base_banners_key: undefined, skip_update: true, server_banners: [banner] });
  const log = vi.spyOn(OrrinMobile, 'logAnalyticsEvent');
  const asked = recordScreens(framework);
  $('#strip .banner')[0]?.click();
  await server.idle();
  expect(asked.map(([name]) => name)).toContain(operation);
  expect(log.mock.calls).toEqual([['home', { interface: 'carousel', ...tap }]]);
});

test('the strip of banners is endless, and ignores taps while it moves', async () => {
  await show({});
  await ready();
  expect(seen()).toBe(LIMITEDS);
  const asked = recordScreens(framework);
  const roads: [from: number, to: number, banner: string][] = [
    [250, 50, QUESTS],
    [250, 50, LIMITEDS],
    [50, 250, QUESTS],
  ];
  for (const [from, to, banner] of roads) {
    swipe(from, to);
    // The browser reports the end of a swipe as a tap. More taps follow before the banner is in place.
    $('#strip .banner')[0]?.click();
    await vi.waitFor(() => expect(seen()).toBeUndefined());
    $('#strip .banner').trigger('click');
    await vi.waitFor(() => expect(seen()).toBe(banner));
  }
  expect(asked).toEqual([]);
  $('#strip .banner').trigger('click');
  expect(asked).toHaveLength(1);
});

test('banners change automatically, except while the player touches them, and stop with their screen', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await show({}, { auto_scroll: true });
  await ready();
  mouse('mousedown', 100);
  vi.advanceTimersByTime(5000);
  mouse('mouseup', 100);
  vi.advanceTimersByTime(2999);
  expect(seen()).toBe(LIMITEDS);
  vi.advanceTimersByTime(1);
  // This tap was meant for the previous banner.
  const asked = recordScreens(framework);
  $(`#strip [data-bannerid="${QUESTS}"]`).trigger('click');
  expect(asked.map(([name]) => name)).toEqual(['shop_view.showLimitedTimeOffers']);
  await vi.waitFor(() => expect(seen()).toBe(QUESTS));
  $('#game_content').empty();
  await vi.waitFor(() => expect(vi.getTimerCount()).toBe(0));
});

test('the banners of the other games open their store pages', async () => {
  const openWebPage = vi.spyOn(framework, 'openWebPage').mockReturnValue();
  const carousel = framework.newView('MoreGamesCarouselView', {
    base_banners_key: 'home_banner_games',
    skip_update: true,
  });
  if (carousel) await carousel.render('strip');
  expect(text('#strip .kestervale_banner')).toBe('Kestervale');
  $('#strip .kestervale_banner')[0]?.click();
  expect(openWebPage).toHaveBeenCalledExactlyOnceWith(framework.config('cross_platform_url')[2]);
});
