import type { NoData } from '../../../framework/events';
import { asking } from '../asking';
import type { Family } from '../table';
import { outOf } from './out-of';

declare module '../table' {
  interface InlineCards extends RefillCards {}
}

export interface RefillCards {
  no_energy: NoData;
  /** "punch" names what the stamina was for. */
  no_stamina: { key: 'punch' } | NoData;
}

export const refills: Family<RefillCards> = {
  no_energy: asking('do_get_energy_cost_and_boosts/', outOf('energy', 'out_of_attribute.no_energy_desc')),
  no_stamina: asking('do_get_stamina_cost_and_boosts/', (data) =>
    outOf(
      'stamina',
      data?.key === 'punch' ? 'inline_card.insufficent_punch_stamina' : 'out_of_attribute.no_stamina_desc',
    ),
  ),
};
