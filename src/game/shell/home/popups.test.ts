/*
 * Checks which card the home screen opens by itself, and when it may open again. `start` begins a
 * game, replaces the drawing of inline cards with a spy and stops the date at noon. `greetings`
 * then draws one home screen and returns the keys of the cards it asked for, while `wait` moves
 * the date between draws. Flags and times stored by one draw affect the next, so the order of
 * calls within a test matters. Two tests start their own game without these replacements.
 */
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { startGame } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { tap, text } from '../../../testing/player';
import { OrrinMobile, player } from '../../application';
import type { HomeAnswer } from '../../application/answers';
import { card, dailyRewards, home, inlineCard } from '../../application/navigation/screens';
import type { User } from '../../models/user';

/**
 * In seconds, like the times that the popups store.
 */
const DAY = 86400;
const REWARDS = { response: { msg: 'Choose!' } };
const DAILY = { time_rem: 60 };
const GUILD = { id: 7, tag: 'OAR', name: 'Oars' };
/**
 * Months count from 0, so this is in May. It is local time, which leaves half a day until the
 * player's midnight in any time zone.
 */
const NOON = new Date(2031, 4, 6, 12);

let framework: Framework;
let user: User;
let opened: MockInstance;

async function start(platform = 'Android'): Promise<void> {
  await startGame({ device: { device: { ...phone, platform } } });
  ({ framework } = OrrinMobile);
  user = player();
  // The cards are recorded but not drawn.
  opened = vi.spyOn(inlineCard(), 'render').mockReturnValue();
  // Only the date is faked. Timers keep running, so awaited work can still finish.
  vi.useFakeTimers({ now: NOON, toFake: ['Date'] });
}
beforeEach(() => start());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Draws a home screen, and returns the keys of the cards that it opens. */
async function greetings(answer: HomeAnswer = {}, fromLaunch = false): Promise<unknown[]> {
  // Forgets the calls of earlier draws but keeps the replacement in place.
  opened.mockClear();
  await home().render(answer, fromLaunch);
  return opened.mock.calls.map(([key]) => key);
}
/**
 * Moves the date without running any timers. Negative seconds turn it back.
 */
const wait = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);

test('only the most important news of an answer opens a card', async () => {
  // The fields stand in the order of importance, which the loop below relies on.
  const answer: HomeAnswer = {
    raid_games_comp: { place: 1 },
    account_link_reward: { image: '/coins.png', rb_name: '25 FP' },
    campaign_rewards: { campaign_id: 7 },
    rewards: REWARDS,
    faction_quest_reward: { rewards: [] },
    offline_achievements: { cash_earned: 5 },
    suggested_faction: GUILD,
  };
  // The same fields, but all empty: an empty record must not open a card.
  const none = Object.fromEntries(Object.keys(answer).map((field) => [field, []]));
  expect(await greetings(none, true)).toEqual([]);
  const shown: unknown[] = [];
  // `Object.keys` makes its list once, so fields can be deleted during the loop. Each draw must
  // open the card of the first field left: the first has all seven, the last only
  // `suggested_faction`.
  for (const field of Object.keys(answer) as (keyof HomeAnswer)[]) {
    shown.push(...(await greetings(answer, true)));
    delete answer[field];
  }
  expect(shown).toEqual([
    'raid_games_comp',
    'account_link_reward_modal',
    'campaign_reward_modal',
    'view_reward',
    'faction_quest_reward_collect_view',
    'offline_achievement',
    'faction_recommendation',
  ]);
});

test('some cards open only right after the start of the game', async () => {
  // `fromLaunch` is false here, so the launch cards aren't even checked.
  expect(
    await greetings({ offline_achievements: { cash_earned: 5 }, daily_rewards: DAILY, suggested_faction: GUILD }),
  ).toEqual([]);
});

test('the card that asks for a rating opens once', async () => {
  framework.setFlag('pop_rate_us_modal');
  expect(await greetings()).toEqual(['feedback']);
  // Opening the card deleted the flag.
  expect(await greetings()).toEqual([]);
});

test("the support team's message and the daily rewards open once a day, by the player's own clock", async () => {
  // The daily rewards have their own screen, so they are missing from the keys of `greetings` and
  // are counted here.
  const daily = vi.spyOn(dailyRewards(), 'render').mockReturnValue();
  await greetings({ daily_rewards: {} }, true);
  expect(daily).not.toHaveBeenCalled();
  user.set({ warning_message: 'Hello' });
  // Both are due, and the warning goes first. Its time is then stored, so the second draw gets to
  // the daily rewards and returns no key.
  expect(await greetings({ daily_rewards: DAILY }, true)).toEqual(['warning_modal']);
  expect(await greetings({ daily_rewards: DAILY }, true)).toEqual([]);
  expect(daily).toHaveBeenCalledOnce();

  // From noon this leads to 23:59:59. One second later it is midnight and both are due again,
  // though only twelve hours have passed: the calendar day counts, not 24 hours.
  wait(DAY / 2 - 1);
  expect(await greetings({ daily_rewards: DAILY }, true)).toEqual([]);
  wait(1);
  expect(await greetings({ daily_rewards: DAILY }, true)).toEqual(['warning_modal']);
  await greetings({ daily_rewards: DAILY }, true);
  expect(daily).toHaveBeenCalledTimes(2);

  // The stored time is now in the future, as if the clock had been wrong.
  wait(-9 * DAY);
  // Without the check for future times, the warning would stay away until the clock had caught up
  // with the stored time.
  expect(await greetings({ daily_rewards: DAILY }, true)).toEqual(['warning_modal']);
});

test('players with room for friends are asked to invite some once a month', async () => {
  expect(await greetings({}, true)).toEqual([]);
  // As strings, '9' would be greater than '10' and leave no room, so the counts must be compared
  // as numbers.
  user.set({ gen_friend: '9', gen_max_friend: '10' } as object);
  expect(await greetings({}, true)).toEqual(['view_npp_invite']);
  // Exactly 30 days are 2592000 seconds, which isn't yet more than `MONTH`. The next second is.
  wait(30 * DAY);
  expect(await greetings({}, true)).toEqual([]);
  wait(1);
  // An unknown number of friends counts as room for more.
  user.unset('gen_friend');
  expect(await greetings({}, true)).toEqual(['view_npp_invite']);
});

// `openFirstDuePopup` checks neither condition itself, so the home screen has to hold the cards
// back before calling it.
test('no card opens during the tutorial, or when a link leads to another screen', async () => {
  const inTutorial = vi.spyOn(user, 'isInFtue').mockReturnValue(true);
  expect(await greetings({ rewards: REWARDS }, true)).toEqual([]);
  inTutorial.mockReturnValue(false);
  vi.spyOn(OrrinMobile, 'deepLinkExists').mockReturnValue(true);
  expect(await greetings({ rewards: REWARDS }, true)).toEqual([]);
});

// The columns are the number of refusals, the days since the last one and whether the question may
// open. The wait grows with the refusals: three days are enough after one, but 30 are too few
// after two.
test.each([
  ['never refused', 0, 0, true],
  ['refused once, two days ago', 1, 2, false],
  ['refused once, three days ago', 1, 3, true],
  ['refused twice, a month ago', 2, 30, false],
  ['refused twice, two months ago', 2, 60, true],
])('iOS may ask for push messages: %s', async (_case, refusals, days, isAsked) => {
  vi.useRealTimers();
  await start('iOS');
  const status = vi.spyOn(framework, 'qPlugin').mockResolvedValue('notDetermined');
  framework.writeInteger('ios_push_notif_preprompt_dismissals', refusals);
  // Without a refusal this stores 0 instead of a time.
  framework.writeInteger('time_of_last_ios_push_notif_preprompt_dismissal', refusals && Date.now() / 1000 - days * DAY);
  expect(await greetings()).toEqual(isAsked ? ['native_notif_preprompt_modal'] : []);
  // If the status can't be read, a reward still opens, and the question itself stays closed
  // instead of making the draw fail.
  status.mockRejectedValue(false);
  expect(await greetings({ rewards: REWARDS })).toEqual(['view_reward']);
  expect(await greetings()).toEqual([]);
});

// Starts the game directly, because the texts of the real cards are read and `start` would keep
// them from being drawn.
test('new players on iOS get their first items before they are asked for push messages', async () => {
  vi.useRealTimers();
  const answers = { get_npp_rewards: { npp_rewards: [{ src: 'axe.png', name: 'Axe', att: 2, def: 1 }] } };
  const server = await startGame({ device: { device: { ...phone, platform: 'iOS' } }, answers });
  ({ framework } = OrrinMobile);
  vi.spyOn(framework, 'qPlugin').mockResolvedValue('notDetermined');
  framework.notify('ftue_completed', 'home');
  await server.idle();
  await expect.poll(() => text('#inline_card_container h2')).toBe("You're part of the clan");
  // Collecting the items makes way for the question, which had to wait behind them.
  await tap('#bb_collect_npp_rewards');
  expect(text('#inline_card_container h2')).toBe('Turn on Push Notifications!');
});

test('players in the browser of an iPhone are offered the app until they have refused three times', async () => {
  vi.useRealTimers();
  await startGame();
  ({ framework } = OrrinMobile);
  // This offer opens through `card()`, not through the inline card that `start` replaces.
  const offer = vi.spyOn(card(), 'render').mockReturnValue();
  await home().render({});
  expect(offer).not.toHaveBeenCalled();
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 (iPhone)');
  await home().render({});
  expect(offer).toHaveBeenCalledExactlyOnceWith('install_ios_app');

  // A stored time that is still ahead holds the offer back. Once it is deleted, the count of 3
  // does the same on its own, so the single call from above remains.
  framework.writeInteger('apple_native_install_ts', Math.floor(Date.now() / 1000) + 60);
  await home().render({});
  framework.deleteItem('apple_native_install_ts');
  framework.writeInteger('apple_native_install_count', 3);
  await home().render({});
  expect(offer).toHaveBeenCalledOnce();
});
