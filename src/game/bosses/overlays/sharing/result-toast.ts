import { ZEPLanguage } from '../../../plugins';
import { ABOVE_CARDS, showToast } from '../../../shell';

/** Shows the result of an action in a toast, which is visible over open panels and cards. */
export const showResultToast = (isDone: boolean, msg?: string): void =>
  showToast(isDone ? 'success' : 'failure', msg || ZEPLanguage.fetch('panel.refused'), ABOVE_CARDS);
