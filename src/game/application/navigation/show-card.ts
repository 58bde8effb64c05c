import type { Framework } from '../../../framework/index';
import type { CardRequest, Cards } from '../../shell/cards';

/** Covers the whole screen with a system card. It works before the first screen too. */
export function showCard(framework: Framework, ...request: CardRequest<Cards>): void {
  const card = framework.getPersistentView('card', 'CardView');
  if (card) card.render(...request);
}
