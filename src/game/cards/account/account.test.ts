import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { inlineCard } from '../../application/navigation/screens';

let server: GameServer;
beforeEach(async () => {
  const answers = { 'refresh_user/': {}, 'load_kayako_faq/general/true': {} };
  server = await startGame({ answers });
});

const words = (selector: string) => text(`#inline_card_container ${selector}`);
const tapCard = (selector: string) => tap(`#inline_card_container ${selector}`);
const email = () => $('#tessel_id_submit_email');

async function link(answer: Replies['submit_link_account_email/0']) {
  server.answers['submit_link_account_email/0'] = answer;
  inlineCard().render('account_link_modal', { fp_reward: 25 });
  email().val('kari@example.com');
  tapCard('.account_link_submit');
  tapCard('.account_link_submit');
  await server.idle();
}

test.each<[string, Replies['submit_link_account_email/0'], string, string[]]>([
  ['refused', { link_state: { txn: false, msg: 'Who <b>is</b> that?<br>Try again.' } }, 'Who is that? Try again.', []],
  ['refused without a reason', {}, "You can't do that right now.", []],
  // The server may have saved the address, so the header must no longer warn about it.
  ['lost', fails(500), "The server can't be reached. Please try again.", ['refresh_user/']],
])('an e-mail address that is %s stays in the form, with the reason', async (_, answer, reason, reloads) => {
  await link(answer);
  expect([words('.refusal'), email().val()]).toEqual([reason, 'kari@example.com']);
  const paths = requestedPaths();
  expect(paths.slice(paths.indexOf('submit_link_account_email/0') + 1)).toEqual(reloads);
});

test('an e-mail address that looks mistyped is sent again once the player confirms it', async () => {
  await link({ link_state: { txn: false, show_continue: true, msg: 'Is it %s right?' } });
  expect([words('p:not(.hide)'), email().prop('readOnly')]).toEqual(['Is it right?', true]);
  server.answers['submit_link_account_email/1'] = { link_state: { txn: true, msg: '%s We have written to you' } };
  tapCard('.account_link_submit_confirm');
  await server.idle();
  expect(server.requests.at(-1)).toMatchObject({ data: { email: 'kari@example.com' } });
  expect(words('#generic_modal_content > p:last-child')).toBe('We have written to you');
  expect(words('.bullets')).toContain('One-time 25 FP Bonus');
  tapCard('#account_secure_modal_close_button');
  expect($('#inline_card_container')).toHaveLength(0);
});

test('the card for a secured account lists its benefits', () => {
  inlineCard().render('account_link_reward_modal', { image: 'fp.png', rb_name: '1,030 Favor Points' });
  expect($('#inline_card_container .bullets li').length).toBe(4);
  expect(words('.bullets')).toContain('One-time 1,030 FP Bonus');
});

test('each tap sends the new name, unless the previous request is still running', async () => {
  let settle = () => {};
  const callback = vi.fn(() => new Promise<void>((resolve) => (settle = resolve)));
  inlineCard().render('change_name', { callback });
  tapCard('#bb_change_name');
  expect(callback).not.toHaveBeenCalled();

  $('#name_change_val').val(' Gudrid ');
  for (const times of [1, 2]) {
    tapCard('#bb_change_name');
    tapCard('#bb_change_name');
    expect(callback).toHaveBeenCalledTimes(times);
    settle();
    await expect.poll(() => $('#bb_change_name').hasClass('disabled')).toBe(false);
  }
  expect(callback).toHaveBeenLastCalledWith('Gudrid');
});

test('the feedback button opens the support page, and going back returns to the previous screen', async () => {
  OrrinMobile.setInlineContext('menu_view');
  inlineCard().render('feedback');
  OrrinMobile.setModalContext('feedback_view');
  tapCard('#bb_feedback');
  await server.idle();
  expect([$('#inline_card_container').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'support_view']);
  OrrinMobile.revertContext();
  expect(OrrinMobile.getCurrentContext()).toBe('menu_view');
});

test('the time of the rating request is stored when the card opens, that of the rating at the tap', () => {
  const { framework } = OrrinMobile;
  const open = vi.spyOn(framework, 'openWebPage').mockReturnValue();
  vi.spyOn(framework, 'currentTarget').mockReturnValue('android');
  inlineCard().render('feedback', { rate: true });
  const times = () => ['last_rate_request_ts', 'last_rated_ts'].map((key) => framework.getString(key) !== false);
  expect(times()).toEqual([true, false]);
  tapCard('#bb_rate');
  expect(times()).toEqual([true, true]);
  expect(open).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('review'));
});

test('each "Maybe Later" for push messages is counted', () => {
  const { framework } = OrrinMobile;
  for (const count of [1, 2]) {
    inlineCard().render('native_notif_preprompt_modal', undefined, true);
    tapCard('.push-notifs-maybe-later');
    expect(framework.getCounterValue('ios_push_notif_preprompt_dismissals')).toBe(count);
  }
  const time = framework.getInteger('time_of_last_ios_push_notif_preprompt_dismissal') || 0;
  expect(Math.abs(time - Date.now() / 1000)).toBeLessThan(5);
});
