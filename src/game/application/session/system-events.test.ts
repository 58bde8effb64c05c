/*
 * Sends events and connection changes to a started game and checks which card, screen or device
 * call follows. Most tests go through the framework, as the real senders do, and the one for the
 * connection card calls toggleConnectionCard directly. Screens are recorded in a list that keeps
 * growing, so a test can look at it after each step.
 */
import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import type { SystemEvents } from '../../../framework/events';
import { startGame } from '../../../testing/game';
import { recordScreens } from '../../../testing/screens';
import { OrrinMobile } from '../index';

afterEach(() => {
  vi.restoreAllMocks();
});

// The last two names have no case in handleEvent, so they end in its default branch, which only
// writes to the log.
test.each([
  ['connection_404', true],
  ['connection_zero', true],
  ['connection_timeout', true],
  ['connection_lost', true],
  ['json_parse_error', false],
  ['unknown', false],
] as [keyof SystemEvents, boolean][])('%s shows a card: %s', async (failure, covers) => {
  await startGame();
  const asked = recordScreens(OrrinMobile.framework);
  OrrinMobile.framework.notify(failure, 'system');
  expect(asked).toEqual(covers ? [['card.render', failure]] : []);
});

test('a refused sign-in leads back to the login screen', async () => {
  await startGame({ network: false });
  const askLogin = vi.spyOn(OrrinMobile, 'askLogin');
  const failure = { login_type: 'pass', event: 'auth_fail', error: 'login_failed' } as const;
  // The event is called auth_fail, but the login screen is asked for with the reason failed_auth.
  // The details of the failure are passed on unchanged.
  OrrinMobile.framework.notify('auth_fail', 'app', failure);
  expect(askLogin).toHaveBeenCalledExactlyOnceWith('failed_auth', failure);
});

test('the card for a lost connection disappears once it is back, and queued requests are sent', async () => {
  const server = await startGame({ answers: { load_rivals: {} } });
  const { framework } = OrrinMobile;
  const asked = recordScreens(framework);
  const connected = vi.spyOn(framework, 'isConnected').mockReturnValue(false);
  window.isAppBackgrounded = true;
  OrrinMobile.toggleConnectionCard(false);
  expect(asked).toEqual([]);
  window.isAppBackgrounded = false;
  OrrinMobile.toggleConnectionCard(false);
  expect(asked).toEqual([['card.render', 'connection_lost']]);
  // The recorded card isn't in the page, so its markup is added by hand. toggleConnectionCard
  // looks for the inner element to know that a card is shown, and removes the outer one.
  document.body.insertAdjacentHTML(
    'beforeend',
    '<div id="card_container"><div id="connection_card_container"></div></div>',
  );
  // There is no connection at this point, so the request waits in the queue until the last toggle.
  framework.qAjaxRequest('load_rivals', { can_queue: true });
  OrrinMobile.toggleConnectionCard(false);
  expect(asked).toHaveLength(1);

  connected.mockReturnValue(true);
  OrrinMobile.toggleConnectionCard(true);
  expect(document.getElementById('card_container')).toBeNull();
  // The loading panel must be visible again here. If the queue were resumed before
  // triggerLoadedFn, the panel of the new request would be affected by it.
  expect($('#loading_panel').hasClass('hide')).toBe(false);
  await server.idle();
  expect(server.requests.at(-1)?.path).toBe('load_rivals');
});

test('the system bars are only visible while the keyboard is open', async () => {
  const fullScreen = { showSystemBars: vi.fn(), immersiveMode: vi.fn() };
  await startGame({ device: { fullScreen } });
  OrrinMobile.framework.keyboardWillShow(300);
  expect(fullScreen.showSystemBars).toHaveBeenCalledOnce();
  expect(fullScreen.immersiveMode).not.toHaveBeenCalled();
  OrrinMobile.framework.keyboardDidHide();
  expect(fullScreen.immersiveMode).toHaveBeenCalledOnce();
});
