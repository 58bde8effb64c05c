/** The elements to tap on a tour through the screens of all features, including some cards and panels. */
export const TOUR = [
  '#bb_home_quests',
  '.quest-action',
  '#header_back',
  '#bb_header_heal',
  '.bb_close_panel',
  ...visits('#nav_home', [
    '#nav_news',
    '#nav_clan',
    '#daily_goals_view_button',
    '#bb_home_battle_arena',
    '#bb_home_battle_pass',
    '#bb_home_battle_royale',
    '#bb_home_battles',
    '#bb_home_boosts',
    '#bb_home_bosses',
    '#bb_home_gifts',
    '#bb_home_guild',
    '#bb_home_hitlist',
    '#bb_home_inventory',
    '#bb_home_invite',
    '#bb_home_invite_friends',
    '#bb_home_land',
    '#bb_home_lottery',
    '#bb_home_minigame',
    '#bb_home_rival',
  ]),
  '#nav_shop',
  '.show-crates',
  '.show-loyalty',
  '.show-loot',
  ...visits('#nav_more', [
    '#menu_bank',
    '#menu_chat',
    '#menu_help',
    '#menu_leaderboard',
    '#menu_messages',
    '#menu_profile',
    '#menu_settings',
    '#menu_support',
  ]),
  '#nav_home',
];

function visits(from: string, taps: string[]): string[] {
  return taps.flatMap((tap) => [from, tap]);
}

export interface Screen {
  tap: string;
  /** Milliseconds from the server's last answer until the screen is drawn. */
  time: number;
  /** Names of endless animations, which use up a phone's battery. */
  endless: string[];
}

/** Runs in the page. Each tap waits until the previous one is answered and drawn. */
export async function tour({ taps, rounds }: { taps: string[]; rounds: number }): Promise<Screen[]> {
  const { $ } = (window as unknown as { libraries: { $: { active: number } } }).libraries;
  const rest = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  const answered = () =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ initiatorType }) => initiatorType === 'xmlhttprequest')
      .map(({ responseEnd }) => responseEnd);
  // Spinners don't count: they are only visible while the player waits.
  const isEndless = ({ effect, animationName }: CSSAnimation) =>
    effect?.getTiming().iterations === Number.POSITIVE_INFINITY && animationName !== 'spin';

  const screens: Screen[] = [];
  for (const tap of Array<string[]>(rounds).fill(taps).flat()) {
    const element = document.querySelector<HTMLElement>(tap);
    if (!element) throw new Error(`there is no ${tap} to tap`);
    performance.clearResourceTimings();
    const tapped = performance.now();
    element.click();
    do await rest();
    while ($.active);
    const time = performance.now() - Math.max(tapped, ...answered());
    const endless = (document.getAnimations() as CSSAnimation[]).filter(isEndless);
    screens.push({ tap, time, endless: endless.map(({ animationName }) => animationName) });
  }
  return screens;
}
