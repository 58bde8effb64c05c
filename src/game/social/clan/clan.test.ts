/*
 * Tests the clan's page as a player uses it, from taps to the requests sent and the text shown.
 * Before each test a new game starts with canned answers, keyed by request path: a circle of two
 * allies and a free place, and two pages of the list. A test calls `open`, replaces some answers
 * with `answer`, taps, and checks the page. The order matters, because an answer replaced after
 * `open` is seen only if the page makes that request again.
 */
import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { clan } from '../../application/navigation/screens';
import type { ClanMember, ClanPage } from './answers';

/**
 * By default an ally is outside the circle and can be sent an energy boost but no gift: the text
 * '0' has to count as no. Stamina is left out, so a row has one active boost button.
 */
const ally = (u_id: number, more: Partial<ClanMember> = {}): ClanMember => ({
  u_id,
  name: `Ally ${u_id}`,
  in_top: false,
  can_en_boost: true,
  can_gift: '0',
  ...more,
});
const FREE = { empty: 1 };
const CIRCLE = [{ u_id: 1, name: 'Ally 1' }, { u_id: 2, name: 'Ally 2' }, FREE];
/**
 * `p_max` is a text while `p_curr` is a number, so the page must cope with both. Page 2 is the
 * last one.
 */
const page = (p_curr: number, ...alliance: ClanMember[]): ClanPage => ({ alliance, p_curr, p_max: '2' });
/**
 * With nothing saved, `savedOrder` falls back to the first sort key and the first filter, which
 * leads to this path.
 */
const FIRST = 'load_sort_filterd_alliance/1/date_added/all';

let server: GameServer;
/**
 * Replaces answers path by path; those not named stay as they were.
 */
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  answer({
    'load_squad/': { top_alliance: CIRCLE, stats: { weapon_count: 10, max_weapons: '10' } },
    [FIRST]: page(1, ally(2, { in_top: true }), ally(3), ally(4, { in_top: undefined })),
    'load_sort_filterd_alliance/2/date_added/all': page(2, ally(5)),
  });
});

/**
 * The list comes by a request of its own after the squad's answer, so waiting for `showCaptains`
 * alone would be too early.
 */
async function open(): Promise<void> {
  await clan().showCaptains();
  await server.idle();
}
const seated = () => texts('.bb_inner_circle_profile > b');
const listed = () => texts('#squad_list_content h3');

test('the page shows the inner circle, and what each ally can be sent', async () => {
  await open();
  expect([seated(), text('.clan-fire > b')]).toEqual([['Ally 1', 'Ally 2'], '2/3']);
  expect($('#squad_member_3 .bb_send_boost')).toHaveLength(1);
  expect($('#squad_member_3 .bb_send_gift')).toHaveLength(0);
  expect($('#bb_clan_callout').hasClass('hide')).toBe(true);
  // 10 of '12' weapons leaves room for more, so the callout must appear, whereas 10 of '10' above
  // hides it. This answer also has no `top_alliance`, hence no seats.
  answer({ 'load_squad/': { stats: { weapon_count: 10, max_weapons: '12' } } });
  await open();
  expect([seated(), $('#bb_clan_callout').hasClass('hide')]).toEqual([[], false]);
});

test.each([{}, { top_alliance: null, alliance: '' }, { top_alliance: [], stats: [] }])(
  'a page without allies shows an empty circle and list: %j',
  async (squad) => {
    answer({ 'load_squad/': squad, [FIRST]: squad });
    await open();
    expect([seated(), text('#squad_list_content')]).toEqual([[], 'No allies here yet.']);
    // Without seats the circle doesn't count as full, so the button remains. `onArc(-1, 0)` puts
    // it in the middle: 12 + 76 * 0.5 = 50 percent.
    expect($('#bb_add_to_inner_circle')).toHaveLength(1);
  },
);

test('no place in a large circle covers another, and the button to add an ally is visible', async () => {
  // Eleven allies and a free place make 12 seats, more than the 5 that fit on the arc, so they
  // form a row 12 * 23 = 276 percent wide. The button's place 11 becomes (11 + 1) % 12 = 0, the
  // first.
  const circle = Array.from({ length: 11 }, (_, n) => ({ u_id: n + 1, name: `Ally ${n}` }));
  answer({ 'load_squad/': { top_alliance: [...circle, FREE] } });
  await open();
  const edges = $('.seat')
    .get()
    .map((seat) => seat.getBoundingClientRect())
    .sort((one, other) => one.left - other.left);
  expect(edges.every(({ left }, n) => left >= (edges[n - 1]?.right ?? 0))).toBe(true);
  expect($('#bb_add_to_inner_circle')[0]?.getBoundingClientRect().left).toBe(edges[0]?.left);
});

test('only allies outside the inner circle can be added, and the loaded pages stay', async () => {
  await open();
  // Once the second page is loaded, the current page is 2, which is why the paths for adding and
  // removing below end in `/2`.
  await tap('#bb_squad_list_load_more .button, #bb_squad_list_load_more');
  answer({
    'do_add_top_ally/3/2': { txn: false, msg: 'All places are taken.' },
    'view_profile/4': { profile: {} },
    'load_support_squad/1/level/3': {},
  });
  await tap('#bb_add_to_inner_circle');
  expect($('#cancel_panel_contents')).toHaveLength(1);
  await tap('#squad_member_3 .bb_squad_member');
  expect([seated(), text('#attribute_response_panel_contents')]).toEqual([
    ['Ally 1', 'Ally 2'],
    'All places are taken. Continue',
  ]);
  // Looks up what lies on top at a point 5 pixels inside the button. If the cancel panel covered
  // the message, another text would come back.
  const isClosable = () => {
    const { x = 0, y = 0 } = $('#attribute_response_panel_contents .button')[0]?.getBoundingClientRect() ?? {};
    return $(document.elementFromPoint(x + 5, y + 5) ?? []).text();
  };
  // Polled, because the button need not be on top at once.
  await expect.poll(isClosable).toBe('Continue');

  answer({
    'do_add_top_ally/3/2': { top_alliance: [...CIRCLE.slice(0, 2), { u_id: 3, name: 'Ally 3' }] },
    'load_support_squad/1/level/3': { alliance: [ally(3, { in_top: 1, can_stm_boost: 1 })] },
  });
  // The refusal has not ended the choice, so the same row can be tapped again without pressing the
  // add button first.
  await tap('#squad_member_3 .bb_squad_member');
  expect(seated()).toEqual(['Ally 1', 'Ally 2', 'Ally 3']);
  // Three of three places are taken now, so both the cancel panel and the add button must be gone.
  expect([$('#cancel_panel_contents').length, $('#bb_add_to_inner_circle').length]).toEqual([0, 0]);
  // Ally 5 is from the second page: adding must not reset the list to its first page.
  expect(listed()).toEqual(['Ally 2', 'Ally 3', 'Ally 4', 'Ally 5']);
  // The row's new answer allows stamina as well as energy, so there are two buttons.
  expect($('#squad_member_3 .bb_send_boost')).toHaveLength(2);

  answer({ 'do_remove_top_ally/1/2': { top_alliance: [CIRCLE[1], FREE, FREE] } });
  await tap('.bb_inner_circle_remove');
  expect(seated()).toEqual(['Ally 2']);
  await tap('#bb_add_to_inner_circle');
  // Ally 4 has no `in_top`, so it can't be added, and the tap opens the profile instead.
  await tap('#squad_member_4 .bb_squad_member');
  expect(requestedPaths().at(-1)).toBe('view_profile/4');
});

test('the circle is loaded again if the answer to a change leaves it out', async () => {
  await open();
  // The answer to the removal has no `top_alliance`. The new circle is only in `load_squad/`, so
  // the test passes only if that is requested again.
  answer({ 'do_remove_top_ally/1/1': { user: {} }, 'load_squad/': { top_alliance: [CIRCLE[1], FREE, FREE] } });
  await tap('.bb_inner_circle_remove');
  expect(seated()).toEqual(['Ally 2']);
});

test('after a lost answer the page shows the new circle, and the choice of an ally ends', async () => {
  await open();
  const full = [...CIRCLE.slice(0, 2), { u_id: 3, name: 'Ally 3' }];
  // The request to add fails, yet the next `load_squad/` has Ally 3 in the circle, as when the
  // server made the change but its answer got lost.
  answer({ 'do_add_top_ally/3/1': fails(500), 'load_squad/': { top_alliance: full } });
  await tap('#bb_add_to_inner_circle');
  await tap('#squad_member_3 .bb_squad_member');
  expect([seated(), $('#cancel_panel_contents').length]).toEqual([['Ally 1', 'Ally 2', 'Ally 3'], 0]);
});

test('going back or opening another tab cancels the choice of an ally', async () => {
  await open();
  await tap('#bb_add_to_inner_circle');
  // One step back ends only the choice. The clan's page must stay, since its add button is tapped
  // again below.
  OrrinMobile.revertContext();
  expect([$('#cancel_panel_contents').length, $('#squad_content').hasClass('adding')]).toEqual([0, false]);
  await tap('#bb_add_to_inner_circle');
  answer({ 'load_clan/': { clan: true } });
  await tap('.show-invite');
  expect($('#cancel_panel_contents')).toHaveLength(0);
});

test('a boost goes to the tapped ally only, other rows stay usable, and a refusal shows the reason', async () => {
  await open();
  // The answer is held back until `release`, so that the page can be checked while the boost is on
  // its way.
  const slow = held({ txn: true, sent: {} });
  answer({ 'send_boosts/1': slow, 'load_support_squad/1/level/3': {}, 'load_support_squad/1/level/2': {} });
  const [next] = $('#squad_member_3 [data-bid="2"]');
  const first = tap('#squad_member_3 .bb_send_boost');
  expect($('#squad_member_3 .button:not(.disabled)').length).toBeLessThanOrEqual(1);
  // Not awaited, because this request gets the held answer too and would not finish before
  // `release`.
  tap('#squad_member_2 .bb_send_boost');
  slow.release();
  await first;
  const sent = server.requests.filter(({ path }) => path === 'send_boosts/1');
  // Two requests with one id each show that the second tap did not send to both allies.
  expect(sent.map(({ data }) => data['target_ids[]'])).toEqual([['3'], ['2']]);
  // The answers for both rows were empty, so the buttons must go without new row data.
  expect([$('#squad_member_3 .bb_send_boost').length, $('#squad_member_2 .bb_send_boost').length]).toEqual([0, 0]);
  // The player may be about to tap this button: it must not be replaced.
  expect(next?.isConnected).toBe(true);

  // A refusal gives its reason by the ally's id. The row is loaded again, and '0' there removes
  // the button.
  answer({
    'send_boosts/1': { txn: false, sent: { 4: 'Ally 4 has had one.' } },
    'load_support_squad/1/level/4': { alliance: [ally(4, { can_en_boost: '0' })] },
  });
  await tap('#squad_member_4 .bb_send_boost');
  expect(text('#attribute_response_panel_contents')).toContain('Ally 4 has had one.');
  expect($('#squad_member_4 .bb_send_boost')).toHaveLength(0);
});

test('the list remembers its order, and keeps the former one if another fails to load', async () => {
  await open();
  const choose = async (group: string, key: string) => {
    await tap(`#${group}_dropdown_item`);
    await tap(`[data-key="${key}"]`);
  };
  answer({ 'load_sort_filterd_alliance/1/level/all': fails(500) });
  await choose('sort_values', 'level');
  // The failed choice must not be saved either, or the next visit would ask for an order that was
  // never shown.
  expect([listed()[0], OrrinMobile.framework.getString('helper_alliance_sort_value')]).toEqual([
    'Ally 2',
    'date_added',
  ]);
  answer({ 'load_sort_filterd_alliance/1/date_added/faction': page(2, ally(9)) });
  await choose('filter_values', 'faction');
  expect([listed(), text('#multi_dropdown_header_title')]).toEqual([['Ally 9'], 'My Guild']);
  // The path without a filter would list Allies 2, 3 and 4, so seeing Ally 9 again proves that the
  // saved filter was used.
  await open();
  expect([listed(), text('#multi_dropdown_header_title')]).toEqual([['Ally 9'], 'My Guild']);
});

test('adding an ally removes a filter that shows only members of the circle', async () => {
  // Written before `open`, under the key that `savedOrder` reads, as if chosen on an earlier
  // visit.
  OrrinMobile.framework.writeString('helper_alliance_filter_value', 'top_ally');
  answer({ 'load_sort_filterd_alliance/1/date_added/top_ally': page(2, ally(2, { in_top: true })) });
  await open();
  await tap('#bb_add_to_inner_circle');
  // With the old filter, only Ally 2 would be listed, who is in the circle already, so there would
  // be nobody to add.
  expect([listed(), texts('#multi_dropdown_header_title')]).toEqual([['Ally 2', 'Ally 3', 'Ally 4'], ['All']]);
  expect($('#squad_content').hasClass('adding')).toBe(true);
});

test('a removed ally leaves the circle and the list, and other screens stay open', async () => {
  await open();
  // With Ally 3 gone, Ally 5 moves up to page 1, while the answer for page 2 still has it too.
  answer({ 'load_squad/': { top_alliance: [CIRCLE[1], FREE, FREE] }, [FIRST]: page(1, ally(2), ally(4), ally(5)) });
  OrrinMobile.framework.notify('ally_droppped', 'app_user', { u_id: 3 });
  await server.idle();
  expect([seated(), listed()]).toEqual([['Ally 2'], ['Ally 2', 'Ally 4', 'Ally 5']]);
  // An ally who has moved up from the next page is listed once.
  await tap('#squad_list_content > .more .button');
  expect(listed()).toEqual(['Ally 2', 'Ally 4', 'Ally 5']);
  $('#game_content').html('<p>A quest</p>');
  // Emptied so that the check below sees only requests made after the player has left the clan's
  // page.
  server.requests.length = 0;
  OrrinMobile.framework.notify('ally_droppped', 'app_user', { u_id: 2 });
  expect([requestedPaths(), text('#game_content')]).toEqual([[], 'A quest']);
});

test('a tab that fails to load leaves the player where they are', async () => {
  await open();
  // `loadReferrals` never runs after a failure, so neither the context nor the drawn circle may
  // change.
  answer({ 'load_referrals/': fails(500) });
  await tap('.show-referrals');
  expect([OrrinMobile.getCurrentContext(), seated().length]).toEqual(['captains_view', 2]);
});
