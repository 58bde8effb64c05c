// What the compiler must refuse. Only the type check reads this.
import type { InlineCardView } from './inline-card-view';

export function refused(card: InlineCardView): void {
  // @ts-expect-error there is no such card
  card.render('travels', { name: 'Frost Bay', img: '' });
  // @ts-expect-error the picture is missing
  card.render('travel', { name: 'Frost Bay' });
  // @ts-expect-error this one wants to know nothing
  card.render('no_energy', { cost: 10 });
}
