/*
 * Follows links through the real router in a started game and checks what comes out: the requests
 * that reach the test server and the screens that are opened. Nearly all tests go through
 * `follow`, which clears both records, follows one link, waits for the server and returns what was
 * recorded. Calls to the footer and the goals are left out of the screens, so the expected lists
 * hold just what the link itself is about.
 */
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { type Call, recordScreens } from '../../../testing/screens';
import { fails, type GameServer, type Replies } from '../../../testing/server';
import { OrrinMobile } from '../index';
import { player } from '../session/player';
import { Router } from './router';

let server: GameServer;
let asked: Call[];

beforeEach(async () => {
  server = await startGame();
  // The recorder needs the framework of the game just started, so this comes after `startGame`.
  asked = recordScreens(OrrinMobile.framework);
});

/** Follows the link and returns the requests and the screens that it opened. */
async function follow(link: string, answers: Record<string, object> = {}, params?: Record<string, unknown>) {
  // The home screen can load in every test. A test that passes its own answer for this path
  // replaces the empty one, because it is spread later.
  server.answers = { 'load_home_new/': {}, ...answers } as Replies;
  server.requests.length = 0;
  // Emptied in place: a new array would no longer be the one that the recorder fills.
  asked.length = 0;
  // Even an empty object counts as parameters and takes the first way, which skips the "?invite"
  // check of `redirectFromStub`.
  if (params) Router.redirectWithArray(link.split('/'), params);
  else Router.redirectFromStub(link);
  // The router starts its requests without returning a promise, so wait for the server before
  // reading the records.
  await server.idle();
  return {
    paths: server.requests.map(({ path }) => path),
    data: server.requests.map(({ data }) => data),
    screens: asked.filter(([operation]) => !/^(footer|goals)\./.test(operation)),
  };
}

const HOME = ['load_home_new/'];

// Ids are checked and reordered before they enter a path: "boss/view/12/34/56" names the owner
// first, but the request starts with boss 34. A missing or non-numeric id leaves only the home
// screen. Segments are decoded once and encoded again, so "%2E%2E" is refused like "..", a
// backslash becomes "%5C" and "a%2Bb==" becomes "a%2Bb%3D%3D".
test.each([
  ['/home', HOME],
  ['nowhere/12', HOME],
  ['quests/help/12/34', ['load_home_new/', 'do_quest_help/12/34']],
  ['play', []],
  ['boss/view/12/x/34', HOME],
  ['boss/view/12/34/56', ['do_load_boss_new/34/12/56/']],
  ['boss/raid/77', ['do_load_raid/77/']],
  ['boss/raid/..', HOME],
  ['boss/raid/%2E%2E', HOME],
  ['boss/raid/..\\do_buy', ['do_load_raid/..%5Cdo_buy/']],
  ['battle/help_attack/7/1\\..\\..\\do_buy', [...HOME, 'do_help_attack/7/1%5C..%5C..%5Cdo_buy']],
  ['minigame/help_friend/7/12', HOME],
  ['minigame/help_friend/7/12/3', [...HOME, 'minigame_help_friend/7/12/3']],
  ['profile/recruit/', HOME],
  ['profile/recruit/a%2Bb==', [...HOME, 'do_contract_help_sr/a%2Bb%3D%3D']],
  ['play/punch/7/12', ['do_punch_help/12/7']],
  ['raid', ['load_bosses_new/raid']],
])('the link %s sends the requests %j', async (link, paths) => {
  const answers = Object.fromEntries(paths.map((path) => [path, {}]));
  expect((await follow(link, answers)).paths).toEqual(paths);
});

// These screens open without a request. "x" is no id, so the list of minigames opens, while 3
// opens the minigame. Guild 0 means no guild and leads to the list of guilds.
test.each([
  ['battle', 'battle_view.showFight'],
  ['battle/bounty', 'battle_view.showHitlist'],
  ['minigame/play/x', 'mini_game_list_view.render'],
  ['minigame/play/3', 'quest_view.showMinigame'],
  ['gift', 'gifts_view.render'],
  ['gift/received', 'game_alert_view.render'],
  ['faction/view/0', 'faction_list_view.showFactionList'],
  ['arena', 'battle_arena.render'],
])('the link %s opens %s', async (link, operation) => {
  const { paths, screens } = await follow(link);
  // Compares the names of the operations only, not their arguments.
  expect([paths, screens.map(([name]) => name)]).toEqual([[], [operation]]);
});

test("a guild link opens that guild, or the player's own", async () => {
  expect((await follow('factions/profile/55/')).screens).toEqual([
    ['faction_view.renderFactionExternal', '55', true, false, false, undefined],
  ]);
  // The id is stored as a number but arrives as the text "8", because `idPath` turns ids into path
  // segments.
  player().set({ faction_id: 8 });
  expect((await follow('faction')).screens[0]?.[1]).toBe('8');
});

// "name" is no number, so the link falls back to the player's own id, 1001 in this game. The own
// profile opens as a full screen, another player's in the modal.
test.each([
  ['profile/user/1001', 1001, 'profile_view.loadProfile'],
  ['profile/user/name', 1001, 'profile_view.loadProfile'],
  ['profile/user/77', 77, 'profile_modal.setUser'],
])('the link %s shows player %i', async (link, id, operation) => {
  const answer = { profile: { user_id: id } };
  const { screens } = await follow(link, { [`view_profile/${id}`]: answer });
  expect(screens).toEqual([[operation, answer]]);
});

// The order matters: the help request is sent from the callback of `goHome`, so the card is drawn
// after the home screen and not under it.
test('the result of helping a friend appears over the home screen', async () => {
  const messageFor = async (link: string, path: string, answer: object) => {
    const { screens } = await follow(link, { [path]: answer });
    expect(screens.map(([operation]) => operation)).toEqual(['home_view.render', 'inline_card.render']);
    // A recorded call is the operation followed by its arguments, so index 2 is the text after
    // 'modal'.
    return screens[1]?.[2];
  };
  // The tags go and the entities are decoded, then the plain text is escaped again. The name
  // therefore reaches the card as "&lt;Thor&gt;" and not as a tag.
  const attack = { response: { msg: '<b>&lt;Thor&gt;</b> won.<br>You helped.' } };
  expect(await messageFor('battle/help_attack/7/1', 'do_help_attack/7/1', attack)).toBe(
    '&lt;Thor&gt; won. You helped.',
  );
  expect(await messageFor('quests/request_help/7/1', 'do_quest_help/7/1', { response: { msg: 'Done' } })).toBe('Done');
  // An empty answer is still an answer, so the card appears with its fallback text.
  expect(await messageFor('quests/request_help/7/1', 'do_quest_help/7/1', {})).toBe('Unable to Help!');
  // Minigame answers hold the message at the top level, not under `response`.
  expect(await messageFor('minigame/help_friend/7/1/2', 'minigame_help_friend/7/1/2', { msg: 'A key' })).toBe('A key');
});

test.each([
  ['quests/help/12/34', 'do_quest_help/12/34'],
  ['play/punch/7/12', 'do_punch_help/12/7'],
])("if the answer to the help link %s gets lost, the player's record reloads", async (link, path) => {
  // Compare the last two requests only: the quest link loads the home screen first, the punch link
  // doesn't.
  expect((await follow(link, { [path]: fails(500) })).paths.slice(-2)).toEqual([path, 'refresh_user/']);
});

// "77&invite=x9" is split at "&" into the raid and the invitation. With an invitation the path has
// no slash at the end, unlike the plain raid link.
test('the invitation code in a raid link is sent to the server', async () => {
  const { paths, data } = await follow('boss/raid/77&invite=x9', { 'do_load_raid/77': { boss: {} } });
  expect([paths, data[0]?.invite]).toEqual([['do_load_raid/77'], 'x9']);
});

test.each([
  ['boss/raid/77', 'do_load_raid/77/'],
  ['boss/view/12/34/56', 'do_load_boss_new/34/12/56/'],
  ['profile/user/77', 'view_profile/77'],
  ['alliances', 'load_clan/'],
])('if the server refuses the link %s, the player stays where they are', async (link, path) => {
  const refused = { [path]: { response: { txn: false, msg: 'Too late' } } };
  // No second request follows the refusal, not even one for the home screen.
  expect((await follow(link, refused)).paths).toEqual([path]);
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

// Campaign and reward links take the id and the feature from the segments or from the parameters.
// Plain objects inherit a property named "constructor", so that row makes sure that such a name
// leads home like an unknown feature.
test.each([
  ['campaignrewards/news/9', {}, 'load_social_new', { campaign_id: '9' }],
  ['campaignrewards/x/9/y/raid', {}, 'load_bosses_new/raid', { campaign_id: '9' }],
  ['campaignrewards', { feature: 'raid', campaign_id: '9' }, 'load_bosses_new/raid', { campaign_id: '9' }],
  ['campaignrewards', { feature: 'constructor' }, 'load_home_new/', {}],
  ['rewards/x/5', {}, 'load_home_new/', { reward_id: '5' }],
  ['rewards', { feature: 'raid', campaignid: '5' }, 'load_bosses_new/raid', { reward_id: '5' }],
] as const)('the link %s with %j requests %s', async (link, params, path, expected) => {
  const { paths, data } = await follow(link, { [path]: {} }, params);
  expect(paths).toEqual([path]);
  // Extra fields in the data are allowed, so `{}` demands no particular field.
  expect(data[0]).toMatchObject(expected);
});

// This text goes straight to `submitInviteCode`, so no home screen is loaded.
test.each([true, false])('an invite code is redeemed, and a toast shows the result: %s', async (txn) => {
  const answers = { 'do_submit_invite_code/': { submit_code_response: { txn, msg: 'Well' } } };
  const { paths, data, screens } = await follow('?invite_code=x9&x=1', answers);
  expect([paths, data[0]?.code]).toEqual([['do_submit_invite_code/'], 'x9']);
  const operation = txn ? 'successResponse' : 'failureResponse';
  // The last argument is `ABOVE_CARDS`, which keeps the toast visible over a card.
  expect(screens).toEqual([[`generic_response_view.${operation}`, 'Well', 'z-2500']]);
});
