import { afterEach, expect, vi } from 'vitest';
import { startPhase } from '../server/event-battles/clock';
import { type Player, test } from './player';

/** Fields that the server always sends as real booleans. */
const BOOLEAN_FIELDS = ['txn', 'result', 'enabled'];

/** Converts numbers and booleans in an answer to text, and lists to maps, as some versions of the server send them. */
function withTextValues(value: unknown, field = ''): unknown {
  if (typeof value === 'number') return `${value}`;
  if (typeof value === 'boolean') return BOOLEAN_FIELDS.includes(field) ? value : `${Number(value)}`;
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([name, item]) => [name, withTextValues(item, name)]));
}

/** Elements to tap, starting at the home screen, and one that appears at the end. */
const WALKS: [...taps: string[], result: string][] = [
  ['#bb_home_quests', '.quest-li'],
  ['#bb_home_quests', '.quest-action', '.gains'],
  ['#bb_home_battles', '#battle_list li'],
  ['#bb_home_battles', '.attack-user-action', '.gains'],
  ['#bb_home_bosses', '.boss-entry'],
  [
    '#bb_home_bosses',
    '.bb_start_boss',
    '.boss-chooser-select',
    '.bb_boss_attack',
    '#boss_response_results:visible',
    '#bb_boss_back_to_list',
    '.boss-entry',
  ],
  ['#bb_home_hitlist', '.battle-bounty-attack-action', '.gains'],
  ['#bb_home_rival', '#game_content .row'],
  ['#bb_header_heal', '.bb_close_panel'],
  ['#bb_home_land', '.land-action'],
  ['#bb_home_minigame', '.minigame-play'],
  ['#bb_home_minigame', '.minigame-play', '.minigame-day_shooter-target', '#minigame_response_results'],
  ['#bb_home_minigame', 'li:has(.icon-chip) .minigame-play', '#highroller_deal_card_button', '.playing-card .corner'],
  [
    '#bb_home_minigame',
    'li:has(.icon-arrow) .minigame-play',
    '.minigame-start-button-action',
    '#minigame-shoot-button',
    '.shot-verdict',
  ],
  ['#bb_home_inventory', '.item-info'],
  ['#bb_home_battle_pass', '.bp-path'],
  ['#bb_home_battle_pass', '.next-tier', '.bp-unlock-tier'],
  ['#bb_home_battle_royale', '#br_join_lobby'],
  ['#bb_home_battle_royale', '#br_view_rewards', '.ranked'],
  ['#bb_home_battle_arena', '#battle_arena_join_now_button', '.ba_join_char'],
  ['#nav_shop', '.vital-action'],
  ['#nav_shop', '.show-loyalty', '.item-action'],
  ['#nav_shop', '.show-crates', '.open-crate', '#inline_card_container'],
  ['#nav_shop', '.show-loot', '.open-chest', '#inline_card_container'],
  ['#nav_shop', '.show-loot', '.lc-history-content-title', '#inline_card_container'],
  ['#nav_shop', '.show-loot', '.show-daily-goals', '.dq-quest-item-img-wrapper', '#inline_card_container'],
  ['#bb_home_guild', '#create_faction', '#create_faction_button'],
  ['#bb_home_guild', '.faction-view-action', '#faction_info_container'],
  ['#bb_home_guild', '.faction-view-action', '.bb_faction_members', '.ranked'],
  [
    '#bb_home_guild',
    '.faction-view-action',
    '#faction_war_status_button',
    '.bb_go_to_faction_war',
    '.war-lobby .buttons',
  ],
  ['#bb_home_gifts', '.gift'],
  ['#bb_home_gifts', '.show-share', '.share_gift', '.bb_inviter_user'],
  ['#bb_home_boosts', '.boost-kind'],
  ['#bb_home_boosts', '.bb_send_energy', '.send_boosts_button'],
  ['#nav_news', '.feed-entry'],
  ['#nav_news', '.home-show-activity', '#game_activity_list .row', '#news_panel_contents'],
  ['#header_alerts', '.gift'],
  ['#nav_clan', '.bb_hire_ally'],
  ['#nav_clan', '.show-captains', '.clan-member'],
  ['#nav_clan', '.hired_tip', '#generals_tip_contents'],
  ['#bb_home_lottery', '#lottery_content .stones'],
  ['#bb_home_lottery', '#my-tickets-button', '#lottery_tickets'],
  ['#bb_home_lottery', '#draw-results-button', '.prize-table'],
  ['.bb_daily_reward_icon', '#gp_goal'],
  ['.bb_daily_reward_icon', '.bb_achievement', '.achievement'],
  ['.user-skill-action', '.trophy-case-item-container', '.bb-trophy-case-equip'],
  ['.user-skill-action', '.contract'],
  ['.user-skill-action', '[data-tab="stats"]', '.figures'],
  ['.user-skill-action', '[data-tab="vanity"]', '.bb_equip_vanity, .bb_unequip_vanity'],
  ['#nav_more', '#menu_leaderboard', '.ranked'],
  ['#nav_more', '#menu_messages', '.letter'],
  ['#nav_more', '#menu_bank', '#inline_card_container'],
  ['#nav_more', '#menu_settings', '[data-pane="alert"]', '#alert_settings_pane'],
  ['#nav_more', '#menu_settings', '[data-pane="fight"]', '#fight_settings_pane'],
  ['#nav_more', '#menu_support', '.row'],
  ['#nav_more', '#menu_help', '.help-menu-button'],
];

async function signInWith(player: Player, translate: (answer: unknown) => unknown): Promise<void> {
  player.server.world.beginning = { level: 12, cash: 5000, axe: 2, skillPoints: 3, lootChests: 1 };
  await player.context.route('**/web/mobile/**', async (route) => {
    const isAnswer = !route.request().url().includes('login_tp_user');
    const response = await route.fetch();
    await route.fulfill(isAnswer ? { response, json: translate(await response.json()) } : { response });
  });
  startPhase(player.server.world, 'join');
  await player.open();
  await player.signIn();
}

async function walk({ page }: Player, steps: string[]): Promise<string[]> {
  // Wait until the home screen has replaced everything from the last walk. Before that, the footer ignores taps.
  await page.locator('#loading_panel').waitFor({ state: 'hidden' });
  await page.locator('.cover').last().waitFor({ state: 'hidden' });
  await page.locator('#home_content').waitFor();
  const [result, ...taps] = steps.map((selector) => page.locator(selector).first()).reverse();
  for (const button of taps.reverse()) await button.dispatchEvent('click');
  await result?.waitFor();
  // Some parts of a screen load later.
  await page.waitForFunction(() => !document.querySelector('.waiting'));
  const screen = await page.locator('body').evaluate(visibleContent);
  await page.locator('#nav_home').dispatchEvent('click');
  return screen;
}

/** Runs in the page. Returns broken pictures and all texts, without countdowns, the header and the footer. */
function visibleContent(page: Element): string[] {
  const parts = [...page.querySelectorAll<HTMLElement>('*:not(#game_header *, #game_footer *)')].filter(
    (part) => part.offsetParent && [...part.childNodes].some((node) => node.nodeType === 3 && node.textContent?.trim()),
  );
  const broken = [...page.querySelectorAll<HTMLImageElement>('img.broken')].map(({ className }) => className);
  return [
    ...broken,
    ...parts.map((part) => {
      const text = part.textContent.replace(/\s+/g, ' ').replace(/\d+:[\d:]+|\d+[hms]\b/g, '');
      return part.closest('.disabled, .grey, [disabled]') ? `${text} (off)` : text;
    }),
  ];
}

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** Enough for all screens of the game, one after the other. */
const timeout = 360_000;

test('screens look the same when the server sends numbers and booleans as text, and lists as maps', {
  timeout,
}, async ({ newPlayer }) => {
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  // Stop the clock: jackpots and guilds grow with time, and the two players are never at the same point.
  vi.useFakeTimers({ toFake: ['Date'] });
  const [normal, asText] = [await newPlayer(), await newPlayer()];
  await Promise.all([signInWith(normal, (answer) => answer), signInWith(asText, withTextValues)]);
  for (const steps of WALKS) {
    const [expected, screen] = await Promise.all([walk(normal, steps), walk(asText, steps)]);
    expect(expected?.length).toBeGreaterThan(0);
    expect(screen, steps.join(' ')).toEqual(expected);
  }
  expect([normal.problems, asText.problems]).toEqual([[], []]);
});
