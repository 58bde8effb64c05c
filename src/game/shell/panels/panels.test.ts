import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { OrrinMobile } from '../../application';
import { safeMarkup } from '../../plugins/safe-markup';
import { openPanel, showRefusal, showShortfall, showToast } from './index';

const phone = { platform: 'Android', model: 'Pixel', version: '14', manufacturer: 'Google', uuid: 'device-7' };

let framework: Framework;
beforeEach(async () => {
  vi.useRealTimers();
  await startGame({ device: { device: phone } });
  framework = OrrinMobile.framework;
});

const count = (selector: string) => document.querySelectorAll(selector).length;
const explain = (text = 'Hurry!') =>
  openPanel('generic_info_panel_view', 'GenericInfoPanelView', (panel) => panel.render('Sale', text));

test('a panel closes by its button and by the back button, also when it is opened again', () => {
  explain('Only <b>3</b> left');
  expect($('#panel_contents .note').text()).toBe('Only <b>3</b> left');
  tap('#bb_close_info_panel');
  expect(count('#bb_bottom_panel_container')).toBe(0);

  OrrinMobile.setInlineContext('quest_list_view');
  explain();
  OrrinMobile.revertContext();
  expect(count('#bb_bottom_panel_container')).toBe(0);
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');

  explain();
  tap('#bb_close_info_panel');
  expect(count('#bb_bottom_panel_container')).toBe(0);
  OrrinMobile.revertContext();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test('a panel shows that it is loading, and can be closed meanwhile', async () => {
  openPanel('accept_panel', 'AcceptPanelView', () => {});
  await expect.poll(() => $('#panel_contents').attr('class')).not.toContain('translate-y-200');
  expect($('#panel_contents').text()).toContain('Loading...');
  tap('#panel_contents .bb_close_panel');
  expect(count('#bb_bottom_panel_container')).toBe(0);
});

test('a refusal lies above an open panel, and the back button closes them one by one', async () => {
  OrrinMobile.setInlineContext('quest_list_view');
  explain();
  showRefusal('Too late');
  const notice = () => document.querySelector('#attribute_response_panel_contents .button');
  const isOnTop = () => {
    const { x = 0, y = 0 } = notice()?.getBoundingClientRect() ?? {};
    return document.elementFromPoint(x + 5, y + 5) === notice();
  };
  await expect.poll(isOnTop).toBe(true);
  const open = () => [notice() !== null, count('#bb_bottom_panel_container') > 0, OrrinMobile.getCurrentContext()];
  OrrinMobile.revertContext();
  expect(open()).toEqual([false, true, 'quest_list_view']);
  OrrinMobile.revertContext();
  expect(open()).toEqual([false, false, 'quest_list_view']);
});

test("a panel that was replaced can't draw into the next one or close it", () => {
  explain();
  const late = framework.fetchView('generic_info_panel_view');
  openPanel('accept_panel', 'AcceptPanelView', (panel) => panel.render(safeMarkup('Thanks!<br>Bye'), 'height-90'));
  if (late) {
    late.render('Sale', 'Too late');
    late.close();
  }
  expect($('#panel_contents').text()).toContain('Thanks!');
  expect(count('#panel_contents .height-90 br')).toBe(1);
  tap('#accept_panel_contents');
  expect(count('#bb_bottom_panel_container')).toBe(0);
});

test("a card that closes for a panel doesn't close the panel", () => {
  const closeCard = vi.fn();
  const callback = framework.newCallback({ fn: closeCard, scope: {}, args: [] });
  OrrinMobile.setModalContext('inline_card_view', callback);
  openPanel('generic_info_panel_view', 'GenericInfoPanelView', (panel) => {
    OrrinMobile.revertModalContext();
    panel.render('Energy', 'All gone');
  });
  expect(closeCard).toHaveBeenCalledOnce();
  expect($('#panel_contents').text()).toContain('All gone');
  OrrinMobile.revertContext();
  expect(count('#bb_bottom_panel_container')).toBe(0);
});

test('each toast is shown for four seconds, even if another one follows soon', () => {
  vi.useFakeTimers();
  const toasts = () => $('.toast').text().trim();
  showToast('success', 'Sent');
  vi.advanceTimersByTime(3000);
  showToast('failure', 'Bo &amp; Ida have <i>no</i> luck', 'z-2500');
  expect(toasts()).toBe('Bo & Ida have no luck');
  vi.advanceTimersByTime(3999);
  expect(count('.toast.z-2500:not(.fade-out)')).toBe(1);
  vi.advanceTimersByTime(1);
  $('.toast.fade-out')[0]?.dispatchEvent(new Event('animationend'));
  expect(toasts()).toBe('');

  $('body').append('<div class="cover"></div>');
  showToast('send', 'On its way');
  expect(count('.toast.z-2500')).toBe(1);
  tap('.toast');
  expect(toasts()).toBe('');
});

test("toasts don't fade out on old devices", async () => {
  await startGame({ device: { device: { ...phone, version: '5.1' } } });
  vi.useFakeTimers();
  showToast('success', 'Sent');
  vi.advanceTimersByTime(4000);
  expect(count('.toast')).toBe(0);
});

test('a refusal removes only its own shade, and leaves the footer hidden on screens without one', () => {
  $('#game_container').append('<div id="alert_shade" class="other"></div>');
  const footer = framework.fetchView('footer');
  const hidden = vi.spyOn(footer as { setHidden(): void }, 'setHidden');
  OrrinMobile.setFullscreenContext('chat_view');
  hidden.mockClear();

  showRefusal('Not enough gold');
  showShortfall('credit', 12);
  expect(count('#attribute_response_panel_contents')).toBe(1);
  expect(text('#attribute_response_panel_contents')).toContain('You need 12 more.');
  tap('#attribute_response_panel_contents button');
  expect(count('#attribute_response_panel_contents')).toBe(0);
  expect($('[id="alert_shade"]').attr('class')).toBe('other');
  expect(hidden).toHaveBeenCalledOnce();
});

test('a refusal lies above the result of a purchase', () => {
  $('#game_container').append('<div id="item_purchase_response_results"></div>');
  showRefusal('Not enough gold');
  expect(count('#attribute_response_panel_contents.z-2002')).toBe(1);
  expect(count('#alert_shade.z-2001')).toBe(1);
});

test("an open modal can't be replaced, and runs its callback each time it closes", () => {
  const modal = framework.getPersistentView('modal_view', 'ModalView');
  if (!modal) throw new Error('no modal');
  const closed = vi.fn();
  modal.attachOnCloseCallback(framework.newCallback({ fn: closed, scope: {}, args: [] }));
  modal.render('Skills', { desc: safeMarkup('<b>5</b> points') });
  modal.render('Others');
  expect($('#modal_container h2').text()).toBe('Skills');
  tap('#modal_close_button');
  expect(count('#modal_container, #alert_shade')).toBe(0);

  modal.render('Others');
  $('#game_container').empty();
  modal.render('Again');
  expect($('#modal_container h2').text()).toBe('Again');
  tap('#modal_close_button');
  expect(closed).toHaveBeenCalledTimes(2);
});

test('the raid help opens once, over everything', () => {
  const modal = framework.fetchView('full_modal');
  if (!modal) throw new Error('no modal');
  modal.render('raid_help', { title: 'Raid Boss Help' });
  modal.render('raid_help', { title: 'Raid Boss Help' });
  expect(count('#mobile_wrapper > #full_modal_container')).toBe(1);
  expect($('#full_modal_content').text()).toContain('your Clan');
  tap('.bb_close_full_modal');
  expect(count('#full_modal_container')).toBe(0);
});

test('the back button closes modals and menus before it leaves the screen', () => {
  OrrinMobile.setInlineContext('quest_list_view');
  const modal = framework.getPersistentView('modal_view', 'ModalView');
  const help = framework.fetchView('full_modal');
  const menu = framework.getPersistentView('quick_menu_view', 'QuickMenuView');
  if (!modal || !help || !menu) throw new Error('nothing to open');
  for (const open of [
    () => modal.render('Skills'),
    () => help.render('raid_help', { title: 'Help' }),
    () => menu.render(),
  ]) {
    open();
    expect(count('#modal_container, #full_modal_container, #quick_view_menu_wrapper.open')).toBe(1);
    OrrinMobile.revertContext();
    expect(count('#modal_container, #full_modal_container, #quick_view_menu_wrapper.open')).toBe(0);
    expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
  }
});
