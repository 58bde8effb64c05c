import type { CardRequest, Cards } from '../../shell/cards';
import { OrrinMobile } from '../orrin';

/** Shows a system card over the whole screen, even before the first screen is drawn. */
export function showCard(...request: CardRequest<Cards>): void {
  const { framework } = OrrinMobile;
  const card = framework.getPersistentView('card', 'CardView');
  if (card) card.render(...request);
}
