import { expect, onTestFinished, test } from 'vitest';
import { GAME_PATHS } from '../server/hosts/addresses';
import { newPlayer, type Player } from './player';

const SCRIPT = 'document.title = `hacked`';

const TEXTS = [
  ['markup', `"'><img src="/" onerror="${SCRIPT}"><script>${SCRIPT}</script>{{name}}&lt;`],
  ['a word without end', 'Hrafnagaldur'.repeat(20)],
  ['right-to-left writing and emoji', '\u202eصيد الذئاب الرمادية 👩‍👩‍👧‍👦🐺'],
] as const;

test.each(TEXTS)('%s in every name and message neither runs nor breaks a screen', async (_, text) => {
  const player = await newPlayer();
  player.server.world.beginning = { level: 3 };
  await putIntoAnswers(player, text);
  await player.open();
  await player.signIn();
  await player.sees('Wolf Cloak');
  await player.tap('Collect Rewards');
  await player.sees('Congratulations!');
  await player.tap('Continue');
  await player.sees('Currently in:');

  await player.tap('Adventures');
  await player.sees('Mend the Nets');
  await player.press(player.page.locator('.place.locked').first());
  await player.sees('Location Locked');
  await player.press(player.page.getByLabel('Close'));

  await player.startQuest('Chase Off the Seal');
  await player.sees('Missing Items!');
  await player.tap('Buy all items');
  await player.sees('It left, but on its own terms.');
  // Tapped, the news makes way for what it covers.
  await player.press(player.page.getByText('It left, but on its own terms.'));
  await player.tap('Ask for Help');
  await player.sees('The horn has been blown.');

  expect(player.complaints).toEqual([]);
  expect(await player.page.title()).toBe('Skarnvald');
});

test.each(TEXTS)('%s in names and articles neither runs nor breaks the way to help', async (_, text) => {
  const player = await newPlayer();
  await putIntoAnswers(player, text);
  await player.open();
  await player.signIn();
  await player.sees('Currently in:');

  await player.tap('More');
  await player.tap('My Account');
  await player.sees('Other Accounts');
  await player.tap('More');
  await player.tap('FAQ/Support');
  await player.press(player.page.getByText('Why is the sea so cold?'));
  await player.sees('a list of complaints');
  await player.press(player.page.getByLabel('Close'));
  await player.tap('Help');
  await player.press(player.page.locator('.help-menu-button').first());
  await player.press(player.page.getByText('How adventures work'));
  await player.sees('marks what you lack');
  await player.press(player.page.getByLabel('Close'));

  expect(player.complaints).toEqual([]);
  expect(await player.page.title()).toBe('Skarnvald');
});

test.each(TEXTS)(
  '%s in names and tales neither runs nor breaks a fight, a daily quest or a battle pass',
  async (_, text) => {
    const player = await newPlayer();
    await putIntoAnswers(player, text);
    await player.open();
    await player.signIn();
    await player.sees('Currently in:');

    await player.press(player.page.locator('#home_battles_wrapper'));
    await player.sees('Little Bjarke');
    await player.press(player.page.locator('.attack-user-action').first());
    await player.sees('Your Attack Strength was');
    await player.press(player.page.locator('#bb_expand_fight_results'));
    await player.sees('Armed Weapons');
    await player.press(player.page.locator('.gains'));
    await player.sees('Clan Help');

    await player.press(player.page.locator('#bb_fight_back_to_list'));
    await player.press(player.page.locator('#nav_shop'));
    await player.tap('Loot');
    await player.press(player.page.locator('.show-daily-goals'));
    await player.sees('Three Broken Noses');
    await player.press(player.page.locator('.dq-quest-item-img-wrapper').first());
    await player.sees('Quest Reward!');
    await player.tap('Ok, got it');

    await player.tap('Home');
    await player.press(player.page.locator('#bb_home_battle_pass'));
    await player.sees('XP BP');
    await player.press(player.page.locator('.bp-reward-info').first());
    await player.sees('It is added to what you have');
    await player.tap('Continue');
    await player.press(player.page.locator('.bp-header-desc'));
    await player.sees('Keep busy');
    await player.tap('Continue');
    await player.tap('Challenges');
    await player.sees('Challenges Help');

    expect(player.complaints).toEqual([]);
    expect(await player.page.title()).toBe('Skarnvald');
  },
);

test.each(TEXTS)('%s in heroes and settings neither runs nor breaks their screens', async (_, text) => {
  const player = await newPlayer();
  player.server.world.firstStage = 'char_select';
  await putIntoAnswers(player, text);
  await player.open();
  await player.signIn();
  await player.tap('Collect Reward');
  await player.tap('Continue');
  await player.sees('Select Your Character!');
  await player.press(player.page.locator('#char_7'));
  await player.sees('Requires:');
  await player.press(player.page.locator('#char_4'));
  await player.look();
  await player.press(player.page.locator('#char_info .button'));
  await player.sees('You Have Selected ...');

  for (const { more } of player.server.world.players.values()) more.ftue_key = '';
  await player.page.reload();
  await player.tap('More');
  await player.tap('Settings');
  for (const pane of ['General', 'Fight', 'Alerts']) {
    await player.tap(pane);
    await player.look();
  }

  expect(player.complaints).toEqual([]);
  expect(await player.page.title()).toBe('Skarnvald');
});

test.each(TEXTS)('%s from those who fight along neither runs nor breaks what lies over a battle', async (_, text) => {
  const player = await newPlayer();
  await putIntoAnswers(player, text);
  await player.open();
  await player.signIn();
  await player.press(player.page.locator('#bb_home_bosses'));
  await player.press(player.page.locator('.bb_start_boss').first());
  await player.tap('Select');
  await player.press(player.page.locator('.bb_boss_attack'));
  await player.sees('health dmg!');
  await player.press(player.page.locator('#boss_response_results'));

  await player.tap('Activity');
  await player.page.getByPlaceholder('Say something').fill('Aim for the teeth!');
  await player.tap('Send');
  await player.sees('Aim for the teeth!');
  for (const [tab, content] of [
    ['Feed', 'Aim for the teeth!'],
    ['Summary', 'has dealt'],
    ['Info', 'Damage Dealt'],
    ['Rewards', 'Kill Reward'],
  ] as const) {
    await player.tap(tab);
    await player.sees(content);
  }
  await player.press(player.page.locator('#header_back'));
  await player.tap('Leaders');
  await player.sees('Total Actions');
  await player.press(player.page.locator('#header_back'));
  await player.tap('Share');
  await player.tap('Share Settings');
  await player.sees('Set Helper Max Dmg');

  expect(player.complaints).toEqual([]);
  expect(await player.page.title()).toBe('Skarnvald');
});

/** Before each text that is meant to be read. Those begin with a capital, what programs read doesn't. */
async function putIntoAnswers({ context }: Player, text: string): Promise<void> {
  const isForGame = ({ pathname }: URL) => GAME_PATHS.test(pathname);
  await context.route(isForGame, async (route) => {
    const response = await route.fetch();
    const json = JSON.parse(await response.text(), (_, value) =>
      typeof value === 'string' && /^[A-Z][a-z]/.test(value) ? `${text} ${value}` : value,
    );
    await route.fulfill({ response, json });
  });
  onTestFinished(() => context.unrouteAll({ behavior: 'ignoreErrors' }));
}
