import type { Framework } from '../../../framework/index';
import type { CardRequest, Cards } from '../../shell/cards';
import { OrrinMobile } from '../index';

/** Covers the whole screen with a system card. It works before the first screen too. */
export function showCard(framework: Framework, ...request: CardRequest<Cards>): void {
  const card = framework.getPersistentView('card', 'CardView');
  if (card) card.render(...request);
}

/** For a request whose answer the player waits for. Cards come by themselves for all other failures. */
export function tellUnreadable(reason: unknown): void {
  if (reason === 'parsererror' || reason instanceof SyntaxError) OrrinMobile.displayJSONParseErrorCard();
}
