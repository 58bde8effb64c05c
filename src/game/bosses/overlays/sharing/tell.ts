import { ZEPLanguage } from '../../../plugins';
import { ABOVE_CARDS, showToast } from '../../../shell';

/** Says what came of it where an open panel doesn't cover it. */
export const tell = (isDone: boolean, msg?: string): void =>
  showToast(isDone ? 'success' : 'failure', msg || ZEPLanguage.fetch('panel.refused'), ABOVE_CARDS);
