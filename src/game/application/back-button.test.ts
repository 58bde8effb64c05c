/*
 * Presses a fake back button in a running game and checks what each press closes, leaves or shows.
 * The fake device keeps the handler that the game registers, so `press()` runs it directly. The
 * presses build on each other, since each one starts from the context that the one before has
 * left.
 */
import { expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { phone } from '../../testing/page';
import { recordScreens } from '../../testing/screens';
import { OrrinMobile } from './index';

test('the back button closes what is open, goes back, and at home asks whether to leave', async () => {
  let press = () => {};
  const onPress = (handler: () => void) => {
    press = handler;
  };
  await startGame({ device: { device: phone, backButton: { onPress } } });
  const { framework } = OrrinMobile;
  const asked = recordScreens(framework);
  const cards = () => asked.filter(([operation]) => operation === 'card.render').map(([, key]) => key);

  const close = vi.fn();
  OrrinMobile.setInlineContext('quest_view');
  OrrinMobile.setSoftContext('filter', framework.newCallback({ fn: close, scope: {}, args: [] }));
  press();
  expect(close).toHaveBeenCalledOnce();
  expect(OrrinMobile.getCurrentContext()).toBe('quest_view');
  press();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  // Without a callback there is nothing to call, but the soft context still uses up one press: the
  // exit card comes with the next.
  OrrinMobile.setSoftContext('filter');
  press();
  expect(cards()).toEqual([]);
  press();
  expect(cards()).toEqual(['confirm_app_exit']);

  // The tutorial leads the way.
  const user = framework.fetchObject('user');
  if (user) vi.spyOn(user, 'isInFtue').mockReturnValue(true);
  press();
  // The records add up over the test, so a length of 1 is the earlier exit card, and this press
  // has added none.
  expect(cards()).toHaveLength(1);
});
