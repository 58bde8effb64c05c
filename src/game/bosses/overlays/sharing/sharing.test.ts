import $ from 'jquery';
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import type { Framework } from '../../../../framework/index';
import type { ShareOptions } from '../../../../platform/play-services';
import { startGame } from '../../../../testing/game';
import { tap, text } from '../../../../testing/player';
import { fails, type GameServer, type Replies } from '../../../../testing/server';
import { OrrinMobile } from '../../../application';
import { BossModel } from '../../boss-model';
import type { BossBattleData } from '../../record';
import { partyOf } from '../../testing';
import { shareBattle } from './share-battle';
import { tiersOf } from './tiers';

const BOSS: BossBattleData = { id: 7, u_id: 1001, s_ts: 99, type: 'coop', name: 'Old Smoke', link: '[boss]' };
const levels = (low: number, mid: number, high: number) => ({
  low: { level: low, num: 5 },
  mid: { level: mid, num: 10 },
  high: { level: high, num: '15' },
});
const party = (tiers = levels(20, 40, 60)) =>
  partyOf({
    _id: 5,
    start_ts: 98,
    tier: { low: 1, mid: 0, high: 2 },
    info_tiers: { facebook: levels(-1, -1, 1), myspace: tiers },
    invites: { low: 'L', mid: 'M', high: 'H' },
  });
const raid = (s_ts = 99): BossBattleData => ({ ...BOSS, type: 'raid', s_ts, raid_object: party() });

let server: GameServer;
let plugin: MockInstance<Framework['plugin']>;
beforeEach(async () => {
  server = await startGame();
  plugin = vi.spyOn(OrrinMobile.framework, 'plugin');
});
afterEach(() => void vi.restoreAllMocks());

function open(boss: BossBattleData): BossModel {
  const model = new BossModel(boss);
  shareBattle({ model });
  return model;
}
const isOpen = () => $('#boss_share_panel_contents').length > 0;
const answer = (answers: Replies) => Object.assign(server.answers, answers);
/** Returns the invite codes of all shared links. */
const invited = () =>
  plugin.mock.calls
    .flatMap(([name, , args]) => (name === 'ZEPShare' ? (args as ShareOptions[]) : []))
    .map(({ url }) => new URL(url).searchParams.get('invite'));

test.each([
  [levels(20, 40, 60), 'pass', ['Level 1 - 20 1/5', 'Level 21 - 59 0/10', 'Level 60+ 2/15']],
  [levels(-1, 40, 60), 'pass', ['Level 1 - 59 0/10', 'Level 60+ 2/15']],
  [levels(20, 40, 60), 'fb', ['Private Invite 2/15']],
])('a raid with the tiers %j on the network "%s" offers %j', (tiers, network, names) => {
  expect(tiersOf(party(tiers), network).map(({ name, places }) => `${name} ${places}`)).toEqual(names);
});

test('the link of a raid contains the invite code of the chosen tier', async () => {
  const model = open(raid());
  expect($('#bb_share_raid_link')).toHaveLength(0);
  await tap('[data-tier="mid"]');
  expect(text('#boss_share_panel_contents .row')).toContain('Level 21 - 59');
  await tap('#bb_share_raid_link');
  answer({ 'refresh_raid_invite_code/7/1001/98/mid': { result: true, msg: 'NEW' } });
  await tap('.bb-refresh-invite-link');
  shareBattle({ model });
  await tap('[data-tier="mid"]');
  await tap('#bb_share_raid_link');
  expect(invited()).toEqual(['M', 'NEW']);

  // The chosen tier isn't kept for another raid, and a public raid needs no code.
  open({ ...raid(100), pub: true });
  await tap('#bb_share_raid_link');
  expect(invited()).toEqual(['M', 'NEW', null]);
});

test('the switch shows the state on the server, also after refusals and lost answers', async () => {
  const model = open(raid());
  answer({ 'refresh_user/': {}, 'do_load_boss_new/7/1001/99': fails(500) } as Replies);
  const toggle = '#raid_share_public_toggle';
  for (const [reply, isPublic] of [
    [fails(500), false],
    [{ txn: false, msg: 'No.' }, false],
    [{ pub: true }, true],
    [{ msg: 'It is over.' }, true],
  ]) {
    answer({ 'toggle_public/7': reply } as Replies);
    await tap(toggle);
    expect([$(toggle).prop('checked'), Boolean(model.get('pub'))]).toEqual([isPublic, isPublic]);
  }
  expect([$('.bb-share-tier').length, $('#bb_share_world_chat').length]).toEqual([0, 1]);
});

test('a raid is shown as public if the server has made it public but the answer got lost', async () => {
  const combo = (stamina: number) => ({ attack_heal_combo: { last_amounts: { stamina, energy: stamina } } });
  const model = open({ ...raid(), ...combo(20) } as BossBattleData);
  answer({
    'refresh_user/': {},
    'toggle_public/7': fails(500),
    'do_load_boss_new/7/1001/99': { boss: { pub: true, ...combo(15) } },
  } as object as Replies);
  await tap('#raid_share_public_toggle');
  expect([$('#raid_share_public_toggle').prop('checked'), $('.bb-share-tier').length]).toEqual([true, 0]);
  // The battle's button still shows the amount that the player has chosen.
  expect(model.get('attack_heal_combo')?.last_amounts?.stamina).toBe(20);
});

test('the next link has the new invite code even if the answer with that code got lost', async () => {
  const load = 'do_load_boss_new/7/1001/99';
  open(raid());
  await tap('[data-tier="mid"]');
  const invites = { low: 'L', mid: 'NEW', high: 'H' };
  const renewed = { ...raid(), raid_object: { ...party(), invites } };
  answer({ 'refresh_raid_invite_code/7/1001/98/mid': fails(502), [load]: { boss: renewed } });
  await tap('.bb-refresh-invite-link');
  await tap('#bb_share_raid_link');
  expect(invited()).toEqual(['NEW']);
});

test.each([
  ['the battle has a link', '[boss]', true, 'Boss Shared!', [['[boss]', 'job']]],
  ['the battle has no link', undefined, true, 'Unable to Share Boss.', []],
  ['the chat is not connected', '[boss]', false, 'Unable to Share Boss.', []],
])('sharing in the chat shows whether it worked when %s', async (_when, link, connected, told, posted) => {
  const chat = OrrinMobile.framework.fetchObject('chat_engine');
  if (!chat) throw new Error('no chat');
  vi.spyOn(chat, 'qSetup').mockResolvedValue(connected);
  const post = vi.spyOn(chat, 'postDirect').mockReturnValue();
  open({ ...BOSS, link });
  await tap('#bb_share_job_chat');
  expect([text('.toast'), post.mock.calls, isOpen()]).toEqual([told, posted, false]);
});

test('sharing in the guild chat fails for players without a guild', async () => {
  const chat = OrrinMobile.framework.fetchObject('chat_engine');
  if (!chat) throw new Error('no chat');
  vi.spyOn(chat, 'qSetup').mockResolvedValue(true);
  const post = vi.spyOn(chat, 'postDirect').mockReturnValue();
  for (const [hasGuild, told] of [
    [false, 'Unable to Share Boss.'],
    [true, 'Boss Shared!'],
  ] as const) {
    chat.setFaction(hasGuild);
    open({ ...BOSS, link: '[boss]' });
    await tap('#bb_share_faction_chat');
    expect(text('.toast')).toBe(told);
  }
  expect(post.mock.calls).toEqual([['[boss]', 'faction']]);
});

test("the panel stays open if the guild's message board refuses the boss", async () => {
  open(BOSS);
  answer({ 'request_boss_help/1001/7/99': { txn: false, msg: 'You have no guild.' } });
  await tap('#bb_share_faction_board');
  expect([text('.toast'), isOpen()]).toEqual(['You have no guild.', true]);
  answer({ 'request_boss_help/1001/7/99': { txn: true, msg: 'They know.' } });
  await tap('#bb_share_faction_board');
  expect([text('.toast'), isOpen()]).toEqual(['They know.', false]);
});

test('the owner can limit the damage of helpers within the allowed range', async () => {
  const hlp_dmg = { current_helper_dmg: '300', min_helper_dmg: '100', max_helper_dmg: '1,000' };
  const model = open({ ...BOSS, hlp_dmg });
  await tap('#bb_share_settings');
  for (let taps = 0; taps < 3; taps++) await tap('#bb_boss_reduce_helper_dmg');
  expect([text('output'), model.get('hlp_dmg')?.current_helper_dmg]).toEqual(['100', 100]);
  const isSaved = () => !$('#boss_helper_dmg_saved').hasClass('hide');
  answer({ 'set_max_helper_dmg/7/100': { txn: false, msg: 'Too little.' } });
  await tap('#bb_boss_save_helper_dmg');
  expect(text('#game_container')).toContain('Too little.');
  expect(isSaved()).toBe(false);
  answer({ 'set_max_helper_dmg/7/100': {} });
  await tap('#bb_boss_save_helper_dmg');
  expect(isSaved()).toBe(true);
});
