// Calls that must not compile. This file is only type-checked, never run.
import type { InlineCardView } from './inline-card-view';

export function refused(card: InlineCardView): void {
  // @ts-expect-error there is no such card
  card.render('travels', { name: 'Frost Bay', img: '' });
  // @ts-expect-error the picture is missing
  card.render('travel', { name: 'Frost Bay' });
  // @ts-expect-error this card takes no data
  card.render('no_energy', { cost: 10 });
}
