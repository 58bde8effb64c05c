import { expect, test, vi } from 'vitest';
import type { EventOn } from '../../framework/events';
import { openPage } from '../../testing/page';
import { ZEPKeyboard } from './zep-keyboard';

test('the bar above the keyboard is kept, and the game is told when the keyboard opens and closes', async () => {
  const hideFormAccessoryBar = vi.fn();
  const framework = await openPage({ keyboard: { hideFormAccessoryBar } });
  const heard: unknown[] = [];
  const handleEvent = (...event: EventOn<'system'>) => heard.push(event);
  framework.subscribe({ handleEvent }, 'system');

  ZEPKeyboard.init(framework);
  expect(hideFormAccessoryBar).toHaveBeenCalledWith(false);
  window.dispatchEvent(Object.assign(new Event('keyboardWillShow'), { keyboardHeight: 260 }));
  window.dispatchEvent(new Event('keyboardDidHide'));
  expect(heard).toEqual([
    ['keyboard_will_show', { height: 260 }],
    ['keyboard_did_hide', {}],
  ]);
});
