import type { Framework } from '../../framework/index';
import { platform } from '../../platform';

/** Keeps the bar above the on-screen keyboard visible, and tells the game when the keyboard opens and closes. */
export const ZEPKeyboard = {
  init(framework: Framework): void {
    const { keyboard } = platform;
    if (keyboard?.hideAccessoryBar) keyboard.hideAccessoryBar(false);
    else if (keyboard?.hideFormAccessoryBar) keyboard.hideFormAccessoryBar(false);
    else return;
    window.addEventListener('keyboardWillShow', ({ keyboardHeight }) => framework.keyboardWillShow(keyboardHeight));
    window.addEventListener('keyboardDidHide', () => framework.keyboardDidHide());
  },
};
