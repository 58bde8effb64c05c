import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import type { GameServer } from '../../../testing/server';
import { closeLayers, OrrinMobile, player, Router } from '../../application';
import type { GatedFeatures } from '../../models/player-record';
import { showGatedInfo } from './index';

const FEATURES: GatedFeatures = {
  tier: 2,
  locked_features: ['news', 'alert', 'hitlist', 'rivals', 'faction'],
  feature_unlock_lvls: { boss: 5, news: 11, alert: 12, hitlist: 13, rivals: 14, faction: 15 },
  has_seen_feature_unlocked: { boss: 0, news: 0, alert: 0, hitlist: 0, rivals: 0, faction: 0 },
};

let server: GameServer;

/** Starts the game at the home screen. */
async function play(features: Partial<GatedFeatures> = {}): Promise<void> {
  const gated_features = { ...structuredClone(FEATURES), ...features };
  server = await startGame({
    answers: {
      'load_user/': {
        user: { u_id: 1001, lvl: 10, char_sel: false, gen_friend: 1, gen_max_friend: 1, gated_features },
      },
      'get_carousel_data/': {},
      'do_load_mobile_chat/': {},
      'save_gated_unlocked_state/': {},
      'load_bosses_new/coop': { bosses: [] },
      'load_new_alerts/': { alerts: [] },
    },
  });
}
/** Unlocks features, whatever screen is open. */
function unlock(...unlocked: string[]): void {
  const locked_features = FEATURES.locked_features.filter((feature) => !unlocked.includes(feature));
  player().set({ gated_features: { ...structuredClone(FEATURES), tier: 3, locked_features } });
}

const panel = () => text('#gated_info_panel_contents');
const badge = (id: string) => $(`#${id}_locked_overlay i`).attr('class');
const asked = (path: string) => server.requests.filter((request) => request.path === path);
const saved = () => asked('save_gated_unlocked_state/').map(({ data }) => JSON.parse(String(data.locked_states)));

test('each tap on a locked button shows the level that unlocks it', async () => {
  await play();
  for (const button of ['#bb_home_guild_disabled', '#bb_home_guild_locked_overlay']) {
    tap(button);
    expect(panel()).toMatch(/^Guilds .* Unlock at Level 15 Continue$/);
    tap('#bb_gated_continue');
    expect(panel()).toBe('');
  }
  expect($('#home_content')).toHaveLength(1);
});

test('the tutorial can open locked features', async () => {
  const gated_features = structuredClone(FEATURES);
  const user = { u_id: 1001, char_sel: false, ftue_key: 'grow_generals', gated_features } as const;
  server = await startGame({ answers: { 'load_user/': { user } } });
  expect($('#bb_home_guild')).toHaveLength(1);
  Router.redirect({ battle: [], type: 'hitlist' });
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('fight_hitlist_list_view');
});

test('the footer shows its locks as soon as the tutorial ends', async () => {
  const gated_features = structuredClone(FEATURES);
  server = await startGame({
    answers: {
      'load_user/': { user: { u_id: 1001, char_sel: false, ftue_key: 'conclusion', gated_features } },
      'ftue_stage_update_trigger/conclusion': { user: { ftue_key: 'ftue_complete' } },
      'ftue_stage_update_trigger/ftue_complete': { user: { ftue_key: '' } },
      get_npp_rewards: {},
    },
  });
  OrrinMobile.framework.notify('updateFTUEStage', 'app');
  await server.idle();
  expect(badge('nav_news')).toBe('icon-lock');
});

test('a tap on a new feature marks it as seen, and only the button of its panel opens it', async () => {
  await play();
  tap('#bb_home_bosses_locked_overlay');
  expect(panel()).toMatch(/^Bosses .* New feature unlocked! I'm Ready$/);
  expect(badge('bb_home_bosses')).toBeUndefined();
  await server.idle();
  expect(saved()).toMatchObject([{ boss: 1, faction: 0 }]);
  // A notice that opens another screen closes the panel like this.
  closeLayers();
  await server.idle();
  expect([panel(), OrrinMobile.getCurrentContext()]).toEqual(['', 'home_view']);

  showGatedInfo({ info_id: 'boss', unlocked: true });
  tap('#bb_gated_continue');
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('boss_list_view');
});

test('a feature that is unlocked opens at once, without a change of screen', async () => {
  await play();
  expect(badge('bb_home_guild')).toBe('icon-lock');
  unlock('faction', 'alert', 'news');
  expect(badge('bb_home_guild')).toBe('icon-unlock');
  expect($('#game_header .gated-badge, #nav_news .gated-badge')).toHaveLength(0);
  await tap('#header_alerts');
  expect(panel()).toBe('');
  expect(OrrinMobile.getCurrentContext()).toBe('game_alerts_view');
});

test('a locked button of the footer shows its level for some seconds', async () => {
  await play();
  tap('#nav_news_disabled');
  const toolTip = $('#gated-tool-tip-news');
  expect(toolTip.text()).toBe('Unlock at Level 11');
  expect(toolTip.is(':visible')).toBe(true);
  toolTip[0]?.getAnimations()[0]?.finish();
  await expect.poll(() => toolTip.is(':visible')).toBe(false);
  expect(asked('load_social_new/')).toEqual([]);
});

test('a link to a locked screen ends at the home screen, which loads once', async () => {
  await play();
  const modal = OrrinMobile.framework.getPersistentView('modal_view', 'ModalView');
  if (modal) modal.render('Over the page');
  server.requests.length = 0;
  Router.redirect({ battle: [], type: 'hitlist' });
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  expect(panel()).toMatch(/^Bounties .* Unlock at Level 13 Continue$/);
  expect($('#modal_container')).toHaveLength(0);
  expect(asked('load_home_new/')).toHaveLength(1);
  expect(asked('log_notice/').map(({ data }) => data)).toMatchObject([
    {
      log_msg: 'GatedFeaturesView :: User tried to accesss locked feature',
      'log_data[key]': 'hitlist',
      'log_data[context]': 'fight_hitlist_list_view',
    },
  ]);

  tap('#bb_gated_continue');
  Router.redirect({ rivals: [] });
  await server.idle();
  expect(panel()).toMatch(/^Rival Clans /);
});

test.each([[[]], [{}], [{ has_seen_feature_unlocked: null, locked_features: null }]])(
  'nothing is locked for a player with %j',
  async (gated_features) => {
    await play();
    OrrinMobile.setUser({ user: { u_id: 1002, char_sel: false, gated_features: gated_features as never } });
    await server.idle();
    expect([$('#home_content').length, $('.gated-badge').length]).toEqual([1, 0]);
  },
);

test('new features are recognised if the server sends numbers as text, or an empty map as an array', async () => {
  await play({ has_seen_feature_unlocked: [] as never });
  expect(saved()).toEqual([FEATURES.has_seen_feature_unlocked]);
  await play({ has_seen_feature_unlocked: { boss: '0' as never } });
  expect(badge('bb_home_bosses')).toBe('icon-unlock');
});

test("the next player doesn't inherit locked features", async () => {
  await play();
  const gates = OrrinMobile.framework.fetchView('gated_features_view');
  if (!gates) throw new Error('no gates');
  expect(gates.isFeatureLocked('faction')).toEqual({ locked: true, lvl_req: 15 });
  expect(gates.getAllLockedBannerClassIds()).toEqual(['home_bounty_blitz_banner', 'home_faction_quest_banner']);
  OrrinMobile.setUser({ user: { u_id: 1002 } });
  expect(gates.isFeatureLocked('faction')).toEqual({ locked: false, lvl_req: false });
  expect($('.gated-badge')).toHaveLength(0);
});

test('a feature that this version has no text for gets a general explanation', async () => {
  await play();
  showGatedInfo({ info_id: 'longships', unlock_lvl: 40, unlocked: false });
  expect(panel()).toMatch(/^Feature Locked! DEFEAT! .* Unlock at Level 40 Continue$/);
});
