import $ from 'jquery';
import { header } from '../application/navigation/screens';
import { amount, gain, gainsOf } from '../shell';
import { numberIn } from '../views/server-values';
import type { ZEPView } from '../views/zep-view';
import type { Quest } from './answers';

/** Returns the cost and rewards of a quest, for the list and the result. */
export function questTerms(view: ZEPView, quest: Quest): string {
  const { en, cash_val, xp, kills } = quest;
  const gains = [
    gain('coin', cash_val),
    gain('other', xp),
    ...gainsOf(['other', kills, view.getText('quest_item.kills')]),
  ];
  const energy = { ...amount('energy', en), colour: `frost quest-energy ${isShort(en) ? 'amber' : ''}` };
  return view.markup('quest_terms_template', 'quest_item', { ...quest, energy, gains });
}

/** Updates the colour of the energy costs after the player's energy has changed. */
export function markShortEnergy(): void {
  for (const energy of $('.quest-energy')) $(energy).toggleClass('amber', isShort(energy.textContent));
}

const isShort = (energy: Quest['en'] | null): boolean => header().currentValueOf('en') < numberIn(energy);
