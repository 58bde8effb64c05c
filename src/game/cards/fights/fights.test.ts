/*
 * Plays the bounty and battle royale cards through a started game whose server answers are set by
 * path. The bounty tests tap the button and wait for `server.idle()` before they look at the page,
 * the requests and the events; the match tests render a result and read the card. The server and
 * the list of events are shared variables that are renewed before each test, so answers and events
 * don't leak from one test into the next.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import { fails, type GameServer } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { battleRoyale, inlineCard } from '../../application/navigation/screens';
import { type Bounty, openBountyCard } from './bounty';
import type { MatchResult } from './royale';

let server: GameServer;
let sentEvents: string[];
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  sentEvents = [];
  OrrinMobile.framework.subscribe({ handleEvent: (...[event]) => void sentEvents.push(event) }, 'app');
});

const container = () => $('#inline_card_container');
const tapCard = (selector: string) => tap(`#inline_card_container ${selector}`);

const bounty: Bounty = {
  profile: { u_id: 1003, name: 'Ketil' },
  response: { bounty_list_label: 'Bounties', cost: 500 },
};

test.each([
  ['home_view' as const, true],
  ['chat_view' as const, false],
])('a bounty is paid once, and closing its card from %s sends an event: %s', async (context, isTold) => {
  const outcome = vi.spyOn(OrrinMobile.framework, 'getPersistentView');
  // The end of the path tells the two requests apart: 1 is the payment that is counted below, 0
  // supplies the data of the card.
  server.answers['do_add_to_hitlist_target/1003/1'] = { response: { txn: true, msg: 'Posted' } };
  server.answers['do_add_to_hitlist_target/1003/0'] = bounty;
  OrrinMobile.setFullscreenContext(context);
  await openBountyCard(inlineCard(), bounty.profile);
  // Opening the card may have sent events already. What the list holds at the end comes from the
  // taps.
  sentEvents = [];
  // Nothing is awaited between the two taps, so the second one comes before the first is answered.
  tapCard('.bb_place_hit');
  tapCard('.bb_place_hit');
  await server.idle();
  expect(server.requests.filter(({ path }) => path.endsWith('/1003/1'))).toHaveLength(1);
  expect([container().length, $('#bounty_confirm_response_results .note').text()]).toEqual([0, 'Posted']);
  expect(sentEvents.includes('inline_card_dismissed')).toBe(isTold);
  expect(outcome).toHaveBeenCalledWith('profile_response_panel_view', 'ProfileResponsePanelView');
});

test("the card of a bounty closes after a lost answer, so that the player doesn't pay twice", async () => {
  server.answers['do_add_to_hitlist_target/1003/1'] = fails(500);
  inlineCard().render('bounty_confirm', bounty, true);
  tapCard('.bb_place_hit');
  await server.idle();
  expect($('#attribute_response_panel_contents').text()).toContain('lost the connection');
  expect(container()).toHaveLength(0);
});

/**
 * The amounts are there although their flags are false. A card that looked at the amounts alone
 * would show 25 and 9.
 */
const nothing = { ranked_fp_result: false, ranked_fp: { quantity: 25 }, xp_payout: { result: false, xp_amount: 9 } };

// Ranks and flags come as numbers or as text. Rank 3 would get a button to watch the match, but no
// match runs here, so it gets the leaderboard as well.
test.each<[string, MatchResult['player_stats'], string, string]>([
  ['the winner', { rank: '1', placed: 0 }, 'Victory!', 'Leaderboard'],
  ['the second', { rank: 2, placed: '1' }, 'Well fought!', 'Leaderboard'],
  ['a player whose match is already over', { rank: 3 }, 'Defeated', 'Leaderboard'],
])('the card at the end of a match for %s', (_, player_stats, title, button) => {
  inlineCard().render('battle_royale_game_over_modal', { player_stats, payout_result: nothing }, true);
  expect(container().find('h2').text()).toBe(title);
  expect(container().find('footer button').first().text().trim()).toBe(button);
  expect(container().find('.amount, .prize')).toHaveLength(0);
});

test('the leaderboard button leads to the lobby, which opens on its leaderboard', async () => {
  server.answers['load_battle_royale/'] = {};
  const player_stats = { rank: 1 };
  // An empty `payout_result` is valid, because each reward in it is optional.
  inlineCard().render('battle_royale_game_over_modal', { player_stats, payout_result: {} }, true);
  tapCard('.bb-br-leaderboard');
  await server.idle();
  expect([battleRoyale().page_override, container().length]).toEqual(['leaderboard', 0]);
});
