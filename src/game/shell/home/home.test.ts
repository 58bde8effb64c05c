/*
 * Drives the home screen of a started game against a test server and checks what the player reads,
 * where taps lead and which requests go out. A game is started before each test, and the tests
 * share its server and framework through two variables. A typical test sets the server's answers,
 * draws the screen with `home().render`, taps something and waits for `server.idle()` before it
 * looks at the page. Answers therefore have to be in place before the tap or notice that requests
 * them. Spies and fake clocks are undone after each test.
 */
import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { home, inlineCard } from '../../application/navigation/screens';

/**
 * Both are assigned in `beforeEach`, so they are still undefined while the tables of `test.each`
 * are built. Read them inside a test body only.
 */
let server: GameServer;
let framework: Framework;

// The framework is read from `OrrinMobile` after the start has finished. The parentheses are
// needed: without them the brace would open a block instead of a destructuring assignment.
beforeEach(async () => {
  server = await startGame();
  ({ framework } = OrrinMobile);
});
// Runs after failed tests too. A fake clock left behind would stand still in the next test, and
// whatever waits for a timer there would hang.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("the rows show the player's progress", async () => {
  // Some counts are strings and some are numbers, and both must give the same text: '5' of 5 reads
  // "5/5". The income of 12345 is shortened to "12.3k", and 99 rivals already read "99+".
  const stats = {
    income: 12345,
    upkeep: 300,
    hired_generals: '5',
    max_hired: 5,
    friend_generals: 2,
    max_friend: 5,
    total_attack: 40,
    total_defense: 31,
    rival_count: 99,
    battle_wins: 12,
    battle_kills: 3,
    inv_weapons: 4,
    inv_armour: 0,
  };
  // The angle brackets show that names are inserted as text. Parsed as markup, `<Bay>` would
  // become an element and drop out of the expected sentence.
  await home().render({
    stats,
    location: { loc_name: 'Frost <Bay>', loc_cnt: 12, loc_complete: 3, loc_prog: 25 },
    bosses_badge: '3',
    battle_royale_enabled: true,
    battle_arena: { is_active: false, locked: true, min_lvl: 12, ts: 60 },
  });
  expect(text('#bb_home_quests')).toBe('ADVENTURES Currently in: Frost <Bay> 3 of 12 Adventures Completed (25%)');
  expect(text('#bb_home_battles')).toBe('BATTLE CHIEFTAINS 12 Wins, 3 Kills');
  expect(text('#bb_home_land')).toBe('EMPIRE +12.3k hr. income -300 clan upkeep');
  expect(text('#bb_home_inventory')).toBe('INVENTORY Total battle strength: 40 31 4 Weapons 0 Armour');
  // The colour depends on whether the row is full: 5 of 5 is looked up in moss, 2 of 5 in amber.
  expect([text('#bb_home_invite .text-moss'), text('#bb_home_invite .text-amber')]).toEqual(['5/5', '2/5']);
  expect([text('#bb_home_rival .badge'), text('#home_bosses_badge')]).toEqual(['99+', '3']);
  expect(text('#bb_home_battle_arena')).toContain('Unlocks at level 12');
  // The locked arena has a row that names the level, found by id above, but it must lack the class
  // that is counted here.
  expect($('.bb_home_battle_royale').length).toBe(1);
  expect($('.bb_home_battle_arena').length).toBe(0);

  // `bosses_badge` only counts as a text, and the battle royale is hidden without `stats`.
  const none: object = { location: {}, battle_pass: [], lottery: {} };
  // Typing `none` as `object` hides its fields from the type checker, which lets an empty array
  // stand where a record is declared. Empty records must count as absent, so neither the lottery
  // nor the battle pass gets a row.
  await home().render({ bosses_badge: 3, battle_royale_enabled: true, ...none });
  expect(text('#bb_home_quests')).toBe('ADVENTURES');
  expect($('#home_content .badge, #bb_home_battle_royale, #bb_home_lottery, #bb_home_battle_pass').length).toBe(0);
});

test('the back button returns to the tapped row, the footer to the top of the page', async () => {
  // Rounded because browsers may report fractions of a pixel. A missing wrapper counts as 0.
  const scrolled = () => Math.round($('#page_wrapper').scrollTop() ?? 0);
  const long = { stats: {} as never, battle_royale_enabled: true };
  // The server gives the same long answer as the first draw, so that the page is still high enough
  // to scroll to 150 if it is loaded again on the way back.
  Object.assign(server.answers, { 'load_battle_list/': { battle: [] }, 'load_home_new/': long });
  await home().render(long);
  $('#page_wrapper').scrollTop(150);
  await tap('#bb_home_battles');
  expect(scrolled()).toBe(0);
  await tap('#header_back');
  expect(scrolled()).toBe(150);

  // The page stands at 150 when the row is tapped again, so the 0 below shows that the footer
  // drops the remembered position.
  await tap('#bb_home_battles');
  await tap('#nav_home');
  expect(scrolled()).toBe(0);
});

// Each row holds the button, the context it must open and the target in the analytics event. An
// undefined target means that the tap must log nothing.
test.each([
  ['#bb_home_quests', 'quest_list_view', 'quests'],
  ['#bb_home_bosses', 'boss_list_view', 'boss'],
  ['#bb_home_battles', 'fight_list_view', 'battle'],
  ['#bb_home_invite', 'squad_view', 'invite'],
  ['#bb_home_rival', 'fight_rival_list_view', 'rivals'],
  ['#bb_home_hitlist', 'fight_hitlist_list_view', 'hitlist'],
  ['#bb_home_minigame', 'mini_game_view', 'minigame'],
  ['#bb_home_inventory', 'inventory_view', 'inventory'],
  ['#bb_home_land', 'land_view', 'land'],
  ['#bb_home_gifts', 'gifts_received_view', 'gift'],
  ['#bb_home_boosts', 'boosts_modal_view', undefined],
  ['#bb_home_battle_royale', 'battle_royale_lobby_view', 'battle_royale'],
  ['#bb_home_battle_arena', 'battle_arena_view', 'arena'],
  ['#bb_home_battle_pass', 'battle_pass_rewards_view', undefined],
  ['#bb_home_lottery', 'lottery_view', undefined],
  ['#bb_home_guild', 'faction_list_view', undefined],
])('%s opens %s, and the back button returns home', async (button, context, target) => {
  // Replaces the whole set of answers, and serves all rows of the table. `load_home_new/` is there
  // for the way back.
  server.answers = {
    'load_quest/': { quests: [] },
    'load_bosses_new/coop': { bosses: [] },
    'load_battle_list/': { battle: [] },
    'load_clan/': { clan: [] },
    'get_gifts/': { gifts: [] },
    'get_boost_count/': {},
    'load_battle_royale/': { lobby_view_data: { is_active_lobby: false } },
    'get_battle_arena_header_data/': { is_active: false },
    'get_battle_arena_lobby_data/': {},
    'load_lottery_data/': { lottery_data: {} },
    'load_minigame_list/all': { minigames: [] },
    'load_rivals/top_rivals': { rivals: [] },
    'load_hitlist/': { battle: [], type: 'hitlist' },
    'load_inventory_new/1': { inventory: {} },
    get_battle_pass_reward_data: { tiers: [{ tier: 1 }] } as never,
    'load_land/': { land: {} },
    'load_sorted_faction_list/1/member_count/0': { faction_list: { factions: [] } },
    'load_home_new/': {},
    'get_carousel_data/': {},
  };
  const user_progress = {
    curr_tier: 0,
    next_tier: 1,
    curr_xp_to_tier: 0,
    total_xp_to_tier: 9,
    curr_tier_xp_progress_percent: 0,
  };
  // The battle royale, battle pass and lottery rows are drawn only if the answer has their data,
  // so without these fields there would be nothing to tap.
  await home().render({
    stats: {} as never,
    battle_royale_enabled: true,
    battle_pass: { is_active: false, name: '', event_info: '', end_ts: 0, time_remaining: '', user_progress },
    lottery: { current_jackpot: 1, estimated_next_draw_in: 1 },
  });
  // The spy starts after the draw, so the exact comparison below covers only what the tap and the
  // opened screen log.
  const log = vi.spyOn(OrrinMobile, 'logAnalyticsEvent');
  tap(button);
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe(context);
  expect(log.mock.calls).toEqual(target ? [['home', { interface: 'button', target }]] : []);
  OrrinMobile.catchBackButton();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), text('#app_title')]).toEqual(['home_view', 'HOME']);
  // Counts the matches of three selectors together. A card container left open beside the home
  // content would make it 2, as would a home screen drawn twice.
  expect($('#home_content, #card_container, #inline_card_container')).toHaveLength(1);
});

test('the bosses button opens a running raid or else the latest list, and is ignored during a request', async () => {
  server.answers['load_bosses_new/raid'] = server.answers['load_bosses_new/world'] = { bosses: [] };
  // The stored type is there from the start, yet the first tap must load the raids: a running raid
  // goes before the remembered list.
  framework.writeString('last_boss_type', 'world');
  await home().render({ raid_active: true });
  tap('#bb_home_bosses');
  // Tapped while the request for the raids is still under way. If this tap were merely queued, a
  // quest request would appear between the two paths checked at the end.
  tap('#bb_home_quests');
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  await server.idle();
  await home().render({});
  tap('#bb_home_bosses');
  await server.idle();
  expect(requestedPaths().slice(-2)).toEqual(['load_bosses_new/raid', 'load_bosses_new/world']);
});

test('countdowns run until their event is over, and show its end', async () => {
  // The clock is replaced before the draw, so that the countdowns create their timers on the fake
  // one.
  vi.useFakeTimers();
  // The events give their time in different forms: seconds left for the calendar, blitz, arena and
  // lottery, but an end time in seconds, as a string, for the battle pass. The `old` calendar
  // without a time left must not hide the one that is running.
  await home().render({
    calendar: { spring: { time_left: 900, next_shot: 40 }, old: { time_left: null, has_shots: true } },
    blitz: { is_active: true, time_left: 2 },
    battle_arena: { is_active: true, locked: false, min_lvl: 1, ts: 3600 },
    battle_pass: {
      is_active: true,
      name: 'The Long Night',
      event_info: '',
      end_ts: String(Math.floor(Date.now() / 1000) + 2),
      time_remaining: '',
      user_progress: undefined as never,
    },
    lottery: { current_jackpot: 500, estimated_next_draw_in: 61 },
  });
  // Reads the four countdowns in a fixed order. An empty text stands for one that is over.
  const times = () =>
    ['#home_challenge_shot_timer', '#home_view_blitz_timer', '#home_view_battle_arena_timer', '#next-draw-timer'].map(
      text,
    );
  expect(times()).toEqual(['0:40', '0:02', '1:00:00', '1:01']);
  expect(text('#bb_home_battle_pass p')).toContain('(2 seconds remain)');
  // After two seconds the blitz (2 - 2) and the battle pass have ended, while the others go on: 40
  // becomes 0:38 and 61 becomes 0:59.
  vi.advanceTimersByTime(2000);
  expect(times()).toEqual(['0:38', '', '59:58', '0:59']);
  expect($('.battle-pass-home-button-timer').length).toBe(0);
  expect(text('#battle_pass_home_button_time_remaining_over:not(.hide)')).toBe('(The Long Night has ended)');

  // A modal context on top of the home screen must not stop the countdowns: after three seconds in
  // all, 40 has become 0:37.
  OrrinMobile.setModalContext('profile_modal_view');
  vi.advanceTimersByTime(1000);
  expect(times()).toEqual(['0:37', '', '59:57', '0:58']);
  // Now 63 seconds have passed, which is beyond both the next shot at 40 and the draw at 61.
  vi.advanceTimersByTime(60_000);
  expect(text('#bb_home_minigame')).toBe('CHALLENGES Ready to Open Calendar!');
  expect(text('#next-draw-timer')).toBe('In Progress...');
  // Set only now, so the new jackpot can come only from a request made after the draw. The new
  // time stands beside `lottery_data`, not inside it as in the answer for the home screen.
  server.answers['load_lottery_data/'] = { lottery_data: { current_jackpot: 150 }, estimated_next_draw_in: 3600 };
  vi.advanceTimersByTime(60_000);
  await server.idle();
  expect(text('#bb_home_lottery')).toContain('1:00:00 CURRENT JACKPOT 150');

  // A draw that is already due shows its state at once, without a countdown having run first.
  await home().render({ lottery: { current_jackpot: 500, estimated_next_draw_in: 0 } });
  expect(text('#next-draw-timer')).toBe('In Progress...');
});

// The last column says whether the links must still be off once the server has answered. That
// holds only while a reward card is open.
test.each([
  ['a reward', { redeem_result: { result: true, rewards: { fp: 5 } } }, true],
  ['a refusal', { redeem_result: { result: false } }, false],
  ['a failure', fails(500), false],
])("links into the game are off until a social network's reward is closed: %s", async (_case, answer, isOff) => {
  const redeemed = { social_incentive: { youtube: { redeemed: true } } };
  // A failure has a `status` and is passed on as it is. The other answers also mark the network as
  // redeemed, even when the reward is refused.
  server.answers['redeem_social_reward/youtube'] = 'status' in answer ? answer : { ...redeemed, ...answer };
  const openWebPage = vi.spyOn(framework, 'openWebPage').mockReturnValue();
  // This spy still calls the real method, so the card is drawn and its button can be clicked
  // below.
  const card = vi.spyOn(inlineCard(), 'render');
  await home().render({ social_incentive: { youtube: { redeemed: false, rewards: { fp: 5 } } } });
  expect(text('.social-link')).toBe('Subscribe +5 FP');
  tap('.social-link');
  expect(openWebPage).toHaveBeenCalledExactlyOnceWith(framework.config('youtube_url'));
  // Checked before the server has answered: the links must go off with the tap itself, as the
  // player is leaving for the web page.
  expect(framework.isFlagSet('disable_deeplinks')).toBe(true);
  await server.idle();
  expect(framework.isFlagSet('disable_deeplinks')).toBe(isOff);
  expect(card.mock.calls).toEqual(isOff ? [['social_incentive_reward', { social_platform: 'youtube', fp: 5 }]] : []);
  // Closes the reward card, which switches the links on again. Where no button is found, jQuery
  // ignores the click, and the flag must be clear anyway.
  $('#inline_card_container .button').first().trigger('click');
  expect(framework.isFlagSet('disable_deeplinks')).toBe(false);

  if ('status' in answer) {
    // After a failure the game loads the user again. The checks below need an answer that marks
    // the network as redeemed, so this case ends here.
    expect(requestedPaths()).toContain('refresh_user/');
    return;
  }
  expect(text('.social-link')).toBe(framework.config('youtube_tag'));
  // A redeemed network must not be redeemed twice: the count stays at the one request from the
  // first tap.
  tap('.social-link');
  expect(requestedPaths().filter((path) => path.startsWith('redeem'))).toHaveLength(1);
});

test('links into the game work again after the page was closed too early', () => {
  framework.setFlag('disable_deeplinks');
  // Creating the view is enough to clear a flag that an earlier session left set. It needs no
  // draw.
  framework.newView('HomeView');
  expect(framework.isFlagSet('disable_deeplinks')).toBe(false);
});

test('the account banner passes on all values from the server, even false ones', async () => {
  const card = vi.spyOn(inlineCard(), 'render');
  // The record mixes true, false and empty values. It is compared as a whole, so leaving out the
  // falsy ones would fail the test.
  const link_state = {
    can_upgrade: false,
    fp_reward: 20,
    show_resend: true,
    email: 'kari@fjord.test',
    lock_email: false,
    warning_msg: '',
  };
  await home().render({ link_state });
  tap('#tessel_id_banner');
  expect(card).toHaveBeenCalledExactlyOnceWith('account_link_modal', link_state);

  // A successful resend takes the banner off the page, without another draw by the test.
  server.answers['submit_link_account_resend/'] = { link_state: { txn: true } };
  tap('.link-acct-resend');
  await server.idle();
  expect($('#tessel_id_banner')).toHaveLength(0);
});

test('the page makes room for the warning below the header', () => {
  // Without a tile both measurements would be 0, and the expected difference of 30 pixels would
  // still fail.
  const top = () => $('#home_content .tile').offset()?.top ?? 0;
  const before = top();
  player().set({ lvl: 12, warning_message: 'Hello' });
  const header = framework.fetchView('header');
  if (header) header.displayWarning(true);
  expect(top()).toBe(before + 30);
});

test('the home screen of a new player reloads at the first level', async () => {
  const loads = () => requestedPaths().filter((path) => path === 'load_home_new/').length;
  // Replaces the game from `beforeEach`, because the player has to be at level 0 from the first
  // load on.
  server = await startGame({ answers: { 'load_user/': { user: { u_id: 1001, lvl: 0, char_sel: false } } } });
  player().set({ lvl: 1 });
  await server.idle();
  // One load from the start and one for the step from level 0 to 1. The later step to level 2,
  // with the quests open, must add none.
  expect(loads()).toBe(2);
  OrrinMobile.setInlineContext('quest_list_view');
  player().set({ lvl: 2 });
  await server.idle();
  expect(loads()).toBe(2);
});

test('after the tutorial the battles are highlighted, and the player gets the first items', async () => {
  const npp_rewards = [{ src: 'axe.png', name: 'Axe', att: 2, def: 1 }];
  const card = vi.spyOn(inlineCard(), 'render');
  // With an empty list the end of the tutorial opens no card.
  server.answers.get_npp_rewards = { npp_rewards: [] };
  framework.notify('ftue_completed', 'home');
  await server.idle();
  expect(card).not.toHaveBeenCalled();
  server.answers.get_npp_rewards = { npp_rewards };
  framework.notify('ftue_completed', 'home');
  // Checked before waiting for the server: the highlight doesn't depend on the items.
  expect($('#home_battles_wrapper').hasClass('ftue-yellow-glow-highlight')).toBe(true);
  await server.idle();
  expect(card).toHaveBeenCalledExactlyOnceWith('view_npp_reward', npp_rewards);
  // Set before the tap, because collecting the items loads the home screen again. The 47 proves
  // that the inventory row shows the new strength.
  server.answers['load_home_new/'] = { stats: { total_attack: 47 } as never };
  await tap('#bb_collect_npp_rewards');
  expect(text('#home_inventory_wrapper')).toContain('47');
});

test('the home screen shows the first items again until the same player has closed their card', async () => {
  const requests = () => requestedPaths().filter((path) => path === 'get_npp_rewards').length;
  player().set({ u_id: 1001 });
  // The request after the tutorial fails, so player 1001 is still owed the items.
  server.answers.get_npp_rewards = fails(500);
  framework.notify('ftue_completed', 'home');
  await server.idle();

  // Another player on the same device must not get them: the count stays at 1.
  player().set({ u_id: 1002 });
  await home().render({}, true);
  expect(requests()).toBe(1);
  player().set({ u_id: 1001 });
  // The first failure showed an error card. It is removed here to show that the failed retry
  // during the next draw opens no new one.
  const errors = $('#connection_card_close').remove();
  await home().render({}, true);
  expect([errors.length, $('#connection_card_close').length]).toEqual([1, 0]);
  server.answers.get_npp_rewards = { npp_rewards: [{ src: 'axe.png', name: 'Axe', att: 2, def: 1 }] };
  // The items come back on an ordinary draw as well as right after the launch.
  for (const fromLaunch of [false, true]) {
    // Players have to reload the page if another request fails. The card is then gone, but was never closed.
    inlineCard().$el.remove();
    await home().render({}, fromLaunch);
    expect(text('#inline_card_container')).toContain('Axe');
  }
  await tap('#bb_collect_npp_rewards');
  await home().render({}, true);
  // One request after the tutorial, one failed retry and two in the loop make 4. The draws for the
  // other player and after collecting add none.
  expect(requests()).toBe(4);
});

test('first items that arrive late cover no other card, and come with the next home screen', async () => {
  const items = held({ npp_rewards: [{ src: 'axe.png', name: 'Axe', att: 2, def: 1 }] });
  server.answers.get_npp_rewards = items;
  player().set({ u_id: 1001 });
  // The id of the waiting player is stored as a string.
  framework.writeString('awaits_first_items', '1001');
  // Not awaited yet: the held answer leaves time to open another card before the items arrive.
  const drawn = home().render({});
  inlineCard().render('modal', { msg: 'Hello' });
  items.release();
  await drawn;
  expect(text('#inline_card_container')).toContain('Hello');
  inlineCard().dismissCard();
  await home().render({});
  expect(text('#inline_card_container')).toContain('Axe');
});

test('other cards still open if the first items keep failing', async () => {
  // The failed request must not end the draw, or the gift in the answer would never be offered.
  server.answers.get_npp_rewards = fails(500);
  player().set({ u_id: 1001 });
  framework.writeString('awaits_first_items', '1001');
  const card = vi.spyOn(inlineCard(), 'render');
  await home().render({ rewards: { title: 'A gift' } as never });
  expect(card).toHaveBeenCalledExactlyOnceWith('view_reward', { title: 'A gift' });
});

test('a panel that replaces the card of the first items stays open', async () => {
  server.answers.get_npp_rewards = { npp_rewards: [{ src: 'axe.png', name: 'Axe', att: 2, def: 1 }] };
  framework.notify('ftue_completed', 'home');
  await server.idle();
  await tap('#hoard_header_button');
  // The items' card is gone and the panel has its content, so clearing away the one must not close
  // the other.
  expect([$('#bb_collect_npp_rewards').length, $('#panel_contents').children().length]).toEqual([0, 1]);
});
