import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, type Replies } from '../../../testing/server';
import { player } from '../../application';
import { shop } from '../../application/navigation/screens';

const BANK = { amount: 124, max: 200, icon_image: '/pig.png', 'bank-image': '/large.png', e_ts: '65' };

async function open(answers: Replies = {}): Promise<GameServer> {
  const user = { u_id: 1001, lvl: 10, char_sel: false, offer_num: 20 } as const;
  const server = await startGame({
    answers: { 'load_user/': { user }, 'load_offers_new/': { offers: {}, piggy_bank: BANK }, ...answers },
  });
  shop().showOffers();
  await server.idle();
  return server;
}

test("the piggy bank's bar is updated by any answer", async () => {
  await open();
  const shown = [text('.show-piggybank')];
  const news = [{ amount: '200' }, { amount: 250, max: 400 }, { amount: 3 }];
  for (const bank of news) {
    player().set({ piggy_bank: { icon_image: '/pig.png', ...bank } });
    shown.push(text('.show-piggybank'));
  }
  expect(shown).toEqual(['124 / 200', '200 / 200', '250 / 400', '3 / 400']);
});

const FULL = { ...BANK, amount: '200' };
const BROKEN = { ...BANK, txn: true, amount: 0, amount_redeemed: 200, user: { offer_num: 220 } };

test.each([
  [BANK, 'save an additional 76 Favor Points.', 0],
  [FULL, 'Your Piggy Bank is full!', 1],
  [{ ...BANK, max: undefined }, 'save an additional 0', 0],
])('the card shows how many favor points are missing: %j', async (bank, words, buttons) => {
  await open({ get_piggy_bank: bank });
  await tap('.show-piggybank');
  expect(text('#generic_modal_content')).toContain(words);
  expect(text('#piggy_bank_timer')).toBe('1:05');
  expect($('#bb_purchase_piggy_bank')).toHaveLength(buttons);
});

test.each([
  ['it has expired', 1, () => vi.waitFor(() => expect(text('#piggy_bank_timer')).toMatch(/^1:0/))],
  ['the server refused to break it', 65, () => tap('#bb_purchase_piggy_bank')],
])('the card loads the current piggy bank after %s', async (_what, e_ts, wait) => {
  const refusal = { txn: false, msg: 'Too late.' };
  const server = await open({ get_piggy_bank: { ...FULL, e_ts }, 'break_piggy_bank/': refusal });
  await tap('.show-piggybank');
  server.answers.get_piggy_bank = BANK;
  await wait();
  expect(text('#generic_modal_content')).toContain('save an additional 76');
});

test.each([{ txn: false, msg: 'Your next bank is on its way.' }, {}])(
  'a bank that was broken cannot be broken again after a lost answer: %j',
  async (noBank) => {
    const server = await open({ get_piggy_bank: FULL, 'break_piggy_bank/': fails(500), 'refresh_user/': {} });
    await tap('.show-piggybank');
    server.answers.get_piggy_bank = noBank as typeof FULL;
    await tap('#bb_purchase_piggy_bank');
    expect($('#generic_modal_container')).toHaveLength(0);
    await tap('.show-piggybank');
    expect($('#bb_purchase_piggy_bank')).toHaveLength(0);
  },
);

const NOTICE = '#attribute_response_panel_contents';

test.each<[Replies['break_piggy_bank/'], string, string, string[]]>([
  [BROKEN, '#generic_modal_container', '200 Favor Points', ['0 / 200', '220']],
  [{ txn: false, msg: 'Too late.' }, NOTICE, 'Too late.', ['200 / 200', '20']],
  [fails(500), NOTICE, 'lost the connection', ['200 / 200', '20']],
])('tapping twice breaks the bank once and shows the result: %j', async (answer, place, words, numbers) => {
  const server = await open({ get_piggy_bank: FULL, 'break_piggy_bank/': answer, 'refresh_user/': {} });
  await tap('.show-piggybank');
  tap('#bb_purchase_piggy_bank');
  await tap('#bb_purchase_piggy_bank');
  expect(text(place)).toContain(words);
  await vi.waitFor(() => expect([text('.show-piggybank'), text('#fp_header_num')]).toEqual(numbers));
  expect(server.requests.filter(({ path }) => path === 'break_piggy_bank/')).toHaveLength(1);
});
