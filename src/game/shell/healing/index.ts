import type { NoData } from '../../../framework/events';
import type { Markup } from '../../../framework/names';
import { player } from '../../application';
import type { Tapped } from '../../views/buying';
import { numberIn } from '../../views/reading';
import type { ZEPView } from '../../views/zep-view';
import { formatted } from '../formatted';
import { refuse, showShortfall } from '../panels';
import type { HealQuote } from './answers';

declare module '../../../framework/events' {
  interface AppUserEvents {
    health_earned: NoData;
    /** Whoever waits for health goes on. */
    health_purchased: NoData;
  }
}

/**
 * What a player who is too weak can do, with the prices. The view that shows it hears its taps:
 *
 *   events: { 'click #fight_panel_heal': 'heal', 'click #fight_panel_power_heal': 'powerHeal' }
 *
 * and has `#fight_settings_button` lead to the settings of fights, where the player's medic is.
 */
export const offerHealing = (view: ZEPView, show: (offer: Markup, quote: HealQuote) => void): Promise<void> =>
  view.ask(
    'do_get_heal_cost/',
    (_, quote) => show.call(view, view.markup('panel_heal_template', 'inline_card', quote), quote),
    { dont_track: true, brings: 'formatted_cost' },
  );

/** Whether the player was healed. If not, they know why. */
export async function heal(view: ZEPView, tap: Tapped, kind?: 'power'): Promise<boolean> {
  const { framework } = view;
  const isHealed = await view.trade(tap, `do_heal_user/${player().get('hp_code')}${kind ? '/1' : ''}`, {
    brings: ({ response, user }) => Boolean(response?.txn && user),
    refused(msg, { response }) {
      const diff = numberIn(response?.diff);
      if (diff > 0) showShortfall('cash', diff);
      else refuse(msg);
    },
  });
  if (!isHealed) return false;
  framework.notify('health_earned', 'app_user');
  framework.notify('health_purchased', 'app_user');
  return true;
}

/** What the player's medic did during a fight. The icons go in last: the cleaner would take them for somebody else's. */
export const medicNote = (medic?: { msg?: string } | null): Markup =>
  formatted(medic?.msg)
    .replaceAll('CASHICON', '<i class="icon-coin text-gold"></i>')
    .replaceAll('HEALTHICON', '<i class="icon-health text-blood"></i>') as Markup;
