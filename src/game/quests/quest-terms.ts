import { OrrinMobile } from '../application';
import type { ZEPView } from '../plugins/zep-view';
import type { Quest } from './answers';

/** What a quest takes and what it gives, as the list and the result show it. */
export function questTerms(view: ZEPView, quest: Quest): string {
  const cash = OrrinMobile.formatNumber(quest.cash_val, { long_form: true });
  return view.markup('quest_terms_template', 'quest_item', { ...quest, cash, xp: quest.xp.replace('+', '') });
}
