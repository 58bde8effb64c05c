import { OrrinMobile } from '../../application';
import type { InlineCardView } from '../inline-card-view';

/** Their screens lie higher than cards do. */
export function coverEventBattles({ $el }: InlineCardView): void {
  const inBattle = ['faction_wars_view', 'battle_arena_view'].includes(OrrinMobile.getCurrentContext());
  if (inBattle) $el.addClass('z-3021');
}
