import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import type { InlineCardView } from '../inline-card-view';

let server: GameServer;
/** Events sent on the channel "faction_wars". */
let sentEvents: unknown[];

beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  sentEvents = [];
  OrrinMobile.framework.subscribe({ handleEvent: (...event) => void sentEvents.push(event) }, 'faction_wars');
});

const card = () => OrrinMobile.framework.fetchView('inline_card') as InlineCardView;
const refills = () => requestedPaths().filter((path) => path.startsWith('do_refill'));

const header = { tokens: 79 };
const response = { txn: true, msg: 'Spend them well.', header, data: { u_id: 7, token: 67 } };

test.each([
  [{}, 'Buy 67 Tokens 4 FP'],
  [{ cost: 9, refill_amount: '80' }, 'Buy 80 Tokens 9 FP'],
])('the card for missing war tokens sells more: %o', async (offer, words) => {
  server.answers['do_refill_war_tokens/'] = { response };
  card().render('no_tokens', offer);
  expect(text('#bb_buy_tokens_inline_card')).toBe(words);
  tap('#bb_buy_tokens_inline_card');
  expect($('#inline_card_container').length).toBe(0);
  // A card that opens during the request stays open.
  card().render('modal', 'Hello');
  await server.idle();
  expect(sentEvents).toEqual([
    ['tokens_purchased', 'Spend them well.'],
    ['wars_header_change', header],
  ]);
  expect(text('#inline_card_container')).toBe('Hello');
});

test.each<[string, Replies['do_refill_war_tokens/'], string]>([
  ['refused', { response: { txn: false, msg: 'There is no war.' } }, 'There is no war.'],
  ['answered without a result', {}, 'Unable to Purchase Tokens'],
  ['lost', fails(500), 'We lost the connection'],
])('a refill of war tokens that is %s shows the reason and refreshes the war', async (_how, answer, words) => {
  server.answers['do_refill_war_tokens/'] = answer;
  card().render('no_tokens', {});
  tap('#bb_buy_tokens_inline_card');
  await server.idle();
  expect(text('#attribute_response_panel_contents')).toContain(words);
  expect(sentEvents).toEqual([['wars_header_change', {}]]);
});

test("the panel counts down to the next token, and refills the player's own tokens", async () => {
  server.answers['do_refill_war_tokens/1001'] = { response };
  card().buyTokens(12, 3000, 90);
  expect(text('#panel_contents')).toContain('12/3,000 (more in 1:30)');
  tap('.bb_token_panel_buy');
  await server.idle();
  expect(refills()).toEqual(['do_refill_war_tokens/1001']);
  expect($('#panel_contents').length).toBe(0);
});

test('tokens can be bought for a guild member whose profile is open', async () => {
  server.answers['load_user_data/7'] = { user: { u_id: 7, name: 'Ylva', lvl: 61 } };
  server.answers['do_refill_war_tokens/7'] = { response };
  $('#game_content').append('<div id="fw_user_profile_contents"></div>');
  card().buyTokens(12, 300, false, 7);
  expect(text('#panel_contents')).toContain('Loading...');
  await server.idle();
  expect(text('#panel_contents')).toMatch(/^Ylva ?Level 61 .* 12\/300 War/);
  tap('.bb_token_panel_buy');
  await server.idle();
  expect(sentEvents.at(-1)).toEqual(['tokens_gifted', { u_id: 7, qty: 67 }]);
  expect(player()).toMatchObject({ attributes: { u_id: 1001 } });
});
