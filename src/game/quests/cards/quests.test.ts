/*
 * Opens cards in a started game, taps their buttons and checks what the player sees next. The
 * setup before each test starts a new game and keeps its server and its card view, which all the
 * tests use. Answers have to be in `server.answers` before the tap that asks for them, and tests
 * with a request wait for `server.idle()` before they read its result. Purchases go through `buy`,
 * which hands back the spy that stands in for the quest's row.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { goToAdventure } from '../../cards/destinations';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { Quest, RequiredItem } from '../answers';
import type { QuestPurchase } from './answers';

const QUEST: Quest = { id: 4, name: 'Steal a Map', en: 5, cash_val: 120, xp: '+6 XP', rate: 40 };

let server: GameServer;
let card: InlineCardView;

beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  card = OrrinMobile.framework.fetchView('inline_card') as InlineCardView;
});

const container = () => $('#inline_card_container');
const tapCard = (selector: string) => tap(`#inline_card_container ${selector}`);

/**
 * Need and cost are strings by default, so the price is only right if they are converted: '2' ×
 * '1500' is 3,000.
 */
const item = (name: string, fields: Partial<RequiredItem> = {}): RequiredItem => ({
  id: 1,
  name,
  src: '',
  qty: 1,
  need: '2',
  cost: '1500',
  upkeep: 5,
  ...fields,
});

test('only missing items are listed and added to the price', () => {
  card.render('missing_quest_items', {
    q_id: 7,
    items: [item('Axe'), item('Bow', { need: 0 }), item('Cloak', { need: 1 })],
  });
  // The bow is left out because nothing of it is needed. jQuery joins the texts of the headings
  // without a separator.
  expect(container().find('.row h3').text()).toBe('AxeCloak');
  // Two axes at 1,500 and one cloak at 1,500 make 4,500.
  expect(text(container())).toContain('Total Cost: 4,500 coins');
  expect(container().find('footer').text().trim()).toBe('Buy All Items');
});

test("an item that can't be bought leads to its quest", async () => {
  // The quest id in this answer matches `QUEST`, so the row to highlight at the end is
  // `#quest_entry_4`.
  server.answers['find_quest_by_item/12'] = { q_id: 4 };
  server.answers['load_quest/'] = { quests: [QUEST] };
  const map = item('Map', { link: 'quests/#11' });
  const key = item('Key', { link: 'quests/drops/#12', need: 0 });
  card.render('missing_quest_items', { q_id: 7, items: [map, key, item('Axe')] });
  expect(container().find('.row .bb_quest_drop').data('link')).toBe('quests/#11');
  tapCard('footer .bb_quest_drop');
  // The card has to close at the tap itself, before any answer is awaited.
  expect(container().length).toBe(0);
  await server.idle();
  expect($('#quest_entry_4').hasClass('border-yellow')).toBe(true);
});

test('a card can open a quest of another location', async () => {
  const quest = { name: 'Fog', en: 1, cash_val: 5, xp: '+1', rate: 0 };
  // Two quests are sent, so that highlighting the first one instead of the requested one would
  // fail the test.
  server.answers['do_location/2/quest/4'] = { quests: [3, 4].map((id) => ({ ...quest, id })) };
  card.render('modal', 'You need a key.');
  goToAdventure(card, 2, 4);
  expect(container().length).toBe(0);
  await server.idle();
  expect($('.border-yellow').attr('id')).toBe('quest_entry_4');
});

async function buy(answer: { quest_response: QuestPurchase } | ReturnType<typeof fails>) {
  const doQuest = vi.fn();
  server.answers['do_quest_buy/7'] = answer;
  card.render('missing_quest_items', { q_id: 7, items: [item('Axe')], quest_item_view: { doQuest } });
  tapCard('.bb_buy_quest_items_card');
  await server.idle();
  return doQuest;
}

test('the quest is done again after its items were bought', async () => {
  const doQuest = await buy({ quest_response: { txn: true, itm_prchs: true, items: [{ name: 'Axe' }] } });
  // The row gets the bought items as the second argument. The first one stays undefined.
  expect(doQuest).toHaveBeenCalledExactlyOnceWith(undefined, [{ name: 'Axe' }]);
  expect(container().length).toBe(0);
});

test.each([
  ['a low income', { txn: false, act: { class: 'land-buy' } }, 'Low Income'],
  ['a reason from the server', { txn: false, msg: 'The market is <b>closed</b>.' }, 'The market is closed.'],
  ['no reason', { txn: false }, "can't be bought"],
])('a refused purchase of items with %s shows a card', async (_why, quest_response, expected) => {
  // Awaiting `buy` first matters, because the refusal card is only there once the answer has been
  // handled.
  expect(await buy({ quest_response })).not.toHaveBeenCalled();
  expect(text(container())).toContain(expected);
});

test('the player is told about a lost answer to a purchase', async () => {
  expect(await buy(fails(500))).not.toHaveBeenCalled();
  expect($('#attribute_response_panel_contents').text()).toContain('lost the connection');
});
