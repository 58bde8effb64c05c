import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import { fails, type GameServer } from '../../../testing/server';
import { Router } from '../../application';
import { chat } from '../../application/navigation/screens';
import type { Quest, QuestOutcome } from '../answers';

const WOLVES: Quest = { id: 7, name: 'Hunt the Grey Wolves', en: 0, cash_val: 90, xp: '+6 XP', rate: 40 };
const TOVE = { u_id: 1002, name: 'Old <b>Tove</b>' };

let server: GameServer;

/** Does a quest with this outcome. */
async function doQuest(outcome: Partial<QuestOutcome>): Promise<void> {
  const quest_response: QuestOutcome = { txn: true, cash: '+90', xp: '+6 XP', ...outcome };
  server = await startGame({ answers: { 'do_quest/7': { quests: [WOLVES], quest_response } } });
  Router.redirect({ quests: [WOLVES] });
  await tap('.quest-action');
}
const card = () => $('#inline_card_container').text();

test.each<[string, Partial<QuestOutcome>, string]>([
  ['an ally', { alliance_assist: { squad_user: TOVE } }, 'quest_ally_assist_name'],
  ['room for an ally', { alliance_assist: { space_avail: '1' }, can_share_contract: true }, 'quest_no_ally_assist'],
  ['room for an ally, but no contracts', { alliance_assist: { space_avail: 1 } }, ''],
  ['no room', { alliance_assist: { space_avail: 0 }, can_share_contract: true }, ''],
  ['nothing', { alliance_assist: null }, ''],
])('a result with %s links to the matching card, which can be opened again', async (_what, outcome, link) => {
  await doQuest(outcome);
  for (const _ of [1, 2]) {
    expect($('#quest_response_results_container:not(.hide) #quest_ally_assist a').attr('id') ?? '').toBe(link);
    if (link) await tap(`#${link}`);
    expect(card() !== '').toBe(link !== '');
    if (link) await tap('#inline_card_container .alert-close');
  }
});

test('the button for a message closes the card before the composer opens', async () => {
  await doQuest({ alliance_assist: { squad_user: TOVE } });
  await tap('#quest_ally_assist_name');
  expect(card()).toContain(TOVE.name);
  const compose = vi.spyOn(chat(), 'renderPrivateMessageComposer').mockImplementation(() => expect(card()).toBe(''));
  await tap('#quest_send_message');
  expect(compose).toHaveBeenCalledExactlyOnceWith(TOVE);
});

test.each([
  ['sent', { response: { txn: true } }, 'Stamina Boost sent!'],
  [
    'refused with a reason for this ally',
    { txn: false, sent: { 1002: 'Tove has had enough.' } },
    'Tove has had enough.',
  ],
  ['sent, with only a message in the response', { response: { msg: 'Perhaps.' } }, 'Stamina Boost sent!'],
  ['sent, with another `txn` outside of the response', { txn: false, response: { txn: true } }, 'Stamina Boost sent!'],
  ['refused in the response', { txn: true, response: { txn: false, msg: 'Not today.' } }, 'Not today.'],
  ['lost', fails(500), 'lost the connection'],
])('a boost that is %s shows the result', async (_how, answer, words) => {
  await doQuest({ alliance_assist: { squad_user: TOVE } });
  Object.assign(server.answers, { 'send_boosts/2': answer, 'refresh_user/': {} });
  await tap('#quest_ally_assist_name');
  await tap('#quest_send_stamina_boost');
  expect(server.requests.find(({ path }) => path === 'send_boosts/2')?.data).toMatchObject({
    'target_ids[]': ['1002'],
  });
  expect($('#game_container').text()).toContain(words);
});
