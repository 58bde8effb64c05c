import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import type { GameServer } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { header } from '../../application/navigation/screens';
import type { TopNotifPayload } from '../../application/session/top-notices';

/** Allows for slow animations on a busy machine. */
const SOON = { timeout: 5000 };

let server: GameServer;
beforeEach(async () => {
  vi.useRealTimers();
  server = await startGame({ answers: { 'view_profile/7': { profile: { u_id: 7 } } } });
});

const royale = (title: string): TopNotifPayload => ({
  template_name: 'battle_royale_top_notif_template',
  template_vars: { title, desc: 'Hurry!' },
});
const fight: TopNotifPayload = {
  template_name: 'pvp_top_notif_template',
  template_vars: { opponent_name: '<i>Ylva</i>', opponent_user_id: '7' },
};

const queue = (notice: TopNotifPayload) => OrrinMobile.framework.notify('add_to_queue', 'top_notif', notice);
const shown = () => $('#top-notification-wrapper h3').text();
const notice = () => document.querySelector('.swipe-away') as HTMLElement;

/** Drags the notice by some pixels, and taps it at the end, as browsers report it. */
function drag(by: number): void {
  const { top } = notice().getBoundingClientRect();
  const touch = (type: string, clientY: number) =>
    notice().dispatchEvent(new PointerEvent(type, { bubbles: true, buttons: 1, clientX: 50, clientY }));
  touch('pointerdown', top + 20);
  touch('pointermove', top + 20 + by);
  notice().click();
}

test('notices show one at a time, and not while the header is hidden', async () => {
  OrrinMobile.setInlineContext('battle_pass_view');
  for (const title of ['First', 'Second', 'Third']) queue(royale(title));
  expect(shown()).toBe('');
  OrrinMobile.setInlineContext('shop_view');
  expect(shown()).toBe('First');
  drag(-20);
  await expect.poll(shown, SOON).toBe('Second');
  OrrinMobile.setInlineContext('battle_pass_view');
  expect(shown()).toBe('');
  OrrinMobile.setInlineContext('shop_view');
  expect(shown()).toBe('Third');
});

test('urgent notices come first, and others are dropped if some are already waiting', () => {
  const { framework } = OrrinMobile;
  queue(royale('First'));
  framework.notify('add_to_queue_if_empty', 'top_notif', royale('Second'));
  framework.notify('add_to_queue_if_empty', 'top_notif', royale('Never'));
  framework.notify('prepend_notif_to_queue', 'top_notif', royale('Urgent'));
  expect(shown()).toBe('Urgent');
  const next = () => {
    notice().click();
    framework.notify('user_obj_loaded', 'app');
    return shown();
  };
  expect([next(), next()]).toEqual(['Second', '']);
});

test('a notice disappears after three seconds, except while its full text is open', async () => {
  vi.useFakeTimers();
  const leaving = () => $('.fade-away-anim').length;
  const open = () => $('.top-notif-arrow-container')[0]?.click();
  queue(fight);
  open();
  vi.advanceTimersByTime(5000);
  expect(leaving()).toBe(0);
  open();
  vi.advanceTimersByTime(2999);
  expect(leaving()).toBe(0);
  vi.advanceTimersByTime(1);
  expect(leaving()).toBe(1);
  vi.useRealTimers();
  await expect.poll(() => $('#top-notification-wrapper').length, SOON).toBe(0);
});

test("the timer of a closed notice doesn't close the next one", () => {
  vi.useFakeTimers();
  queue(royale('First'));
  vi.advanceTimersByTime(2000);
  OrrinMobile.framework.notify('prepend_notif_to_queue', 'top_notif', royale('Second'));
  vi.advanceTimersByTime(2000);
  expect($('.fade-away-anim')).toHaveLength(0);
});

test("a tap opens the notice's screen once, and a drag doesn't open it", async () => {
  const visits = () => server.requests.filter(({ path }) => path === 'view_profile/7').length;
  queue(fight);
  expect($('#top-notif-pvp-enemy-name').text()).toBe('<i>Ylva</i>');
  drag(10);
  expect(notice().style.translate).toBe('');
  drag(-10);
  await expect.poll(notice, SOON).toBeNull();
  await server.idle();
  expect(visits()).toBe(0);

  queue(fight);
  $('#top-notif-pvp-enemy-name')[0]?.click();
  expect(notice()).toBeNull();
  await server.idle();
  expect(visits()).toBe(1);
  expect(OrrinMobile.getCurrentContext()).toBe('profile_modal_view');
});

test("a notice doesn't cover the buttons beside the title", () => {
  header().setTitle('Shop');
  $('#support_pm_icon').removeClass('hide');
  queue(fight);
  for (const id of ['header_back', 'support_pm_icon', 'header_alerts']) {
    const { left, top, width } = ($(`#${id}`)[0] as HTMLElement).getBoundingClientRect();
    for (const x of [left + 2, left + width - 2]) {
      expect(document.elementFromPoint(x, top + 16)?.closest('button')?.id).toBe(id);
    }
  }
});

test('beginners get no notices', () => {
  vi.spyOn(player(), 'isInFtue').mockReturnValueOnce(true);
  queue(royale('Lost'));
  queue({});
  expect(shown()).toBe('');
});
