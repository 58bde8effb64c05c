import type { CardRequest, Cards } from '../../shell/cards';
import { OrrinMobile } from '../orrin';

/** Covers the whole screen with a system card. It works before the first screen too. */
export function showCard(...request: CardRequest<Cards>): void {
  const { framework } = OrrinMobile;
  const card = framework.getPersistentView('card', 'CardView');
  if (card) card.render(...request);
}
