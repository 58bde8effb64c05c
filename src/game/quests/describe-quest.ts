import { OrrinMobile } from '../application';
import type { ZEPView } from '../plugins/zep-view';
import type { Quest } from './answers';

/** What the templates show of a quest. What it takes and gives looks the same on all of them. */
export function describeQuest(view: ZEPView, quest: Quest) {
  const { cash_val, xp, ach } = quest;
  const terms = {
    ...quest,
    cash: OrrinMobile.formatNumber(cash_val, { long_form: true }),
    xp: xp.replace('+', ''),
  };
  const stars = ach?.current_completes ?? 0;
  return {
    ...quest,
    terms: view.markup('quest_terms_template', 'quest_item', terms),
    stars_0: stars === 0,
    stars_1: stars === 1,
  };
}
