import type { Framework } from '../../framework/index';

/** Covers the whole screen with a system card. It works before the first screen too. */
export function showCard(framework: Framework, key: string, data?: unknown): void {
  const card = framework.getPersistentView('card', 'CardView');
  if (card) card.render(key, data);
}
